namespace Game;

/// <summary>The visible model of a hand device.</summary>
public sealed class HandDeviceModelBase : Component
{
    public Animator? _Animator;
    public RenderableCollectionRoot? _RenderableCollectionRoot;

    /// <summary>The pull and push hint shown during a grab.</summary>
    public Animator? _MagnetMoveUI;

    public void ResetAnimator()
    {
        _Animator?.Rebind();
        _Animator?.Step(0);
    }
}
