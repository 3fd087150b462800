namespace Game;

/// <summary>Knocks the Kirin onto its spot, where it lies with open cores until one is hit or its time is up.</summary>
public sealed class BossKirinActionStun : BossKirinFsmStateAction
{
    enum State { BlowOff, Fall, Down, Damage, StandUp }

    const float RecoveryTimeoutSeconds = 30;

    // The fall onto the spot, in metres and seconds. It brakes within the given distance.
    public Var<float> FallAcceleration = 100, FallDeceleration = -40, FallBrakeStartDist = 2, FallMaxSpeed = 40, FallMinSpeed = 6;

    readonly SimpleStateMachine<State> _steps = new();
    BossKirinSpot _spot = null!;
    float _fallSpeed;

    protected override void Begin()
    {
        if ((Kirin.CurrentSpot ?? Kirin.SpotList.GetNearestUsableSpot(Body.Position)) is not { } spot)
        {
            Log.Warning("スタン用の足場が見つかりません");
            Finish();
            return;
        }
        Kirin.CurrentSpot = _spot = spot;
        spot.Stay();
        LookAt("Kirin:Stun", null);
        _fallSpeed = 0;
        Kirin.IsStunning = true;
        StartSteps(_steps, State.BlowOff, Step);
    }

    protected override void Abort() => ResetTriggers("Stun_Start", "Stun_Down", "Stun_Damage", "Stun_StandUp");
    protected override void End() => Kirin.IsStunning = false;

    void Step(State state, float time)
    {
        switch (state)
        {
            case State.BlowOff: BlowOff(time); break;
            case State.Fall: Fall(); break;
            case State.Down: LieDown(time); break;
            default: GetUp(time, isHurt: state == State.Damage); break;
        }
    }

    void BlowOff(float time)
    {
        if (time == 0)
        {
            Body.Rotation = FacingTowards(Body.Position - Kirin.StunDirection);
            Kirin.HitEffect.PlayStunEffect(Kirin.StunEffectLocator);
            Animate("Stun_Start", "Stun_BlowOff");
            FlashBarrier(Kirin.WeakenBarrierAnimator, "FadeTo", 1);
            Kirin.PlayBossVoice(Kirin.DamageVoiceId);
        }
        if (IsAnimationOver()) _steps.ChangeState(State.Fall);
    }

    void Fall()
    {
        var goal = _spot.StandLocator.Position;
        _fallSpeed = Vector3.Distance(Body.Position, goal) > FallBrakeStartDist.Value
            ? MathF.Min(_fallSpeed + FallAcceleration.Value * Clock.Delta, FallMaxSpeed.Value)
            : MathF.Max(_fallSpeed + FallDeceleration.Value * Clock.Delta, FallMinSpeed.Value);
        Body.Position = Maths.MoveTowards(Body.Position, goal, _fallSpeed * Clock.Delta);
        if (Vector3.Distance(Body.Position, goal) > 0.01f) return;
        Body.Position = goal;
        _steps.ChangeState(State.Down);
    }

    void LieDown(float time)
    {
        if (time == 0)
        {
            Animator.SetTrigger("Stun_Down");
            Kirin.LeftCore.SetActiveCore(true);
            Kirin.RightCore.SetActiveCore(true);
            BossSound.Play("SE_BOSS_03_STUN", Kirin.StunEffectLocator);
            Kirin.StartDownState();
        }
        var isHit = Kirin.State != BossBase.BossState.Down;
        if (!isHit && time < Kirin.StunDownTime) return;

        if (Kirin.LeftCore.CurrentHp > 0) Kirin.LeftCore.SetActiveCore(false);
        if (Kirin.RightCore.CurrentHp > 0) Kirin.RightCore.SetActiveCore(false);
        Kirin.EndDownState();
        _steps.ChangeState(isHit ? State.Damage : State.StandUp);
    }

    void GetUp(float time, bool isHurt)
    {
        if (time == 0)
        {
            Animate(isHurt ? "Stun_Damage" : "Stun_StandUp", timeout: RecoveryTimeoutSeconds);
            if (isHurt) Kirin.PlayBossVoice(Kirin.DamageVoiceId);
        }
        if (IsAnimationOver()) Finish();
    }
}

/// <summary>The flinch after a blow on a hidden spot; the cores stay closed.</summary>
public sealed class BossKirinActionWeakStun : BossKirinFsmStateAction
{
    /// <summary>From this part of the animation on, any offset of the body is taken back.</summary>
    const float RecentrePhase = 0.6f, RecentreSpeed = 8;

    protected override void Begin()
    {
        Kirin.IsWeakStunning = true;
        LookAt("Kirin:WeakStun", null);
        FlashBarrier(Kirin.RecoverBarrierAnimator, "RecoverFrom", 2);
        Animate("StunSmall", "stunSmall");
    }

    protected override void Update()
    {
        var model = Animator.Transform;
        if (Animator.Current().NormalizedTime > RecentrePhase)
            model.LocalPosition = Maths.MoveTowards(model.LocalPosition, Vector3.Zero, RecentreSpeed * Clock.Delta);
        if (!IsAnimationOver() || Animator.InTransition()) return;
        model.LocalPosition = Vector3.Zero;
        Finish();
    }

    protected override void Abort() => ResetTriggers("StunSmall");
    protected override void End() => Kirin.IsWeakStunning = false;
}

/// <summary>Shields the closed cores after a spirit has hit one.</summary>
public sealed class BossKirinActionGuard : BossKirinFsmStateAction
{
    protected override void Begin() => Animate("Guard");
    protected override void Abort() => ResetTriggers("Guard");

    protected override void Update()
    {
        if (IsAnimationOver()) Finish();
    }
}
