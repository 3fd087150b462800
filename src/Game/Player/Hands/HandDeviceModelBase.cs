namespace Game;

/// <summary>The device as it is seen in the hand.</summary>
public sealed class HandDeviceModelBase : Component
{
    public Animator? _Animator;
    public RenderableCollectionRoot? _RenderableCollectionRoot;

    /// <summary>Shows that what the magnet holds can be pulled and pushed.</summary>
    public Animator? _MagnetMoveUI;

    public void ResetAnimator()
    {
        _Animator?.Rebind();
        _Animator?.Step(0);
    }
}
