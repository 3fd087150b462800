/*
 * Keeps a player-hand model on a followed transform in the late step, from ShowGuide until
 * HideGuide, and leaves its renderer forced off until the hand's animator has settled in the Hold
 * Hand state.
 */
namespace Game;

/// <summary>A ghost hand that shows the player where to take the partner's.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class HoldHandGuide : Component
{
    static readonly NameHash HoldHandState = "Hold Hand";

    public PlayerHand _PlayerHand = null!;

    /// <summary>Hidden until the fingers have reached their pose.</summary>
    public Renderer _Renderer = null!;

    Transform? _followed;

    public bool IsShowing() => Object.ActiveSelf;

    public void ShowGuide(Transform guideTransform)
    {
        // While a target is set, a further call changes nothing, so HideGuide must come first to
        // switch targets.
        if (_followed != null) return;
        _followed = guideTransform;
        Object.SetActive(true);
        _Renderer.ForcedOff = true;
        _PlayerHand.OnPushIndexTrigger(true);
        _PlayerHand.OnPushHandTrigger(true);
        _PlayerHand.OpenHand(true);
    }

    public void HideGuide()
    {
        _followed = null;
        Object.SetActive(false);
    }

    protected override void LateStep()
    {
        var animator = _PlayerHand._Animator;
        if (!animator.InTransition() && animator.Current().ShortName == HoldHandState) _Renderer.ForcedOff = false;
        // Once the followed transform is gone, the guide stays at its last pose.
        if (_followed.Alive() is { } hand) Transform.Pose = hand.Pose;
    }
}
