namespace Game;

/// <summary>The table of the partner's talks: their priority, their interruption rules and their lines.</summary>
public sealed class VoiceActionSO : SODictionary<VoiceActionSO.Data>
{
    public enum LookAtTargetType { None, Player, Object }

    /// <summary>One line of a talk.</summary>
    public sealed class Setting
    {
        [Names(Named.Voice)] public string VoiceId = "";
        public float VoiceDelayTime;
        public string AnimTrigger = "";
        public LookAtTargetType LookAtTargetType;

        /// <summary>The name of the look target, for <see cref="LookAtTargetType.Object"/>.</summary>
        public string ObjectId = "";

        /// <summary>The voice waits until the partner has turned to the target.</summary>
        public bool PlayAfterTurned;
    }

    public sealed class SettingList
    {
        public List<Setting> Settings = [];
    }

    public sealed class Data
    {
        public string Id = "";
        public int Priority;

        /// <summary>May interrupt a running talk whose priority is not higher.</summary>
        public bool AllowInterrupt;

        /// <summary>An interrupted talk is reported as succeeded instead of failed.</summary>
        public bool DiscardInterrupted;

        /// <summary>A talk aborted by damage is reported as failed, whatever <see cref="DiscardInterrupted"/> says.</summary>
        public bool ReplayByDamage;

        /// <summary>A reaction to a threat does not cancel this talk.</summary>
        public bool KeepTalkByThreatAction;

        /// <summary>Alternative versions of the talk.</summary>
        public List<SettingList> SettingLists = [];

        /// <summary>The terms for the subtitles of this performance.</summary>
        public ScreenText Text { get; private set; } = ScreenText.Line;

        /// <summary>The name of the object that this performance is about. She looks at it instead of at the player.</summary>
        public string? Subject { get; private set; }

        /// <summary>The same talk, to be performed on these terms.</summary>
        public Data On(ScreenText text, string? subject = null)
        {
            var copy = (Data)MemberwiseClone();
            copy.Text = text;
            copy.Subject = subject;
            return copy;
        }

        /// <summary>The lines of a randomly chosen version.</summary>
        public List<Setting> GetSettings()
        {
            if (SettingLists.Count > 0) return SettingLists[Rng.Range(0, SettingLists.Count)].Settings;
            Log.Error($"The talk {Id} has no setting list.");
            return [];
        }
    }

    public override string GetId(Data row) => row.Id;
}
