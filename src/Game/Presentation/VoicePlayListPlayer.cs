namespace Game;

/// <summary>A list of voice lines to play in order.</summary>
public sealed class VoicePlayListSO
{
    public required string?[] SoundIds { get; init; }

    /// <summary>Seconds between lines.</summary>
    public float IntervalTime { get; init; }

    /// <summary>Seconds before the first line.</summary>
    public float StartTime { get; init; }

    public static VoicePlayListSO? CreatePlayListSO(string?[] soundIds, float intervalTime, float startTime) =>
        soundIds.Length == 0 ? null : new() { SoundIds = [.. soundIds], IntervalTime = intervalTime, StartTime = startTime };
}

/// <summary>Plays a voice playlist on a character.</summary>
public sealed class VoicePlayListPlayer : Component
{
    public VocalizationController _VocalizationController = null!;

    Routine? _playing;

    public void Play(VoicePlayListSO? playList)
    {
        _playing?.Stop();
        if (playList != null) _playing = Run(PlayInOrder(playList));
    }

    IEnumerator<Wait> PlayInOrder(VoicePlayListSO list)
    {
        if (list.StartTime > 0) yield return Wait.Seconds(list.StartTime);
        for (var i = 0; i < list.SoundIds.Length; i++)
        {
            if (i > 0 && list.IntervalTime > 0) yield return Wait.Seconds(list.IntervalTime);
            var isFinished = false;
            if (list.SoundIds[i] is not { Length: > 0 } id || !_VocalizationController.PlayVoice(id, onFinished: () => isFinished = true))
                continue;
            while (!isFinished) yield return Wait.Frame;
        }
    }
}
