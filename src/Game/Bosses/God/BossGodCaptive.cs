using static Game.PartnerCommandGeneric;

namespace Game;

/// <summary>The partner as the God's captive: pinned to a transform, and kept from acting by a command that never ends.</summary>
sealed class BossGodCaptive
{
    const string ChainName = "Captured";

    static readonly NameHash FaintState = "faint";

    PartnerCommandChain? _chain;
    Action<bool>? _onEnd;
    IDisposable? _kidnappingHold, _pointingHold;

    /// <summary>Null while she is not bound.</summary>
    Transform? _hold;
    Pose _startPose;
    float _weight;

    /// <summary>Whether the God holds the partner, who then can't take the player's hands.</summary>
    public static bool IsHeld => Partner.AI.CurrentChain?.Name == ChainName;

    static Partner Partner => Partner.Instance;

    public void Bind(Transform hold, Transform fettersPose, float weight)
    {
        _weight = weight;
        if (_hold != null) return;
        Partner.Fetters.Transform.Pose = fettersPose.Pose;
        _startPose = Partner.Transform.Pose;
        _hold = hold;
        Place();
    }

    /// <summary>Call it every frame, after the animation that moves the hold.</summary>
    public void Place()
    {
        if (_hold == null) return;
        if (_chain != null && Partner.AI.Enabled)
        {
            // A story scene or a change of costume ends her command and wakes her, but doesn't free her.
            if (_chain.IsEnded()) Subdue();
            if (Partner.Animator.NextOrCurrent().ShortName != FaintState) Partner.Animator.SetTrigger("Faint");
        }
        Partner.Transform.SetPose(
            Maths.Lerp(_startPose.Position, _hold.Position, _weight), Maths.Slerp(_startPose.Rotation, _hold.Rotation, _weight));
    }

    /// <summary>Makes her faint and puts her out of everybody's reach. Entering the next map restores her.</summary>
    public void Capture(Action<bool> onEnd)
    {
        _onEnd = onEnd;
        Subdue();
    }

    /// <summary>Replaces the capture command with one whose end does her no harm.</summary>
    public void Pause()
    {
        _chain?.RequestAbort = true;
        _chain = Partner.AI.PushChain("PauseCapture", WaitForever(BossGod.CaptureActionPriority));
    }

    public void Kill()
    {
        _chain = null;
        _hold = null;
        Partner.InstantKill();
    }

    public void Release(Transform locator, string animationTrigger, int priority)
    {
        _chain?.RequestAbort = true;
        _chain = null;
        _hold = null;
        var fetters = Partner.Fetters;
        Partner.Teleport(locator.Position, locator.Rotation, fetters.Transform.Position, fetters.Transform.Rotation);
        Partner.SetFettersChainVisible(true);
        Partner.VocalizationController.SetActive(true, stopVoice: false);

        var command = WaitForever(priority);
        command.ActionType = ArrivedActionType.WaitUntil;
        command.WaitUntil = static _ => false;
        command.AnimationTrigger = animationTrigger;
        Partner.AI.PushChain("AbortCapture", command);
    }

    void Subdue()
    {
        var command = WaitForever(BossGod.CaptureActionPriority);
        command.OnEnd = _onEnd;
        _chain = Partner.AI.PushChain(ChainName, command);
        _kidnappingHold ??= Partner.KidnappingSystem.Hold(this);
        _pointingHold ??= Partner.Fetters.HoldPointing(this);
        Partner.Rigidbody.IsKinematic = true;
        Partner.PhysicsCollider.Enabled = false;
        Partner.SetFettersChainVisible(false);
        Partner.SetEnableHitCollider(false);
        Partner.SetEnableJoinCure(false);
        Partner.VocalizationController.SetActive(false, stopVoice: false);
    }

    static PartnerCommandGeneric WaitForever(int priority) => new()
    {
        Priority = priority,
        CanCancel = true,
        ActionType = ArrivedActionType.Wait,
        WaitTime = -1,
        LookType = ActionLookType.Object,
        LookPriority = ActionLookPriority.Action,
    };
}
