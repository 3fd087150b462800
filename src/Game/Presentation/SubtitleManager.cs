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
}

/// <summary>Knows in which language voices are subtitled.</summary>
public sealed class SubtitleManager : SingletonMonoBehaviour<SubtitleManager>
{
    public Const.Language CurrentLanguage { get; private set; }

    /// <summary>The texts that the map in play has brought along.</summary>
    public SubtitleSO? AdditionalSubtitleSO { get; set; }

    public void SetLanguage(Const.Language language) => CurrentLanguage = language;

    public void RemoveAdditionalSubtitleSO(SubtitleSO table)
    {
        if (AdditionalSubtitleSO == table) AdditionalSubtitleSO = null;
    }
}
