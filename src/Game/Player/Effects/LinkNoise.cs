namespace Game.Effect;

/// <summary>Drives the screen noise of an overstretched bond from an animator's "Weight" parameter.</summary>
public sealed class LinkNoise : Component
{
    static readonly NameHash Weight = "Weight";

    public Animator _Animator = null!;

    protected override void OnDisable()
    {
        if (Player.IsExists) Player.Instance.EyeEffect.SetLinkEffect(0);
    }

    protected override void LateStep()
    {
        if (Clock.Scale > 0) Player.Instance.EyeEffect.SetLinkEffect(_Animator.GetFloat(Weight));
    }
}
