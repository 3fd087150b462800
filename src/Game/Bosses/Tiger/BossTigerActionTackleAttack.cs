namespace Game;

/// <summary>
/// Aims at the player or the partner, runs through the spot, slides to a stop and jumps back to the farthest return point.
/// For a series, the state machine repeats it with a growing <see cref="TackleCount"/>.
/// </summary>
public sealed class BossTigerActionTackleAttack : BossTigerFsmStateAction
{
    const float AimDegreesPerSecond = 90, LoopFadeSeconds = 0.5f, LandingSmokeSeconds = 5, FootRayMetres = 10;

    static readonly NameHash Active = "Active", Charge = "Charge";

    public Var<bool> MultiTackleAttack = false;

    /// <summary>Seconds into the run: when it may accelerate, when it starts to hurt, and when it may stop.</summary>
    public Var<float> AccelerationStartTime = 0.15f, ColliderEnabledTime = 0.35f, ThroughTime = 0.45f;

    /// <summary>The delays and durations of the back jump's movement and turn.</summary>
    public Var<float> ReturnMoveStartTime = 0, ReturnMoveTime = 2.5f, ReturnTurnStartTime = 0, ReturnTurnTime = 2.5f;

    /// <summary>The targets of a series, true for the player, and this tackle's index among them.</summary>
    public Var<bool[]> PlayerTargets;
    public Var<int> TackleCount;

    readonly List<Collider> _shields = [];
    Transform? _smokingFoot;
    float _throughRestTime;
    bool _isAdvancing, _isColliderReady, _requestStop;

    protected override string ActionName => "BodyAttack";

    protected override void LateUpdate()
    {
        if (_isAdvancing && _smokingFoot != null && GroundProbe.Below(_smokingFoot.Position, FootRayMetres, lift: 0) is { } ground)
            Tiger.TackleSmokeEffect.Emit(ground);
        _smokingFoot = null;
    }

    protected override void Begin()
    {
        ListenToAnimation();
        Tiger.BossBulletTrigger.Enabled = Tiger.BossGimmickTrigger.Enabled = false;
        var target = SeriesTarget(ahead: 0) ?? BossTarget.Of(Tiger.IsPlayerNearer);
        LookAt("Tiger:Tackle", target);
        Play(Attack(target, SeriesTarget(ahead: 1)));
    }

    protected override void Abort()
    {
        ResetTriggers("TackleStart", "Tackle", "TackleEnd");
        EndRun();
        EndSlide();
    }

    /// <summary>Null for a single tackle, and past the end of a series.</summary>
    Transform? SeriesTarget(int ahead)
    {
        if (!MultiTackleAttack.Value) return null;
        var index = TackleCount.Value + ahead;
        return (uint)index < PlayerTargets.Value.Length ? BossTarget.Of(PlayerTargets.Value[index]) : null;
    }

    void ListenToAnimation()
    {
        Listen("FootstepL", () => _smokingFoot = Tiger.LeftFoot);
        Listen("FootstepR", () => _smokingFoot = Tiger.RightFoot);
        Listen("SlideLOn", () => Tiger.TackleSlideLeftFootEffect.SetBool(Active, true));
        Listen("SlideROn", () => Tiger.TackleSlideRightFootEffect.SetBool(Active, true));
        Listen("SlideLOff", () => Tiger.TackleSlideLeftFootEffect.SetBool(Active, false));
        Listen("SlideROff", () => Tiger.TackleSlideRightFootEffect.SetBool(Active, false));
        Listen("JumpLand", () =>
        {
            BossSound.Play("SE_BOSS_05_JUMP_LAND", Body);
            Tiger.BackJumpSmokeEffect.SetActive(true);
            Timers.After(Tiger, LandingSmokeSeconds, () => Tiger.BackJumpSmokeEffect.SetActive(false));
        });
    }

    IEnumerator<Wait> Attack(Transform target, Transform? nextTarget)
    {
        var isSeries = MultiTackleAttack.Value;
        var aimTime = isSeries ? Tiger.MultiTackleAttackChargeTime : Tiger.SingleTackleAttackChargeTime;
        var totalTime = aimTime + (isSeries ? Tiger.MultiTackleAttackPostChargeTime : Tiger.SingleTackleAttackPostChargeTime);
        Animator.SetTrigger("TackleStart");
        Tiger.TackleBodyEffect.SetBool(Active, true);
        _isAdvancing = true;
        Vector3? targetPosition = null;
        for (var time = 0f; time < totalTime; time += Clock.Delta)
        {
            if (time < aimTime) TurnTowards(FacingTowards(target.Position), AimDegreesPerSecond);
            else targetPosition ??= target.Position;
            Tiger.TackleBodyEffect.SetFloat(Charge, time / totalTime);
            yield return Wait.Frame;
        }
        yield return Wait.Steps(RunThrough(targetPosition ?? target.Position));

        EndRun();
        yield return Animate("TackleEnd", "tackleEnd");
        EndSlide();

        yield return Wait.Steps(JumpBack(nextTarget));
        if (nextTarget == null) yield return Wait.Steps(Turn(PlayerPosition, Tiger.NoTurnAngle));
    }

