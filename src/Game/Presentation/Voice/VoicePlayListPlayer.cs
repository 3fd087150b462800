namespace Game;

/// <summary>Plays one voice play list at a time on a character. Stopping a list never cuts the voice that is sounding.</summary>
public sealed class VoicePlayListPlayer : Component
{
    public VocalizationController _VocalizationController = null!;

    Routine? _entries, _requests;
    VoicePlayListSO? _lastStarted;

    /// <summary>The list last started, until it is stopped or all of it has been spoken.</summary>
    public VoicePlayListSO? CurrentPlayListSO => IsPlaying() ? _lastStarted : null;

    public bool IsPlaying() => _entries is { IsDone: false } || _requests is { IsDone: false };

    /// <summary>The requests of an earlier list's last entry go on until the new list's first entry is due.</summary>
    public void Play(VoicePlayListSO? playListSO)
    {
        if (_entries is { IsDone: false }) Stop();
        _lastStarted = playListSO;
        if (playListSO != null) _entries = Run(PlayEntries(playListSO));
    }

    public void Stop()
    {
        _entries?.Stop();
        _entries = null;
        StopCurrentRequests();
    }

    /// <summary>Stops only if that list is the current one.</summary>
    public void Stop(VoicePlayListSO? playListSO)
    {
        if (playListSO == _lastStarted) Stop();
    }

    public void StopCurrentRequests()
    {
        _requests?.Stop();
        _requests = null;
    }

    IEnumerator<Wait> PlayEntries(VoicePlayListSO playList)
    {
        var start = Clock.Now;
        foreach (var entry in playList.List)
        {
            if (entry.StartTime - (Clock.Now - start) is > 0 and var remaining) yield return Wait.Seconds(remaining);
            StopCurrentRequests();
            if (entry.Requests != null) _requests = Run(PlayRequests(entry.Requests, playList.Text));
        }
    }

    IEnumerator<Wait> PlayRequests(VoicePlayListSO.RequestList requests, ScreenText text)
    {
        foreach (var request in requests)
        {
            if (request.IntervalTime > 0) yield return Wait.Seconds(request.IntervalTime);
            var id = GlobalGroupId.Instance.GetId(request.SoundId);
            var isFinished = false;
            if (string.IsNullOrEmpty(id) || !_VocalizationController.PlayVoice(id, text, onFinished: () => isFinished = true)) continue;
            while (!isFinished) yield return Wait.Frame;
        }
    }
}
