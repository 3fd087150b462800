namespace Game;

/// <summary>The hand that is seen when no device is held.</summary>
public sealed class PlayerHand : Component
{
    public Animator? _MeshAnimator;
}