    IEnumerator<Wait> RunThrough(Vector3 target)
    {
        Animator.SetTrigger("Tackle");
        PlayAttackVoice();
        BossSound.Play("SE_BOSS_05_STRIKE_RUN_STEP", Body);
        Tiger.MoveSoundAgent.Play3D("SE_BOSS_05_STRIKE_RUN_LOOP", isLoop: true);
        Tiger.TackleBodyEffect.SetTrigger("MoveStart");
        _requestStop = false;
        _throughRestTime = ThroughTime.Value;
        var direction = (target - Body.Position).Flat().Normalized();
        var speed = Tiger.TackleAttackMaxSpeed;
        for (var time = 0f; ; time += Clock.Delta)
        {
            if (time >= ColliderEnabledTime.Value && !_isColliderReady) SetColliders(isRunning: true);
            if (time >= AccelerationStartTime.Value)
                speed = MathF.Min(Tiger.TackleAttackMaxSpeed, speed + Tiger.TackleAttackAcceleration * Clock.Delta);
            var position = Body.Position + direction * (speed * Clock.Delta);
            Body.Position = GroundProbe.Below(position) ?? position;
            _requestStop |= Vector3.Dot(target - position, direction) <= 0;
            if (_requestStop && CanStop()) yield break;

            yield return Wait.Frame;
            _throughRestTime -= Clock.Delta;
        }
    }

    IEnumerator<Wait> JumpBack(Transform? nextTarget)
    {
        Watch("backJump");
        BossSound.Play("SE_BOSS_05_STRIKE_JUMP", Body);
        var begin = Body.Pose;
        var end = Tiger.TackleReturnLocators.MaxBy(point => Vector3.DistanceSquared(point.Position, begin.Position))?.Position
            ?? begin.Position;
        var endRotation = nextTarget == null ? begin.Rotation : Maths.LookRotation((nextTarget.Position - end).Flat());
        if (nextTarget != null) LookAt("Tiger:Tackle(Return)", nextTarget);
        for (var time = 0f; ; time += Clock.Delta)
        {
            Body.SetPose(Maths.Lerp(begin.Position, end, Eased(time - ReturnMoveStartTime.Value, ReturnMoveTime.Value)),
                Maths.Nlerp(begin.Rotation, endRotation, Eased(time - ReturnTurnStartTime.Value, ReturnTurnTime.Value)));
            if (AnimStatePassedChecker.UpdateCheck()) yield break;
            yield return Wait.Frame;
        }

        static float Eased(float time, float duration) => Easing.EaseOutSine(0, 1, duration > 0 ? Maths.Clamp01(time / duration) : 1);
    }

    /// <summary>The run never ends inside a shield. A shield that breaks raises no exit, so each one is checked.</summary>
    bool CanStop() => _throughRestTime <= 0 && !_shields.Exists(static shield => shield.IsActiveAndEnabled);

    void EndRun()
    {
        _isAdvancing = false;
        if (_isColliderReady) SetColliders(isRunning: false);
        Tiger.MoveSoundAgent.Stop(LoopFadeSeconds);
        Tiger.TackleBodyEffect.SetBool(Active, false);
    }

    void EndSlide()
    {
        Tiger.TackleSlideLeftFootEffect.SetBool(Active, false);
        Tiger.TackleSlideRightFootEffect.SetBool(Active, false);
    }

    /// <summary>Swaps the solid body for the hit volumes, or back.</summary>
    void SetColliders(bool isRunning)
    {
        _isColliderReady = isRunning;
        _shields.Clear();
        Tiger.BodyCollider.Enabled = !isRunning;
        Tiger.DiveInObject.Object.SetActive(!isRunning);
        Tiger.BossBulletTrigger.Enabled = Tiger.BossGimmickTrigger.Enabled = isRunning;
        Tiger.BossBulletTriggerEventDispatcher.TriggerEnterListener = isRunning ? OnEnterAttackTrigger : null;
        Tiger.BossGimmickTriggerEventDispatcher.TriggerEnterListener = isRunning ? OnEnterAttackTrigger : null;
        Tiger.BossBulletTriggerEventDispatcher.TriggerExitListener = isRunning ? OnExitAttackTrigger : null;
    }

    void OnEnterAttackTrigger(Collider other, TriggerEventDispatcher _)
    {
        var layer = other.Object.Layer;
        if (layer == Const.LayerShieldGimmick)
        {
            if (!_shields.Contains(other)) _shields.Add(other);
            return;
        }
        if (BossHit.Damage(other, Tiger.TackleAttackDamage) == BossVictim.None)
        {
            var isObstacle = layer != Const.LayerPartner && !other.IsTrigger && other.Object.Tag != Const.TagGround;
            if (!isObstacle || !_requestStop && !CanStop()) return;
        }
        Tiger.TackleHitEffect.Transform.Position = (other.Transform.Position + Tiger.BodyCenterLocator.Position) / 2;
        Tiger.TackleHitEffect.Show();
        if (!_requestStop) BossSound.Play("SE_BOSS_05_STRIKE_HIT", Body);
        _requestStop = true;
    }

    void OnExitAttackTrigger(Collider other, TriggerEventDispatcher _) => _shields.Remove(other);
}
