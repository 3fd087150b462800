using static Game.BossBase;

namespace Game;

/// <summary>Knocks the Kirin onto its spot, where it lies with open cores until one is hit or its time is up.</summary>
public sealed class BossKirinActionStun : BossKirinFsmStateAction
{
    const float RecoveryTimeoutSeconds = 30;

    // The fall onto the spot, in metres and seconds. It brakes within the given distance.
    public Var<float> FallAcceleration = 100, FallDeceleration = -40, FallBrakeStartDist = 2, FallMaxSpeed = 40, FallMinSpeed = 6;

    protected override void Begin()
    {
        if ((Kirin.CurrentSpot ?? Kirin.SpotList.GetNearestUsableSpot(Body.Position)) is not { } spot)
        {
            Log.Warning("スタン用の足場が見つかりません");
            Finish();
            return;
        }
        Kirin.CurrentSpot = spot;
        spot.Stay();
        LookAt("Kirin:Stun", null);
        Kirin.IsStunning = true;
        Play(Stun(spot.StandLocator));
    }

    protected override void Abort() => ResetTriggers("Stun_Start", "Stun_Down", "Stun_Damage", "Stun_StandUp");
    protected override void End() => Kirin.IsStunning = false;

    IEnumerator<Wait> Stun(Transform place)
    {
        Body.Rotation = FacingTowards(Body.Position - Kirin.StunDirection);
        Kirin.HitEffect.PlayStunEffect(Kirin.StunEffectLocator);
        FlashBarrier(Kirin.WeakenBarrierAnimator, "FadeTo", 1);
        Kirin.PlayBossVoice(Kirin.DamageVoiceId);
        yield return Animate("Stun_Start", "Stun_BlowOff");
        yield return Wait.Steps(Fall(place));

        Animator.SetTrigger("Stun_Down");
        Kirin.LeftCore.SetActiveCore(true);
        Kirin.RightCore.SetActiveCore(true);
        BossSound.Play("SE_BOSS_03_STUN", Kirin.StunEffectLocator);
        Kirin.StartDownState();
        for (var time = 0f; Kirin.State == BossState.Down && time < Kirin.StunDownTime; time += Clock.Delta) yield return Wait.Frame;

        var isHit = Kirin.State != BossState.Down;
        if (Kirin.LeftCore.CurrentHp > 0) Kirin.LeftCore.SetActiveCore(false);
        if (Kirin.RightCore.CurrentHp > 0) Kirin.RightCore.SetActiveCore(false);
        Kirin.EndDownState();
        if (isHit) Kirin.PlayBossVoice(Kirin.DamageVoiceId);
        yield return Animate(isHit ? "Stun_Damage" : "Stun_StandUp", timeout: RecoveryTimeoutSeconds);
    }

    IEnumerator<Wait> Fall(Transform place)
    {
        const float ToleranceMetres = 0.01f;
        var speed = 0f;
        for (float distance; (distance = Vector3.Distance(Body.Position, place.Position)) > ToleranceMetres;)
        {
            speed = distance > FallBrakeStartDist.Value
                ? MathF.Min(speed + FallAcceleration.Value * Clock.Delta, FallMaxSpeed.Value)
                : MathF.Max(speed + FallDeceleration.Value * Clock.Delta, FallMinSpeed.Value);
            Body.Position = Maths.MoveTowards(Body.Position, place.Position, speed * Clock.Delta);
            yield return Wait.Frame;
        }
        Body.Position = place.Position;
    }
}

/// <summary>The flinch after a blow on a hidden spot; the cores stay closed.</summary>
public sealed class BossKirinActionWeakStun : BossKirinFsmStateAction
{
    /// <summary>From this part of the animation on, any offset of the body is taken back.</summary>
    const float RecenterPhase = 0.6f, RecenterSpeed = 8;

    protected override void Begin()
    {
        Kirin.IsWeakStunning = true;
        LookAt("Kirin:WeakStun", null);
        FlashBarrier(Kirin.RecoverBarrierAnimator, "RecoverFrom", 2);
        Play(Flinch());
    }

    protected override void Abort() => ResetTriggers("StunSmall");
    protected override void End() => Kirin.IsWeakStunning = false;

    IEnumerator<Wait> Flinch()
    {
        var recentering = Start(Recenter(Animator.Transform));
        yield return Animate("StunSmall", "stunSmall");
        yield return Wait.Until(() => !Animator.InTransition());
        recentering?.Stop();
        Animator.Transform.LocalPosition = Vector3.Zero;
    }

    IEnumerator<Wait> Recenter(Transform model)
    {
        while (true)
        {
            yield return Wait.Frame;
            if (Animator.Current().NormalizedTime > RecenterPhase)
                model.LocalPosition = Maths.MoveTowards(model.LocalPosition, Vector3.Zero, RecenterSpeed * Clock.Delta);
        }
    }
}

/// <summary>Shields the closed cores after a spirit has hit one.</summary>
public sealed class BossKirinActionGuard : BossKirinFsmStateAction
{
    protected override void Begin() => Play(Animate("Guard"));
    protected override void Abort() => ResetTriggers("Guard");
}
