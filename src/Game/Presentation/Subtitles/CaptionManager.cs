namespace Game;

/// <summary>The table of menu and sign texts, with one column per language.</summary>
public sealed class CaptionSO : SODictionary<CaptionSO.Data>
{
    public sealed class Data
    {
        public string Id = "";
        public List<string> Captions = [];
    }

    public override string GetId(Data row) => row.Id;
}

/// <summary>Looks up localised captions.</summary>
public sealed class CaptionManager : SingletonMonoBehaviour<CaptionManager>
{
    public CaptionSO? _CaptionSO;

    /// <summary>Returns the caption in the given language, or an empty string for an unknown ID.</summary>
    public string Get(string id, int langIndex, string lang) =>
        _CaptionSO != null && _CaptionSO.TryGet(id, out var row) ? row.Captions[langIndex] : "";
}
