namespace Game;

/// <summary>A sound emitter that follows its object and plays one sound at a time.</summary>
public sealed class SoundAgent : Component
{
    Transform? _towardsTarget;
    bool _isLoop;

    public SoundManager.Handle? Handle { get; private set; }

    /// <summary>The current sound's flags; 0 when there is none.</summary>
    public Const.SoundFunctions SoundFunctions { get; private set; }

    public SoundManager? SoundManager => SoundManager.InstanceOrNull;

    public bool Play3D(string? id, float volume = 1, bool isLoop = false, float fadeInTime = -1,
        SoundManager.CallbackOnPlaying? callbackOnPlaying = null, bool isUISound = false, string? templateName = null)
    {
        if (SoundManager is not { } manager) return false;

        if (Handle != null) manager.Stop(Handle);
        SoundFunctions = 0;
        Handle = manager.Play3D(id, SoundManager.Facing(Transform, _towardsTarget), volume < 0 ? 1 : volume, isLoop, fadeInTime,
            callbackOnPlaying, isUISound, templateName);
        if (Handle == null) return false;

        _isLoop = isLoop;
        SoundFunctions = manager.GetSoundFunctions(Handle);
        return true;
    }

    public bool Play3D(string? id, SoundManager.CallbackOnPlaying? callbackOnPlaying, float volume = 1) =>
        Play3D(id, volume, false, -1, callbackOnPlaying);

    /// <summary>Also plays while the game is paused or a map is loading.</summary>
    public bool PlayUISound(string? id, float volume = 1, bool isLoop = false, float fadeInTime = -1,
        SoundManager.CallbackOnPlaying? callbackOnPlaying = null) =>
        Play3D(id, volume, isLoop, fadeInTime, callbackOnPlaying, isUISound: true);

    /// <summary>Makes the current or next sound face a target.</summary>
    public void SetTowardsTarget(Transform? towardsTarget) => _towardsTarget = towardsTarget;

    /// <summary>Stops the current sound; if a handle is given, only when it matches.</summary>
    public void Stop(float fadeTime = 0, SoundManager.Handle? handle = null)
    {
        if (handle != null && handle != Handle) return;
        if (Handle != null) SoundManager?.Stop(Handle, fadeTime);
        Forget();
    }

    public bool IsPlaying(SoundManager.Handle? handle = null) =>
        Handle != null && (handle == null || handle == Handle) && SoundManager?.IsPlaying(Handle) == true;

    protected override void Step()
    {
        if (Handle != null && !IsPlaying()) Forget();
    }

    protected override void LateStep()
    {
        if (Handle != null) SoundManager?.SetTransform(Handle, Transform, _towardsTarget);
    }

    /// <summary>Loops stop when the object is disabled; one-shots play to their end.</summary>
    protected override void OnDisable()
    {
        if (_isLoop) Stop();
    }

    protected override void OnDestroy() => Stop();

    void Forget()
    {
        Handle = null;
        SoundFunctions = 0;
        _towardsTarget = null;
    }
}
