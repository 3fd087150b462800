namespace Game;

/// <summary>A place that echoes in its own way while the player is in it. Whoever leaves one comes out into the open.</summary>
public sealed class SoundEnvironment : Component
{
    public Const.SoundEnvironment _Environment;

    protected override void OnTriggerEnter(Collider other) => Set(other, _Environment);
    protected override void OnTriggerExit(Collider other) => Set(other, Const.SoundEnvironment.Default);

    static void Set(Collider other, Const.SoundEnvironment environment)
    {
        if (other.Object.Layer == Const.LayerPlayer && Player.IsExists) Player.Instance.SetSoundEnvironment(environment);
    }
}
