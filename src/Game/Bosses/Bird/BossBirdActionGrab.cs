namespace Game;

/// <summary>
/// The Bird blackens the fetters with its ball, swoops down, lifts them with the partner and throws them to the ground.
/// The partner is unhurt if the player catches the fetters as they fall.
/// </summary>
public sealed class BossBirdActionGrab : BossBirdFsmStateAction
{
    const string LookAtId = "Bird:Grab";
    const string NoFloorWarning = "足枷の下方向にコライダーが見つからないため、朱雀型ボスの掴み上げ攻撃着弾位置を取得出来ませんでした";
    const float MountTimeoutSeconds = 10;
    const float FallSeconds = 1;

    readonly AnimatorParameter _restraint = AnimatorParameter.Trigger("FettersRestraint");
    readonly AnimatorParameter _restraintDamage = AnimatorParameter.Trigger("FettersRestraintDamage");
    PartnerCommandMount? _mountRequest, _mountCommand;
    Fetters _fetters = null!;
    Routine? _fall;
    IDisposable? _pointingHold;

    /// <summary>Incremented on every exit, so that a ball that arrives after its attack has ended does nothing.</summary>
    int _generation;

    protected override string ActionName => "GrabFetters";

    static Partner Partner => Partner.Instance;
    Transform Weight => _fetters.Grabbable.Transform;
    Transform Claw => Bird._TransformToAttachFetters;
    Vector3 Center => Stage._Center.Position;

    /// <summary>Faces from the arena's centre towards the Bird.</summary>
    Quaternion Outwards => MathUtils.LookRotationXZ(Body.Position - Center);

    protected override void Begin()
    {
        _fetters = Partner.Fetters!;
        _fetters.Grabbable.OnBeginGrab += OnCaught;
        Listen("GrabOn", () => Start(AttachFetters()));
        Listen("GrabOff", ThrowFetters);
        Play(Attack());
    }

    protected override void End()
    {
        _generation++;
        _pointingHold?.Dispose();
        if (_fetters.Alive() != null)
        {
            _fetters.Grabbable.OnBeginGrab -= OnCaught;
            _fetters.RemoveAllParentConstraints();
            Timers.Run(_fetters, LevelFetters());
            if (!IsFinished) ReleasePartner();
        }
        _mountRequest = _mountCommand = null;
        ResetTriggers("BlackBlast", "ApproachPartner", "GrabPartner", "DropPartner");
        Bird._GrabThreatObject.Enabled = false;
        Effects.StopHoveringEffect();
    }

    protected override void Abort()
    {
        Bird.StopTargetBeam();
        Effects.StopBulletChargeEffect();
    }

    IEnumerator<Wait> Attack()
    {
        LookAt(LookAtId, Partner.Transform);
        yield return Wait.Steps(StartTurnYawToTarget(Partner.Transform, Bird._TurnTime));
        yield return Wait.Steps(SpitBlackBall());
        yield return Wait.Steps(Swoop());

        // Watched from the start: the animation may be over before a busy partner has mounted.
        var grabbing = Start(WaitForGrabAnimation());
        yield return Wait.Steps(MountPartner());
        if (_mountCommand == null) yield break;

        _mountCommand.SetAnimTrigger(_restraint);
        yield return Wait.Done(grabbing);
        yield return Wait.Steps(Carry());
        yield return Wait.Steps(Drop());
    }

    IEnumerator<Wait> SpitBlackBall()
    {
        Bird.ShootTargetBeam(isPlayerTarget: false, Bird._BulletAttackLockOnTime, (int)BossBird.AttackKind.Grab);
        yield return Wait.Seconds(Bird._BulletAttackLockOnTime - WindUpSeconds);
        yield return Wait.Steps(WindUp("BlackBlast"));
        var generation = _generation;
        Bird.ShotBlackBall(() =>
        {
            if (generation == _generation) BlackenFetters();
        });
        yield return WaitForState("blackBlast");
    }

    void BlackenFetters()
    {
        if (_fetters.Grabbable.IsBeingGrabbed) Player.Instance.ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
        _pointingHold = _fetters.HoldPointing(this, blackMode: true);
    }

    IEnumerator<Wait> Swoop()
    {
        const float ClimbMetres = 5;
        Animator.SetTrigger("ApproachPartner");
        Start(StartMovePosition(Body.Position with { Y = Bird._FlyingHeight + ClimbMetres }, 1));
        yield return Wait.Seconds(0.5f);
        Start(StartTurnToTarget(Weight, 1));
        yield return Wait.Seconds(0.5f);

        Bird._GrabThreatObject.Enabled = true;
        Start(StartMoveToTarget(Weight, Outwards.Rotate(new Vector3(0, 2, 2)), 3));
        Effects.PlayMoveSound();
        LookAt(LookAtId, null);
        Effects.PlayHoveringEffect();
        yield return Wait.Seconds(1.3f);
        Bird.Hints?.OnGrabFetters();
        yield return Wait.Seconds(1.5f);

        Animator.SetTrigger("GrabPartner");
        Start(TurnToCenter(1));
        yield return Wait.Seconds(0.2f);
        Start(StartMoveToTarget(Weight, Vector3.Zero, 0.6f));
    }

