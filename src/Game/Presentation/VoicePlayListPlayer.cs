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

/// <summary>Has a character say what a list holds.</summary>
public sealed class VoicePlayListPlayer : Component
{
    public VocalizationController _VocalizationController = null!;

    Routine? _playing;

    public void Play(VoicePlayListSO? playList)
    {
        _playing?.Stop();
        if (playList != null) _playing = Run(Say(playList));
    }

    IEnumerator<Wait> Say(VoicePlayListSO list)
    {
        if (list.StartTime > 0) yield return Wait.Seconds(list.StartTime);
        for (var i = 0; i < list.SoundIds.Length; i++)
        {
            if (i > 0 && list.IntervalTime > 0) yield return Wait.Seconds(list.IntervalTime);
            var isSaid = false;
            if (list.SoundIds[i] is not { Length: > 0 } id || !_VocalizationController.PlayVoice(id, onFinished: () => isSaid = true)) continue;
            while (!isSaid) yield return Wait.Frame;
        }
    }
}
