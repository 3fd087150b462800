namespace Game;

/// <summary>Teleports the player to its locator when activated. Its glow shows whether it is enabled and pointed at.</summary>
public sealed class WarpStone : Triggerable
{
    enum Mode { Disabled, Enabled, Pointed }

    public Animator? _Animator;
    public Transform _PlayerLocator = null!;

    public override void Activate()
    {
        base.Activate();
        WarpTo();
    }

    public void WarpTo() => Player.Instance.WarpTo(_PlayerLocator.Position, _PlayerLocator.Rotation,
        playEffect: true, playSE: true, releaseSpirit: true, setRestorePoint: true);

    protected override void OnPointingChanged() => UpdateEmission();
    protected override void OnPointableEnabled() => UpdateEmission();
    protected override void OnPointableDisabled() => UpdateEmission();

    protected override void Wake()
    {
        base.Wake();
        UpdateEmission();
    }

    void UpdateEmission() =>
        _Animator?.SetInt("Mode", (int)(!IsEnabled ? Mode.Disabled : PointingCount > 0 ? Mode.Pointed : Mode.Enabled));
}
