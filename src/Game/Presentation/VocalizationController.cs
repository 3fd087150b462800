namespace Game;

/// <summary>A character's voice. It says one thing at a time, and nothing that matters less breaks in.</summary>
public sealed class VocalizationController : Component
{
    /// <summary>She speaks towards the player, wherever she looks.</summary>
    public bool _AlwaysTowardsPlayer = true;
    public bool _ShowSubtitle = true;

    Action? _onFinished;
    bool _isActive = true, _isSpeaking;
    int _priority;

    public SoundAgent? SoundAgent { get; set; }

    /// <summary>False when it isn't said. Otherwise its end is told once, also when something else breaks in.</summary>
    public bool PlayVoice(string voiceId, float volume = -1, Action? onFinished = null)
    {
        if (SoundAgent is not { } agent)
        {
            Log.Warning("ボイスを再生するためのSoundAgentがありません");
            return false;
        }
        if (!_isActive) return false;
        if (SoundManager.Instance.GetSoundResource(voiceId) is not { } row)
        {
            Log.Warning($"ボイスID[{voiceId}]は存在しません");
            return false;
        }
        if (_isSpeaking && row.VoicePriority < _priority) return false;

        var interrupted = _onFinished;
        _isSpeaking = true;
        _onFinished = onFinished;
        _priority = row.VoicePriority;
        agent.Stop();
        agent.SetTowardsTarget(_AlwaysTowardsPlayer && Player.IsExists ? Player.Instance.FaceTransform : null);
        agent.Play3D(voiceId, ShowSubtitle, volume);
        interrupted?.Invoke();
        return true;
    }

    public void StopVoice(float fadeTime = 0)
    {
        SoundAgent?.Stop(fadeTime);
        End();
    }

    /// <summary>Whether she may speak at all.</summary>
    public void SetActive(bool active, bool stopVoice)
    {
        _isActive = active;
        if (stopVoice) StopVoice();
    }

    protected override void Step()
    {
        if (_isSpeaking && SoundAgent?.IsPlaying() != true) End();
    }

    void End()
    {
        var onFinished = _onFinished;
        _isSpeaking = false;
        _onFinished = null;
        onFinished?.Invoke();
    }

    void ShowSubtitle(SoundResourceSO.Data row, SoundManager.Handle handle, AudioSource source)
    {
        if (_ShowSubtitle && GameManager.IsExists) GameManager.Instance.SubtitleController.Show(row.Id, handle);
    }
}
