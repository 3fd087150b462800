namespace Game;

public sealed partial class SoundManager
{
    /// <summary>One for each <see cref="Const.SoundVolumeCategory"/>.</summary>
    public VolumeCategoryParam[] _VolumeCategoryParams =
    [
        new(0, Const.SoundGroup.BGM),
        new(0, Const.SoundGroup.SE, Const.SoundGroup.SystemSE),
        new(0, Const.SoundGroup.Voice),
    ];

    /// <summary>Reverb presets, keyed by the names of <see cref="Const.SoundEnvironment"/>.</summary>
    public Dictionary<string, ReverbSettings> _Snapshots = new()
    {
        ["Default"] = new(0, 0.6f, 0.6f),
        ["IndoorWeakReverb"] = new(0.18f, 1.1f, 0.7f),
        ["IndoorStrongReverb"] = new(0.32f, 2.8f, 0.5f),
    };

    bool _isPauseAllSounds, _isDucking, _isFading = true, _isEventFading;
    float _duckingTargetVolume, _duckingCurrentVolume, _fadeCurrentVolume;
    Routine? _fade;

    public sealed record VolumeCategoryParam(float DecibelOffset, params Const.SoundGroup[] ApplyGroups);

    public void SetVolume(Const.SoundVolumeCategory category, float volume)
    {
        var param = _VolumeCategoryParams[(int)category];
        var decibels = 20 * MathF.Log10(Math.Clamp(volume, 0.00001f, 1)) + param.DecibelOffset;
        foreach (var group in param.ApplyGroups)
            _GroupParams[(int)group].CurrentAudioMixerGroup.Decibels = decibels;
    }

    /// <summary>Cross-fades to the named reverb preset.</summary>
    public void ChangeAudioMixerSnapshot(string snapshotName, float fadeTime)
    {
        if (_Snapshots.TryGetValue(snapshotName, out var reverb)) Audio.ChangeReverb(reverb, fadeTime);
    }

    /// <summary>Ducks music and effects until <see cref="EndDucking"/>, or until the given sound ends.</summary>
    public void StartDucking(float duckingVolume, float fadeTime, Handle? autoEndHandle = null)
    {
        if (_isDucking)
        {
            Log.Warning("二重ダッキングは出来ません");
            return;
        }
        _duckingCurrentVolume = 1;
        _duckingTargetVolume = duckingVolume;
        Run(Duck(fadeTime, Valid(autoEndHandle)?.Handle));
    }

    public void EndDucking()
    {
        if (_isDucking) _duckingTargetVolume = 1;
    }

    /// <summary>Fades all sounds to silence, including those started later. An event fade leaves the music alone.</summary>
    public void StartFade(float fadeTime = 0, bool eventFade = false)
    {
        if (eventFade) _isEventFading = true;
        else _isFading = true;
        FadeTo(0, fadeTime, eventFade);
    }

    public void EndFade(float fadeTime = 0, bool eventFade = false)
    {
        if (eventFade ? _isEventFading : _isFading) FadeTo(1, fadeTime, eventFade);
    }

    void FadeTo(float target, float length, bool eventFade)
    {
        _fade?.Stop();
        _fade = Run(Fade(target, length, eventFade));
    }

    IEnumerator<Wait> Fade(float target, float length, bool eventFade)
    {
        var start = _fadeCurrentVolume;
        for (var time = 0f; time < length;)
        {
            time += Clock.Delta;
            _fadeCurrentVolume = Maths.Lerp(start, target, time / length);
            ApplyFade(eventFade);
            if (time < length) yield return Wait.Frame;
        }
        _fadeCurrentVolume = target;
        ApplyFade(eventFade);
        if (target < 1) yield break;

        if (eventFade) _isEventFading = false;
        else _isFading = false;
    }

    IEnumerator<Wait> Duck(float fadeTime, Handle? autoEndHandle)
    {
        _isDucking = true;
        while (true)
        {
            _duckingCurrentVolume = fadeTime <= 0
                ? _duckingTargetVolume
                : Maths.MoveTowards(_duckingCurrentVolume, _duckingTargetVolume, Clock.Delta / fadeTime);
            foreach (var channel in _channels) ApplyDucking(channel);
            if (_duckingTargetVolume >= 1 && Maths.Approximately(_duckingCurrentVolume, _duckingTargetVolume)) break;
            if (autoEndHandle != null && !IsPlaying(autoEndHandle)) EndDucking();
            yield return Wait.Frame;
        }
        _isDucking = false;
    }

    void OnPause(bool isPause)
    {
        foreach (var channel in _channels) channel.SetPause(isPause);
        _isPauseAllSounds = isPause;
    }

    /// <summary>Applies the current pause, ducking and fades to a sound that has just started.</summary>
    void ApplyGlobalVolumes(Channel channel, bool isUISound)
    {
        if (_isPauseAllSounds && !isUISound) channel.SetPause(true);
        if (_isDucking) ApplyDucking(channel);
        if (_isFading) ApplyFade(channel, eventFade: false);
        if (_isEventFading) ApplyFade(channel, eventFade: true);
    }

    void ApplyDucking(Channel channel)
    {
        if (channel.Functions.HasFlag(Const.SoundFunctions.DuckingTarget)) channel.SetSubVolume(SubVolume.Ducking, _duckingCurrentVolume);
    }

    void ApplyFade(bool eventFade)
    {
        foreach (var channel in _channels) ApplyFade(channel, eventFade);
    }

    void ApplyFade(Channel channel, bool eventFade)
    {
        if (!eventFade) channel.SetSubVolume(SubVolume.Fade, _fadeCurrentVolume);
        else if (channel.Group != Const.SoundGroup.BGM) channel.SetSubVolume(SubVolume.EventFade, _fadeCurrentVolume);
    }
}
