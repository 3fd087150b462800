namespace Game;

/// <summary>Plays and stops one sound or a pick from an ID range: in 3-D with a locator, otherwise in 2-D.</summary>
public sealed class SoundPlayHelper
{
    const float DefaultFadeOutTime = 0.5f;

    /// <summary>Wraps a handle so that a state machine variable can hold it.</summary>
    public sealed record HandleObject(SoundManager.Handle Handle);

    public SoundManager.Handle? Handle { get; private set; }

    public SoundManager.Handle? Play(string? id, Transform? locator, float volume = 1, bool loop = false, float fadeInTime = -1)
    {
        id = GlobalGroupId.Instance.GetId(id);
        return Handle = locator.Alive() is { } transform
            ? SoundManager.Instance.Play3D(id, transform.Pose, volume, loop, fadeInTime)
            : SoundManager.Instance.PlayDelayed2D(id, 0, volume, loop, fadeInTime);
    }

    /// <summary>Fades out over half a second unless told otherwise.</summary>
    public void Stop(float fadeOutTime = -1)
    {
        Stop(Handle, fadeOutTime);
        Handle = null;
    }

    public static void Stop(SoundManager.Handle? handle, float fadeOutTime = -1)
    {
        if (handle != null && SoundManager.IsExists) SoundManager.Instance.Stop(handle, fadeOutTime < 0 ? DefaultFadeOutTime : fadeOutTime);
    }
}
