namespace Game;

/// <summary>Brings the headset up and minds what happens to it.</summary>
public sealed partial class VRManager : SingletonMonoBehaviour<VRManager>
{
    public bool IsInitialized { get; private set; }

    protected override void Start() => IsInitialized = true;
}
