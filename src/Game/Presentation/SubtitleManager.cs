namespace Game;

/// <summary>What voices say, in all languages.</summary>
public sealed class SubtitleSO : SODictionary<SubtitleSO.Data>
{
    public sealed class Data
    {
        /// <summary>The ID of the voice without the number at its end.</summary>
        public string Id = "";

        /// <summary>One for each number, with a text for each language.</summary>
        public List<List<string>> Variations = [];
    }

    public override string GetId(Data row) => row.Id;

    /// <summary>The texts of a voice: VO_HELLO_02 is the second variation of VO_HELLO. One that is missing has those of the first.</summary>
    public List<string>? Find(string voiceId)
    {
        if (voiceId.Length < 3 || !TryGet(voiceId[..^3], out var row)) return null;
        var number = StringConversionUtils.StringToInt(voiceId[^2..], 1);
        return row.Variations.ElementAtOrDefault(number - 1) is { Count: > 0 } texts ? texts : row.Variations.FirstOrDefault();
    }
}

/// <summary>Knows what voices say, in the language in which the player reads it.</summary>
public sealed class SubtitleManager : SingletonMonoBehaviour<SubtitleManager>
{
    public SubtitleSO? _SubtitleSO;

    public Const.Language CurrentLanguage { get; private set; }

    /// <summary>The texts that the map in play has brought along.</summary>
    public SubtitleSO? AdditionalSubtitleSO { get; set; }

    public void SetLanguage(Const.Language language) => CurrentLanguage = language;

    public bool TryGet(string voiceId, out string subtitle)
    {
        var texts = AdditionalSubtitleSO?.Find(voiceId) ?? _SubtitleSO?.Find(voiceId);
        subtitle = texts?.ElementAtOrDefault((int)CurrentLanguage) ?? "";
        return texts != null;
    }

    public void RemoveAdditionalSubtitleSO(SubtitleSO table)
    {
        if (AdditionalSubtitleSO == table) AdditionalSubtitleSO = null;
    }
}
