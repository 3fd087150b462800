namespace Game.Effect;

/// <summary>Shows over the view how far the bond between player and partner is stretched, as the animator beside it has it.</summary>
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
