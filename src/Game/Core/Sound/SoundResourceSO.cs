namespace Game;

/// <summary>A table of sounds by their IDs.</summary>
public sealed class SoundResourceSO : SODictionary<SoundResourceSO.Data>
{
    public sealed class Data
    {
        public string Id = "";
        public Const.SoundGroup Group;
        public int[] Tags = [];

        /// <summary>A voice can be interrupted by one of equal or higher priority.</summary>
        public int VoicePriority;
        public Const.SoundFunctions Functions;

        /// <summary>One for each <see cref="Const.VoiceLanguage"/>, or one for all.</summary>
        public AudioClip[] AudioClips = [];
        public LipSyncData[] LipSyncDataList = [];
        public string? SourceTemplateName;

        public AudioClip GetAudioClip(Const.VoiceLanguage language) => AudioClips[Math.Min((int)language, AudioClips.Length - 1)];

        public LipSyncData? GetLipSyncData(Const.VoiceLanguage language) => LipSyncDataList.ElementAtOrDefault((int)language);
    }

    public override string GetId(Data row) => row.Id;
}
