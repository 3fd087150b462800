using static Game.BossGiantRocketPunch;

namespace Game;

/// <summary>Throws the punch at the partner on the animation event "ShotL", and waits until it has dropped or is back.</summary>
public sealed class BossGiantActionShootRocketPunch : BossGiantFsmStateAction
{
    public const string PunchShotEvent = "ShotL";

    [Names(Named.Event)] public string? PunchReturnedEvent, PunchDroppedEvent;

    bool _isShootReady;

    protected override string ActionName => "RocketPunch";

    /// <summary>The punch leaves after the frame's animation, at the pose of the throwing hand.</summary>
    protected override void LateUpdate()
    {
        if (!_isShootReady) return;
        var punch = Giant.Punch;
        punch.Transform.Pose = Giant.PunchLaunchLocator.Pose;
        punch.BossConnectRocketPunch?.SetActive(false);
        punch.ShootRocketPunch(Giant.PunchHomingRate, Giant.PunchMoveSpeed, Giant.PunchDamageAmount, Giant.PunchReturnSpeed);
        Giant.OnShootRocketPunch();
        _isShootReady = false;
        Play(WaitForPunch());
    }

    protected override void Begin()
    {
        _isShootReady = false;
        if (Giant.Punch.State != PunchState.HandConnecting)
        {
            FsmActionUtils.LogWarning(this, $"ロケットパンチが既に発射状態です(State={Giant.Punch.State})");
            Finish();
            return;
        }
        LookAt("Giant:ShootRocketPunch", BossTarget.Partner);
        Giant.ShootTargetBeam(isPlayerTarget: false, Giant.PunchLockOnTime, (int)BossGiant.AttackKind.RocketPunch);
        Giant.PlayBossVoice(Giant.AttackVoiceId);
        Listen(PunchShotEvent, () => _isShootReady = true);
        Giant.ShootRocketPunchTimeline.SetActive(true);
    }

    IEnumerator<Wait> WaitForPunch()
    {
        while (Giant.Punch.State is not (PunchState.Dropping or PunchState.HandConnecting)) yield return Wait.Frame;
        Finish(Giant.Punch.State == PunchState.Dropping ? PunchDroppedEvent : PunchReturnedEvent);
    }
}

/// <summary>Waits until a thrown punch has dropped or is back.</summary>
public sealed class BossGiantRocketPunchPostAttackIdle : FsmAction
{
    public Var<BossGiantRocketPunch> RocketPunchObject;
    [Names(Named.Event)] public string? PunchReturnedEvent, PunchDroppedEvent;

    public override void Step()
    {
        var state = RocketPunchObject.Value?.State;
        if (state == PunchState.Dropping) Finish(PunchDroppedEvent);
        else if (state == PunchState.HandConnecting) Finish(PunchReturnedEvent);
    }
}

/// <summary>Tests whether the punch is in one of some states. With only one event set, it waits for that outcome.</summary>
public sealed class BossGiantCheckRocketPunchState : FsmAction
{
    public Var<SceneObject?> RocketPunch;
    public PunchState[] PunchStates = [PunchState.HandConnecting];
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    BossGiantRocketPunch? _punch;

    public override void Enter()
    {
        _punch = RocketPunch.Value.Alive()?.Get<BossGiantRocketPunch>();
        if (_punch != null)
        {
            Step();
            return;
        }
        FsmActionUtils.LogWarning(this, $"対象はBossGiantRocketPunchではない {RocketPunch.Name}");
        Finish(NoEvent);
    }

    public override void Step()
    {
        var outcome = Array.IndexOf(PunchStates, _punch!.State) >= 0 ? YesEvent : NoEvent;
        if (!string.IsNullOrEmpty(outcome)) Finish(outcome);
    }
}

/// <summary>Puts a dropped punch on the launch pad.</summary>
public sealed class BossGiantSetPunchLaunchPad : InstantAction
{
    public Var<SceneObject?> RocketPunch;

    protected override void Run()
    {
        if (RocketPunch.Value.Alive()?.Get<BossGiantRocketPunch>() is { State: PunchState.Dropping } punch) punch.PunchOnLaunchPad();
    }
}

/// <summary>Tells a punch on the launch pad that it has been fired.</summary>
public sealed class BossGiantShootPunchFromLaunchPad : InstantAction
{
    public Var<SceneObject?> BossGiant;

    protected override void Run()
    {
        if (BossGiant.Value.Alive()?.Get<BossGiant>()?.Punch is { State: PunchState.OnLaunchPad } punch) punch.ShootPunchFromLaunchPad();
    }
}

/// <summary>Calls the punch back once the Giant is in its waiting animation, and ends the rage when it is idle again.</summary>
public sealed class BossGiantActionReturnRocketPunch : BossGiantFsmStateAction
{
    protected override string? ActionName => null;

    protected override void Begin() => Play(Recall());

    IEnumerator<Wait> Recall()
    {
        var isCalled = false;
        while (isCalled ? !Giant.CheckIdleMotion() : Giant.Punch.State != PunchState.HandConnecting)
        {
            if (Giant.Punch.State != PunchState.HandConnecting && Giant.CheckRocketIdleMotion())
            {
                Giant.Punch.ReturnRocketPunch(isHitPartner: false);
                isCalled = true;
            }
            yield return Wait.Frame;
        }
        Giant.IsRaged = false;
    }
}
