namespace Game;

/// <summary>Positional one-shot sounds. They can be stopped even while the game shuts down, but not played.</summary>
public static class BossSound
{
    public static SoundManager.Handle? Play(string? id, Transform at) => Play(id, at.Pose);
    public static SoundManager.Handle? Play(string? id, Vector3 at) => Play(id, new Pose(at, Quaternion.Identity));
    public static SoundManager.Handle? Play(string? id, Pose at) => SoundManager.Instance.Play3D(id, at);

    /// <summary>Stops the sound, if there is one, and clears the handle.</summary>
    public static void Stop(ref SoundManager.Handle? handle, float fadeTime = 0)
    {
        if (handle != null && SoundManager.IsExists) SoundManager.Instance.Stop(handle, fadeTime);
        handle = null;
    }
}
