namespace Game;

/// <summary>Things to say, one after the other.</summary>
public sealed class VoicePlayListSO
{
    public required string?[] SoundIds { get; init; }

    /// <summary>Seconds between two of them, and before the first.</summary>
    public float IntervalTime { get; init; }
    public float StartTime { get; init; }

    public static VoicePlayListSO? CreatePlayListSO(string?[] soundIds, float intervalTime, float startTime) =>
        soundIds.Length == 0 ? null : new() { SoundIds = [.. soundIds], IntervalTime = intervalTime, StartTime = startTime };
}

/// <summary>Says what a list holds, at the place of its object.</summary>
public sealed class VoicePlayListPlayer : Component
{
    Routine? _playing;

    public void Play(VoicePlayListSO? playList)
    {
        _playing?.Stop();
        if (playList != null) _playing = Run(Say(playList));
    }

    IEnumerator<Wait> Say(VoicePlayListSO list)
    {
        if (list.StartTime > 0) yield return Wait.Seconds(list.StartTime);
        foreach (var id in list.SoundIds)
        {
            var voice = SoundManager.Instance.Play3D(id, Transform.Pose);
            while (SoundManager.Instance.IsPlaying(voice)) yield return Wait.Frame;
            if (list.IntervalTime > 0) yield return Wait.Seconds(list.IntervalTime);
        }
    }
}
