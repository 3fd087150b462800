using static Game.BossBird;

namespace Game;

/// <summary>Base of the beam attacks: the Bird lands, opens its chest and sweeps the ground. Its core can be hit meanwhile.</summary>
public abstract class BossBirdBeamAction : BossBirdFsmStateAction
{
    /// <summary>The beams' paths are fixed this long before the lock-on ends: the time left for stepping aside.</summary>
    const float ChargeSeconds = 2.5f;

    protected abstract string LookAtId { get; }
    protected abstract AttackKind Kind { get; }

    protected sealed override void Begin() => Play(Run());

    protected sealed override void End()
    {
        LookAt(LookAtId, null);
        Bird._LeftBeamEmitter.ResetBeam();
        Bird._RightBeamEmitter.ResetBeam();
        ResetTriggers("Landing", "BeamCharge", "BeamAttack", "BeamAttack_End");
    }

    /// <summary>From the lock-on until the core has been open long enough.</summary>
    protected abstract IEnumerator<Wait> Attack();

    /// <summary>Negative to the left of the line from the Bird to the arena's centre, positive to its right.</summary>
    protected float SideOf(Transform target) => Vector3.Cross(Stage._Center.Position - Body.Position, target.Position - Body.Position).Y;

    protected void LockOn(BossBirdBeamEmitter emitter, bool isPlayerTarget) =>
        emitter.ShootTargetBeam(isPlayerTarget, Bird._BulletAttackLockOnTime, (int)Kind);

    protected Wait WaitForCharge() => Wait.Seconds(Bird._BulletAttackLockOnTime - ChargeSeconds);

    /// <summary>Fixes the emitter's path through the target's feet and starts its warning.</summary>
    protected List<Vector3> Charge(BossBirdBeamEmitter emitter, Transform target, float floorHeight)
    {
        var pattern = emitter.BeamPattern;
        pattern.Transform.SetPose(Body.Position with { Y = floorHeight }, MathUtils.LookRotationXZ(target.Position - Body.Position));
        var path = pattern.CreateCorrectedPoints(target.Position with { Y = floorHeight });
        Start(emitter.StartCharge(path, ChargeSeconds));
        return path;
    }

    /// <summary>Opens the chest and rears up; ends when the first beam is due.</summary>
    protected IEnumerator<Wait> RearUp(float seconds)
    {
        const float CrySeconds = 0.3f, LungeSeconds = 0.5f;
        Animator.SetTrigger("BeamCharge");
        Bird.OpenCoreShutter();
        yield return Wait.Seconds(CrySeconds);
        Effects.PlayAttackVoice();
        yield return Wait.Seconds(seconds - CrySeconds - LungeSeconds);
        Animator.SetTrigger("BeamAttack");
        Bird.Hints?.OnInvokeLaserAttack();
        yield return Wait.Seconds(LungeSeconds);
        Effects.PlayAttackVoice();
    }

    IEnumerator<Wait> Run()
    {
        LookAt(LookAtId, null);
        yield return Wait.Steps(StartLanding());
        yield return Wait.Seconds(2.3f);
        Effects.PlayAttackVoice();
        yield return WaitForState("landing");

        yield return Wait.Steps(Attack());
        yield return Animate("BeamAttack_End", "beamAttack");
        Bird.CloseCoreShutter();
        Bird.OnBeamAttackFinished(Kind, Bird._LeftBeamEmitter.IsHit || Bird._RightBeamEmitter.IsHit);
        yield return WaitForState("beamAttackEnd");
    }
}

/// <summary>One beam, at the player or at the partner.</summary>
public sealed class BossBirdActionSingleBeam : BossBirdBeamAction
{
    const string NoFloorWarning = "プレイヤーの下方向にコライダーが見つからないため、朱雀型ボスのビーム攻撃着弾位置を取得出来ませんでした";

    protected override string ActionName => "SingleLaser";
    protected override string LookAtId => "Bird:SingleBeam";
    protected override AttackKind Kind => AttackKind.SingleBeam;

    protected override IEnumerator<Wait> Attack()
    {
        var isPlayerTarget = Rng.Range(0, 2) == 0;
        var target = BossTarget.Of(isPlayerTarget);
        LookAt(LookAtId, target);
        var emitter = SideOf(target) < 0 ? Bird._RightBeamEmitter : Bird._LeftBeamEmitter;
        LockOn(emitter, isPlayerTarget);
        yield return WaitForCharge();

        var path = Charge(emitter, target, GroundProbe.BelowOrZero(target.Position, NoFloorWarning).Y);
        yield return Wait.Steps(RearUp(seconds: 2));
        yield return Wait.Steps(emitter.StartBeamAttack(path));
        if (Bird._SingleBeamCoreOpenExtendTime > 0) yield return Wait.Seconds(Bird._SingleBeamCoreOpenExtendTime);
    }
}

/// <summary>Two beams in quick succession, one at the player and one at the partner.</summary>
public sealed class BossBirdActionTwinBeam : BossBirdBeamAction
{
    const string NoFloorWarning = "対象の下方向にコライダーが見つからないため、朱雀型ボスのビーム攻撃着弾位置を取得出来ませんでした";

    protected override string ActionName => "DoubleLaser";
    protected override string LookAtId => "Bird:TwinBeam";
    protected override AttackKind Kind => AttackKind.TwinBeam;

    protected override IEnumerator<Wait> Attack()
    {
        var left = Bird._LeftBeamEmitter;
        var right = Bird._RightBeamEmitter;
        LookAt(LookAtId, BossTarget.Player);
        var isPlayerLeft = SideOf(BossTarget.Player) < SideOf(BossTarget.Partner);
        LockOn(left, isPlayerLeft);
        LockOn(right, !isPlayerLeft);
        yield return WaitForCharge();

        var floorHeight = GroundProbe.BelowOrZero(BossTarget.Player.Position, NoFloorWarning).Y;
        var rightPath = Charge(right, BossTarget.Of(!isPlayerLeft), floorHeight);
        var leftPath = Charge(left, BossTarget.Of(isPlayerLeft), floorHeight);
        yield return Wait.Steps(RearUp(seconds: 2.5f));
        Start(right.StartBeamAttack(rightPath));
        yield return Wait.Seconds(0.5f);
        yield return Wait.Steps(left.StartBeamAttack(leftPath));
        if (Bird._TwinBeamCoreOpenExtendTime > 0) yield return Wait.Seconds(Bird._TwinBeamCoreOpenExtendTime);
    }
}
