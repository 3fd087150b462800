namespace Game;

/// <summary>Plays a character's voice lines one at a time, with lip motion and subtitles. A lower priority never interrupts.</summary>
public sealed class VocalizationController : Component
{
    /// <summary>Aims the voice at the player regardless of where the character faces.</summary>
    public bool _AlwaysTowardsPlayer = true;
    public bool _ShowSubtitle = true;

    Action? _onFinished;
    Routine? _pendingSubtitle;
    bool _isInterrupting;
    int _playingVoicePriority;

    /// <summary>Raised with the ID and handle of each voice that starts sounding.</summary>
    public event Action<string, SoundManager.Handle>? PlayVoiceListener;

    public SoundAgent? SoundAgent { get; set; }
    public LipMotionPlayer? LipMotionPlayer { get; private set; }
    public RandomLipSync? RandomLipSync { get; private set; }

    /// <summary>Whether voices are accepted.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>True until the current voice has been reported as finished.</summary>
    public bool IsVoicePlaying { get; private set; }

    public void SetSoundAgent(SoundAgent? soundAgent) => SoundAgent = soundAgent;
    public void SetLipMotionPlayer(LipMotionPlayer? player) => LipMotionPlayer = player;
    public void SetRandomLipSync(RandomLipSync? randomLipSync) => RandomLipSync = randomLipSync;

    public bool IsPlaying(SoundManager.Handle? handle = null) => SoundAgent?.IsPlaying(handle) == true;

    public Const.VoiceLanguage GetVoiceLanguage() => SaveDataManager.Instance.SystemData.GetVoiceLanguage();

    /// <summary>Returns false if the line is refused. Otherwise the callback runs exactly once, even if the line is interrupted.</summary>
    /// <param name="text">The terms on which the subtitle is shown. A line that is untrue is refused.</param>
    /// <param name="subtitleDelayList">Seconds until the subtitle appears, for each voice language.</param>
    public bool PlayVoice(string? voiceId, ScreenText text, float volume = -1, Action? onFinished = null,
        FacialExpression? facialExpression = null, float[]? subtitleDelayList = null)
    {
        if (SoundAgent is not { } agent)
        {
            Log.Warning("ボイスを再生するためのSoundAgentがありません");
            return false;
        }
        if (!IsActive || _isInterrupting || !text.IsTrue) return false;
        if (SoundManager.Instance.GetSoundResource(voiceId) is not { } row)
        {
            Log.Warning($"ボイスID[{voiceId}]は存在しません");
            return false;
        }
        if (IsVoicePlaying)
        {
            if (row.VoicePriority < _playingVoicePriority) return false;
            Interrupt();
        }

        IsVoicePlaying = true;
        _onFinished = onFinished;
        _playingVoicePriority = row.VoicePriority;
        var language = GetVoiceLanguage();
        facialExpression?.WriteToLipSyncData(row.GetLipSyncData(language));
        _pendingSubtitle?.Stop();
        var subtitleDelay = subtitleDelayList?.ElementAtOrDefault((int)language) ?? 0;
        agent.SetTowardsTarget(_AlwaysTowardsPlayer ? Player.Instance.FaceTransform : null);
        agent.Play3D(voiceId, (_, handle, source) => OnPlaying(row, handle, source, subtitleDelay, text), volume);
        return true;
    }

    /// <summary>Stops the current voice; if a handle is given, only when it matches. A lip-synced voice is cut without a fade.</summary>
    public void StopVoice(float fadeTime = 0, SoundManager.Handle? handle = null)
    {
        if (SoundAgent is not { } agent || handle != null && !agent.IsPlaying(handle)) return;
        if (LipMotionPlayer is { IsPlaying: true } lips) lips.StopWithAudio();
        _pendingSubtitle?.Stop();
        agent.Stop(fadeTime, handle);
        ReportFinished();
    }

    /// <summary>Sets whether the character may speak.</summary>
    public void SetActive(bool active, bool stopVoice)
    {
        IsActive = active;
        if (stopVoice) StopVoice();
    }

    protected override void Step()
    {
        if (IsVoicePlaying && SoundAgent?.IsPlaying() == false) ReportFinished();
    }

    protected override void OnDestroy() => RandomLipSync?.Activate(false);

    /// <summary>Voices that the interrupted voice's callback starts are refused: the new voice would overwrite their callbacks.</summary>
    void Interrupt()
    {
        _isInterrupting = true;
        Log.Catch(static voice => voice.StopVoice(), this);
        _isInterrupting = false;
    }

    /// <summary>The callback comes last, because it may start the next voice.</summary>
    void ReportFinished()
    {
        var onFinished = _onFinished;
        _onFinished = null;
        IsVoicePlaying = false;
        RandomLipSync?.Activate(false);
        onFinished?.Invoke();
    }

    void OnPlaying(SoundResourceSO.Data row, SoundManager.Handle handle, AudioSource source, float subtitleDelay, ScreenText text)
    {
        if (row.Functions.HasFlag(Const.SoundFunctions.LipMotionPlayer))
        {
            if (row.GetLipSyncData(GetVoiceLanguage()) is { } data) LipMotionPlayer?.Play(data, source);
        }
        else if (row.Functions.HasFlag(Const.SoundFunctions.RandomLipSync)) RandomLipSync?.Activate(true);

        if (_ShowSubtitle && subtitleDelay > 0)
            _pendingSubtitle = Timers.After(this, subtitleDelay, () => ShowSubtitle(row.Id, handle, text));
        else if (_ShowSubtitle) ShowSubtitle(row.Id, handle, text);
        PlayVoiceListener?.Invoke(row.Id, handle);
    }

    static void ShowSubtitle(string voiceId, SoundManager.Handle handle, ScreenText text) =>
        GameManager.Instance.SubtitleController.Show(voiceId, handle, text);
}

/// <summary>Connects a voice controller to the emitter that it speaks through.</summary>
public sealed class VocalAgent : Component
{
    public VocalizationController _VocalizationController = null!;
    public SoundAgent? _SoundAgent;

    protected override void Start() => _VocalizationController.SetSoundAgent(_SoundAgent);
}
