namespace Game;

/// <summary>Plays a character's voice lines one at a time. A line of lower priority never interrupts.</summary>
public sealed class VocalizationController : Component
{
    /// <summary>Aims the voice at the player regardless of where the character faces.</summary>
    public bool _AlwaysTowardsPlayer = true;
    public bool _ShowSubtitle = true;

    Action? _onFinished;
    bool _isActive = true, _isSpeaking;
    int _priority;

    public SoundAgent? SoundAgent { get; set; }

    /// <summary>
    /// Returns false if the line is not played. Otherwise the callback runs exactly once, even if the line is interrupted.
    /// </summary>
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

    /// <summary>Sets whether the character may speak.</summary>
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
