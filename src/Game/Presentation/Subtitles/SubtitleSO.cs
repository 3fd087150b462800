namespace Game;

/// <summary>The table of subtitles in all languages.</summary>
public sealed class SubtitleSO : SODictionary<SubtitleSO.Data>
{
    /// <summary>One text for each <see cref="Const.Language"/>.</summary>
    public sealed class Variation : List<string>
    {
        public bool IsValid() => Count > 0;
    }

    public sealed class Data
    {
        /// <summary>The voice ID without its trailing variation number.</summary>
        public string Id = "";

        public List<Variation?> Variations = [];
    }

    public override string GetId(Data row) => row.Id;

    /// <summary>VO_HELLO_02 is variation 1 of VO_HELLO. An ID that does not end in a number gives an empty subtitle ID.</summary>
    public static void SplitVoiceId(string voiceId, out string subtitleId, out int variationIndex)
    {
        var number = 0;
        var isNumbered = voiceId.Length >= 3 && int.TryParse(voiceId[^2..], out number);
        if (!isNumbered) Log.Warning($"The voice ID \"{voiceId}\" does not end in a variation number.");
        subtitleId = isNumbered ? voiceId[..^3] : "";
        variationIndex = number - 1;
    }
}
