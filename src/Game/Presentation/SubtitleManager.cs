namespace Game;

/// <summary>The table of subtitles in all languages.</summary>
public sealed class SubtitleSO : SODictionary<SubtitleSO.Data>
{
    public sealed class Data
    {
        /// <summary>The voice ID without its trailing variation number.</summary>
        public string Id = "";

        /// <summary>Indexed by variation, then by language.</summary>
        public List<List<string>> Variations = [];
    }

    public override string GetId(Data row) => row.Id;

    /// <summary>
    /// Returns a voice's texts: VO_HELLO_02 is the second variation of VO_HELLO. A missing variation falls back to the first.
    /// </summary>
    public List<string>? Find(string voiceId)
    {
        if (voiceId.Length < 3 || !TryGet(voiceId[..^3], out var row)) return null;
        var number = StringConversionUtils.StringToInt(voiceId[^2..], 1);
        return row.Variations.ElementAtOrDefault(number - 1) is { Count: > 0 } texts ? texts : row.Variations.FirstOrDefault();
    }
}

/// <summary>Looks up subtitles in the player's subtitle language.</summary>
public sealed class SubtitleManager : SingletonMonoBehaviour<SubtitleManager>
{
    public SubtitleSO? _SubtitleSO;

    public Const.Language CurrentLanguage { get; private set; }

    /// <summary>The current map's own subtitles, searched first.</summary>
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
