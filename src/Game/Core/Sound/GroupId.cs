using System.Globalization;
using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// An ID that may stand for a numbered range, as in "SE_STEP_[01-04]". The range is a shuffle bag: no ID repeats until all have been
/// used, and none comes twice in a row.
/// </summary>
public sealed partial class GroupId(string? id)
{
    [Names(Named.Sound)] public readonly string? _Id = id;

    bool _isParsed;
    string[]? _ids;
    int[] _indices = [];
    int _choiceCount;

    public GroupId() : this(null) { }

    public static implicit operator GroupId(string? id) => new(id);

    public bool IsEmpty() => string.IsNullOrEmpty(_Id);
    public string? GetOriginalID() => _Id;

    /// <summary>All IDs of the range in numeric order; null for a plain ID.</summary>
    public string[]? GetIds()
    {
        Parse();
        return _ids;
    }

    public string? GetRandom()
    {
        Parse();
        return _ids == null ? _Id : _ids[Rng.Range(0, _ids.Length)];
    }

    public string? Get()
    {
        Parse();
        if (_ids == null) return _Id;

        var chosen = _indices[_choiceCount++];
        if (_choiceCount == _indices.Length)
        {
            _choiceCount = 0;
            AlgorithmUtils.Shuffle(_indices);
            if (_indices.Length > 1 && _indices[0] == chosen) (_indices[0], _indices[1]) = (_indices[1], _indices[0]);
        }
        return _ids[chosen];
    }

    void Parse()
    {
        if (_isParsed || IsEmpty()) return;
        _isParsed = true;

        var match = Matcher().Match(_Id!);
        if (!match.Success) return;

        string fromText = match.Groups["NumFrom"].Value, toText = match.Groups["NumTo"].Value;
        if (!int.TryParse(fromText, out var from) || !int.TryParse(toText, out var to)) return;
        if (from == to) Log.Warning($"[GroupId] 開始値と終了値が同一です（{_Id}）");
        if (to < from)
        {
            Log.Warning($"[GroupId] 開始値より終了値の方が小さいです、値を入れ替えます（{_Id}）");
            (from, to) = (to, from);
        }

        var format = fromText.Length == toText.Length ? $"D{fromText.Length}" : "D";
        _ids = new string[to - from + 1];
        _indices = new int[_ids.Length];
        for (var k = 0; k < _ids.Length; k++)
        {
            _ids[k] = match.Groups["Prefix"].Value + (from + k)
                .ToString(format, CultureInfo.InvariantCulture) + match.Groups["Suffix"].Value;
            _indices[k] = k;
        }
        AlgorithmUtils.Shuffle(_indices);
    }

    [GeneratedRegex(@"(?<Prefix>.*)\[(?<NumFrom>\d+)-(?<NumTo>\d+)\](?<Suffix>.*)")]
    private static partial Regex Matcher();
}