    IEnumerator<Wait> WaitForGrabAnimation()
    {
        yield return WaitForState("grab");
    }

    /// <summary>Asks the partner to mount the fetters. If the request is refused, she may be on them already.</summary>
    IEnumerator<Wait> MountPartner()
    {
        var chain = _fetters.RequestMountCommand(nameof(BossBirdActionGrab), acceptPhysics: true, Player.Instance.LookTransform, null);
        _mountRequest = chain?.FirstCommand as PartnerCommandMount;
        for (var left = MountTimeoutSeconds; _mountCommand == null && left >= 0; left -= Clock.Delta)
        {
            yield return Wait.Frame;
            _mountCommand = (chain ?? Partner.AI.CurrentChain)?.CurrentCommand as PartnerCommandMount;
        }
    }

    void ReleasePartner()
    {
        _mountCommand?.ReturnToIdle();
        (_mountCommand ?? _mountRequest)?.RequestDismount();
    }

    IEnumerator<Wait> Carry()
    {
        const float PastCenterMetres = 4;
        yield return Wait.Steps(StartMovePosition(Weight.Position + Vector3.UnitY * 0.3f, 0.5f));
        Bird._GrabThreatObject.Enabled = false;
        Start(TurnToCenter(2));
        yield return Wait.Steps(StartMovePosition(Center + Outwards.Rotate(new Vector3(0, Bird._FlyingHeight, -PastCenterMetres)), 3));
    }

    IEnumerator<Wait> Drop()
    {
        Animator.SetTrigger("DropPartner");
        yield return Wait.Seconds(1.5f);
        BossSound.Play("SE_BOSS_01_THROW", Body);
        yield return WaitForState("drop");
        yield return Wait.Seconds(1);
    }

    IEnumerator<Wait> TurnToCenter(float duration) => StartTurnToPosition(Center with { Y = Body.Position.Y }, duration);

    IEnumerator<Wait> AttachFetters()
    {
        BossSound.Play("SE_BOSS_01_MOTION_PTN_CATCH", Weight);
        var start = Weight.Pose;
        yield return Wait.Steps(Tween(0.5f, Easing.Type.EaseInOutQuad, k => PlaceFetters(Pose.Lerp(start, Claw.Pose, k))));
        _fetters.AddParentConstraint(Claw, resetRotationOffset: true);
    }

    void ThrowFetters()
    {
        if (!_fetters.CheckParentConstraint(Claw)) return;
        _fetters.RemoveAllParentConstraints();
        _pointingHold?.Dispose();
        Start(LevelFetters());
        _fall = Start(Fall());
    }

    IEnumerator<Wait> Fall()
    {
        BossSound.Play("SE_BOSS_01_MOTION_PTN_FALL", Weight);
        var start = Weight.Position;
        var end = GroundProbe.BelowOrZero(start, NoFloorWarning);
        var assist = Weight.Object.Add(new AimAssist { Lead = (end - start) * (Clock.Step / FallSeconds) });
        try
        {
            yield return Wait.Steps(
                Tween(FallSeconds, Easing.Type.Linear, k => PlaceFetters(new(Vector3.Lerp(start, end, k), Weight.Rotation))));
        }
        finally
        {
            assist.Destroy();
        }

        Partner.Transform.Position = end;
        Partner.DamagePartner(Bird._GrabAttackDamage, HealthSystem.DamageSource.Boss, end, Quaternion.Identity);
        Partner.VocalizationController?.PlayVoice(Bird._PartnerGrabDamageVoiceId.Get()!, ScreenText.Line);
        Effects.PlayFallingHitEffect(end);
        if (_mountCommand != null)
        {
            _mountCommand.RequestShakeDown(_restraintDamage);
            _pointingHold = _fetters.HoldPointing(this);
        }
        BossSound.Play("SE_BOSS_01_MOTION_PTN_DOWN", Weight);
    }

    void OnCaught()
    {
        if (_mountCommand == null) return;
        _mountCommand.ResetShakeDownParameter(Partner.Animator);
        _mountCommand.ReturnToIdle();
        _mountCommand = null;
        _fall?.Stop();
    }

    /// <summary>The fetters are a dynamic body: without a reset, gravity's speed would pile up while they are moved by script.</summary>
    void PlaceFetters(Pose pose)
    {
        Weight.Pose = pose;
        Weight.Object.Get<Body>()?.Reset();
    }

    IEnumerator<Wait> LevelFetters()
    {
        var weight = Weight;
        var start = MathUtils.NormalizeAngle(weight.Euler);
        return Tween(0.2f, Easing.Type.Linear, k => weight.Euler = Vector3.Lerp(start, new Vector3(0, start.Y, 0), k));
    }
}
