namespace Game;

/// <summary>A reverb zone. Leaving any zone resets the reverb to the default.</summary>
public sealed class SoundEnvironment : Component
{
    public Const.SoundEnvironment _Environment;

    protected override void OnTriggerEnter(Collider other) => Set(other, _Environment);
    protected override void OnTriggerExit(Collider other) => Set(other, Const.SoundEnvironment.Default);

    static void Set(Collider other, Const.SoundEnvironment environment)
    {
        if (other.Object.Layer == Const.LayerPlayer) Player.Instance.SetSoundEnvironment(environment);
    }
}
