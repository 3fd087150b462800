namespace Game;

/// <summary>Cut-scene clip that replaces the subtitle part-way through a voice.</summary>
public sealed class TLChangeDisplayingSubtitle : Clip<TLChangeDisplayingSubtitleBehaviour>
{
    [Names(Named.Voice)] public string _BaseId = "";

    /// <summary>Written like a voice ID, so that its number selects the variation.</summary>
    public string _SubtitleId = "";

    /// <summary>Seconds from the clip's start, for each voice language.</summary>
    public float[] _DelayList = [];
}

public sealed class TLChangeDisplayingSubtitleBehaviour : ClipBehaviour<TLChangeDisplayingSubtitle>
{
    /// <summary>Null if the voice's subtitle was not showing when the clip started.</summary>
    float? _delayTime;
    bool _isExecuted;

    public override void OnStart(ClipFrame frame)
    {
        _delayTime = Delay();
        if (_delayTime <= 0) Execute();
    }

    public override void OnFrame(ClipFrame frame)
    {
        if (!_isExecuted && (_delayTime -= frame.Delta) <= 0) Execute();
    }

    float? Delay()
    {
        if (Clip._DelayList.Length == 0) return 0;
        if (GameManager.Instance.SubtitleController.GetVoiceHandle(Clip._BaseId) is not { } voice) return null;
        return SoundManager.Instance.GetChannelLanguage(voice, out var language) ? Clip._DelayList.ElementAtOrDefault((int)language) : 0;
    }

    void Execute()
    {
        _isExecuted = true;
        GameManager.Instance.SubtitleController.ChangeDisplayingText(Clip._BaseId, Clip._SubtitleId);
    }
}
