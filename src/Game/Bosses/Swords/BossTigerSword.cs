using Game.Effect;
using static Game.Spirit;

namespace Game;

/// <summary>
/// A flying sword, used by several bosses. It decides nothing itself: each request starts one motion and replaces the running one.
/// The blade points along the forward axis. Times are in seconds, angles in degrees.
/// </summary>
public sealed class BossTigerSword : Component
{
    public enum MovePattern { None, Appear, EntrySurround, Surrounding, Attack, MoveOverTarget, Fall }
    public enum EmissionMode { Idle, Discharge, Edge }

    static readonly Quaternion TipDown = Maths.Euler(90, 0, 0), TipUp = Maths.Euler(-90, 0, 0);
    static readonly NameHash FadeOutState = "SwordFadeOutAnimation";

    /// <summary>Indexed by <see cref="SpiritType"/>.</summary>
    static readonly string[] ElementTriggers = ["SpiritFire", "SpiritEarth", "SpiritWind"];

    /// <summary>The animator must be on or below the model, so that hiding the model resets it.</summary>
    public SceneObject _Model = null!;
    public Animator _Animator = null!;
    public Collider _AttackTrigger = null!;
    public LightningEffectAnchor LightningEffectAnchor = null!;

    /// <summary>The sting limit is the deepest point of the blade that enters a surface.</summary>
    public Transform _Tip = null!, _StingLimit = null!;

    /// <summary>Spirits hit the sword only while this component's object is active.</summary>
    public SpiritCollisionController _SpiritCollisionController = null!;
    public PartnerThreatObject _ThreatObject = null!;
    public SoundAgent? _SoundAgent;

    /// <summary>Throttles the sword's sounds.</summary>
    public BossSwordListBase? _SwordList;
    [Names(Named.Sound)] public string _SummonSEID = "", _HideSEID = "", _EntrySurroundSEID = "", _AimingSurroundSEID = "";
    [Names(Named.Sound)] public string _SurroundSEID = "", _AttackSEID = "", _MoveOverTargetSEID = "", _FallSEID = "";
    public bool _IsEnableHitPartner = true;

    Routine? _motion;
    float? _changedRadius;
    Vector3? _surroundCenter;
    float _lengthStingLimitToRoot, _lengthTipToRoot;
    bool _isFadingOut, _isBeginHideInvoked;

    /// <summary>Called once after each show, when the sword begins to hide.</summary>
    public Action<BossTigerSword>? BeginHideListener { get; set; }
    public MovePattern CurrentMovePattern { get; private set; }

    /// <summary>Holds a circling sword at its angle.</summary>
    public bool IsSurroundPause { get; set; }
    public int Damage { get; private set; }
    public SpiritType WeakSpiritType { get; private set; }
    public bool IsShowing => _Model.ActiveSelf;

    /// <summary>True from a hide to the next show or request. The callback of a dismissed sword's last request never comes.</summary>
    public bool IsDismissed { get; private set; }

    /// <summary>Rises in an arc from behind the target to a point in its local space, and hovers there.</summary>
    public void RequestAppear(
        Transform target, Vector3 localOffset, float topHeight, float delayTime, float moveTime, float floatingHeight, Action? callback)
    {
        // The end of the old fade would stop the new motion.
        if (_isFadingOut) Hide(immediately: true);
        Request(MovePattern.Appear, CoAppear(target, localOffset, topHeight, delayTime, moveTime, floatingHeight, callback));
    }

    /// <summary>Flies to an offset from the target, whose z axis points at the boss. A negative aim time keeps the rotation.</summary>
    public void RequestEntrySurround(Transform boss, Transform target, Vector3 localOffset, float aimTime, float moveTime,
        bool isAttackable, Action<BossTigerSword>? callback) =>
        Request(MovePattern.EntrySurround, CoEntrySurround(boss, target, localOffset, aimTime, moveTime, isAttackable, callback));

    /// <summary>Circles the target, behind the previous sword if there is one. The callback comes at a positive finish angle.</summary>
    public void RequestSurrounding(Transform target, BossTigerSword? prevSword, float intervalAngle, bool aiming, float aimHeight,
        float timePerLap, float finishAngle, bool playSE, Action? callback)
    {
        _changedRadius = null;
        Request(MovePattern.Surrounding,
            CoSurrounding(target, prevSword, intervalAngle, aiming, aimHeight, timePerLap, finishAngle, playSE, callback));
    }

    /// <summary>Pulls back, thrusts along its own forward axis whatever the target, and fades out.</summary>
    public void RequestAttack(Transform? target, float preChargeTime, float chargeTime, float chargeAmount, float moveTime,
        Action? callback) =>
        Request(MovePattern.Attack, CoAttack(preChargeTime, chargeTime, chargeAmount, moveTime, callback));

    /// <summary>Travels to above the target and hovers tip down. It keeps its altitude whatever the height.</summary>
    public void RequestMoveOverTarget(Transform target, float height, float turnTime, float moveTime, float turnDownTime,
        Action? callback) =>
        Request(MovePattern.MoveOverTarget, CoMoveOverTarget(target, turnTime, moveTime, turnDownTime, callback));

    /// <summary>Drops into the target point and stays stuck there.</summary>
    public void RequestFall(Transform target, float moveTime, Action? callback) =>
        Request(MovePattern.Fall, CoFall(target, moveTime, callback));

    public void Show()
    {
        // Deactivating the model takes its animator out of the fade.
        if (_isFadingOut) _Model.SetActive(false);
        _isFadingOut = _isBeginHideInvoked = IsDismissed = false;
        _Model.SetActive(true);
        _ThreatObject.Enabled = true;
        RevertSpiritColor();
        SetEmissionMode(EmissionMode.Idle);
        PlaySE(_SummonSEID);
    }

    /// <param name="seid">Replaces <see cref="_HideSEID"/> for a fade.</param>
    public void Hide(bool immediately, string? seid = null)
    {
        const float SoundFadeSeconds = 0.666f;
        _motion?.Stop();
        _AttackTrigger.Enabled = false;
        IsDismissed = true;
        _isFadingOut = !immediately && IsShowing;
        if (_isFadingOut)
        {
            _Animator.SetTrigger("FadeOut");
            PlaySE(string.IsNullOrEmpty(seid) ? _HideSEID : seid);
        }
        else
        {
            _Model.SetActive(false);
            _ThreatObject.Enabled = false;
            _SoundAgent?.Stop(SoundFadeSeconds);
        }
        if (!immediately) _SpiritCollisionController.Object.SetActive(false);

        if (_isBeginHideInvoked) return;
        _isBeginHideInvoked = true;
        BeginHideListener?.Invoke(this);
    }

    public void PlaySE(string? seid)
    {
        if (_SoundAgent == null || string.IsNullOrEmpty(seid) || _SwordList?.DetermineShouldPlaySE(_SoundAgent, seid) == false) return;
        _SoundAgent.Object.SetActive(true);
        _SoundAgent.Play3D(seid);
    }

    public void SetDamage(int damage) => Damage = damage;
    public void SetEmissionMode(EmissionMode mode) => _Animator.SetInt("Mode", (int)mode);
    public void SetFinishMode() => _Animator.SetTrigger("CageFinish");
    public void RevertSpiritColor() => _Animator.SetTrigger("SpiritNone");

    public void SetSpiritColor(SpiritType type)
    {
        if ((uint)type < ElementTriggers.Length) _Animator.SetTrigger(ElementTriggers[(int)type]);
    }

    /// <summary>A sword in a fence glows and falls silent.</summary>
    public void OnActivateSwordFence()
    {
        SetEmissionMode(EmissionMode.Discharge);
        _SoundAgent?.Object.SetActive(false);
    }

    public void SetAttackTriggerEnabled(bool enabled)
    {
        if (IsShowing) _AttackTrigger.Enabled = enabled;
        else Log.Warning($"剣[{Name}]のモデルが非表示なので、当たり判定は有効にできません");
    }

    /// <summary>While enabled, any spirit of the weak element knocks the sword out.</summary>
    public void SetSpiritColliderEnabled(bool enabled, SpiritType weakSpiritType)
    {
        WeakSpiritType = weakSpiritType;
        _SpiritCollisionController.Object.SetActive(enabled);
    }

    public void ChangeSurroundRadius(float radius)
    {
        if (CurrentMovePattern == MovePattern.Surrounding) _changedRadius = radius;
        else Log.Warning("旋回中でないので適用できません");
    }

    /// <summary>Makes this and later surrounds circle a fixed point instead of their target, until it is set to null.</summary>
    public void FixSurroundCenterPosition(Vector3? centerPosition) => _surroundCenter = centerPosition;

    public Vector3 CalcRootPosByStingPos(Vector3 stingPos, Vector3 stingDir) => stingPos - stingDir.Normalized() * _lengthStingLimitToRoot;
    public Vector3 CalcRootPosByTipPos(Vector3 tipPos, Vector3 swordDir) => tipPos - swordDir.Normalized() * _lengthTipToRoot;

    protected override void Wake()
    {
        Hide(immediately: true);
        _SpiritCollisionController.OnInvokeSpirit += OnInvokeSpirit;
        _lengthStingLimitToRoot = Vector3.Distance(_StingLimit.Position, Transform.Position);
        _lengthTipToRoot = Vector3.Distance(_Tip.Position, Transform.Position);
    }

    protected override void Step()
    {
        if (!_isFadingOut) return;
        var state = _Animator.Current();
        if (state.IsNamed(FadeOutState) && state.NormalizedTime >= 1) Hide(immediately: true);
    }

    protected override void OnDisable() => _SoundAgent?.Stop(fadeTime: 0.5f);

    /// <summary>The blade hurts once each time its trigger is enabled.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (!_AttackTrigger.Enabled || !_IsEnableHitPartner && BossHit.VictimOf(other) == BossVictim.Partner) return;
        if (BossHit.Damage(other, Damage) != BossVictim.None) _AttackTrigger.Enabled = false;
    }

    void OnInvokeSpirit(SpiritReleaseController.SpiritEvent evt)
    {
        if (evt.SpiritType != WeakSpiritType) return;
        evt.IsSuppressPostInvoke = true;
        Hide(immediately: false);
    }

    void Request(MovePattern pattern, IEnumerator<Wait> steps)
    {
        CurrentMovePattern = pattern;
        IsDismissed = false;
        _motion?.Stop();
        var replaced = _motion;
        var started = Run(steps);
        // A callback in the motion's first step may already have made the next request.
        if (_motion == replaced) _motion = started;
        else started?.Stop();
    }

    IEnumerator<Wait> CoAppear(
        Transform target, Vector3 localOffset, float topHeight, float delayTime, float moveTime, float floatingHeight, Action? callback)
    {
        Transform.SetPose(target.PointToWorld(new Vector3(0, 5, -2)), target.Rotation * TipDown);
        if (delayTime > 0) yield return Wait.Seconds(delayTime);
        yield return Wait.Frame;

        Show();
        var start = Transform.Position;
        var arcHeight = topHeight - localOffset.Y;
        for (var elapsed = Clock.Delta; ; elapsed += Clock.Delta)
        {
            var eased = EaseQuint(elapsed, moveTime);
            var arc = Vector3.UnitY * (MathF.Sin(eased * MathF.PI) * arcHeight);
            Transform.Position = Maths.Lerp(start, target.PointToWorld(localOffset), eased) + arc;
            if (elapsed >= moveTime) break;
            yield return Wait.Frame;
        }
        callback?.Invoke();
        for (var time = 0f; ; time += Clock.Delta)
        {
            Transform.Position = target.PointToWorld(localOffset) + Bob(time, floatingHeight);
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> CoEntrySurround(Transform boss, Transform target, Vector3 localOffset, float aimTime, float moveTime,
        bool isAttackable, Action<BossTigerSword>? callback)
    {
        SetAttackTriggerEnabled(isAttackable);
        PlaySE(_EntrySurroundSEID);
        var start = Transform.Pose;
        var moveStart = MathF.Max(aimTime, 0);
        yield return Wait.Steps(Tween(moveStart + moveTime, elapsed =>
        {
            var goal = target.Position + Maths.LookRotation((boss.Position - target.Position).Flat()).Rotate(localOffset);
            if (aimTime >= 0)
                Transform.Rotation =
                    Maths.Slerp(start.Rotation, Maths.LookRotation(goal - Transform.Position), EaseQuint(elapsed, aimTime));
            if (elapsed >= moveStart) Transform.Position = Maths.Lerp(start.Position, goal, Progress(elapsed - moveStart, moveTime));
        }));
        CurrentMovePattern = MovePattern.None;
        callback?.Invoke(this);
    }

    IEnumerator<Wait> CoSurrounding(Transform target, BossTigerSword? prevSword, float intervalAngle, bool aiming, float aimHeight,
        float timePerLap, float finishAngle, bool playSE, Action? callback)
    {
        if (prevSword != null) Transform.Position = target.Position + Yawed(prevSword.Transform.Position - target.Position, -intervalAngle);
        var offset = Transform.Position - target.Position;
        if (prevSword != null) yield return Wait.Frame;

        var loopId = aiming ? _AimingSurroundSEID : _SurroundSEID;
        if (playSE && loopId != "") _SoundAgent?.Play3D(loopId, volume: aiming ? 1 : 0.5f, isLoop: true);
        var angle = 0f;
        var hasReported = finishAngle <= 0;
        while (true)
        {
            if (!IsSurroundPause) angle += 360 / timePerLap * Clock.Delta;
            var spoke = Yawed(offset, angle);
            if (_changedRadius is { } radius) spoke = spoke.Flat().Normalized() * radius + Vector3.UnitY * spoke.Y;
            var rotation = aiming ? Maths.LookRotation(Vector3.UnitY * aimHeight - spoke) : Maths.LookRotation(-spoke.Flat()) * TipDown;
            Transform.SetPose((_surroundCenter ?? target.Position) + spoke, rotation);
            if (!hasReported && angle >= finishAngle)
            {
                hasReported = true;
                callback?.Invoke();
            }
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> CoAttack(float preChargeTime, float chargeTime, float chargeAmount, float moveTime, Action? callback)
    {
        const float StuckSeconds = 0.5f;
        if (preChargeTime > 0) yield return Wait.Seconds(preChargeTime);
        yield return MovePosition(Transform.Position - Transform.Forward * chargeAmount, chargeTime, Easing.Type.EaseInOutCubic);

        PlaySE(_AttackSEID);
        SetAttackTriggerEnabled(true);
        yield return MovePosition(FindThrustEnd(), moveTime, Easing.Type.EaseInQuart);
        EndStrike(callback);
        yield return Wait.Seconds(StuckSeconds);
        Hide(immediately: false);
    }

    IEnumerator<Wait> CoMoveOverTarget(Transform target, float turnTime, float moveTime, float turnDownTime, Action? callback)
    {
        const float BobMetres = 0.5f;
        var end = target.Position with { Y = Transform.Position.Y };
        yield return MoveRotation(Transform.Rotation * TipUp, turnTime);

        PlaySE(_MoveOverTargetSEID);
        var start = Transform.Pose;
        var heading = Maths.LookRotation(end - start.Position);
        yield return Wait.Steps(Tween(moveTime, elapsed => Transform.SetPose(
            Maths.Lerp(start.Position, end, EaseQuint(elapsed, moveTime)),
            Maths.Slerp(start.Rotation, heading, EaseQuint(elapsed, moveTime / 2)))));
        yield return MoveRotation(Transform.Rotation * TipDown, turnDownTime);
        callback?.Invoke();
        for (var time = 0f; ; time += Clock.Delta)
        {
            Transform.Position = end + Bob(time, BobMetres);
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> CoFall(Transform target, float moveTime, Action? callback)
    {
        SetAttackTriggerEnabled(true);
        PlaySE(_FallSEID);
        yield return MovePosition(CalcRootPosByStingPos(target.Position, Transform.Forward), moveTime, Easing.Type.EaseInQuart);
        EndStrike(callback);
    }

    Vector3 FindThrustEnd()
    {
        const float MaxRayMetres = 1000, MissMetres = 10;
        if (PhysicsUtils.RaycastNonAlloc(Transform.Position, Transform.Forward, out var hit, MaxRayMetres, 1 << Const.LayerDefault))
            return CalcRootPosByStingPos(hit.Point, Transform.Forward);
        Log.Warning("刺さる場所がありません");
        return Transform.Position + Transform.Forward * MissMetres;
    }

    void EndStrike(Action? callback)
    {
        _AttackTrigger.Enabled = false;
        CurrentMovePattern = MovePattern.None;
        callback?.Invoke();
    }

    /// <summary>Like <see cref="MoveRotation"/>, a coroutine of its own, which runs to its end even if the motion is replaced.</summary>
    Wait MovePosition(Vector3 end, float time, Easing.Type easing)
    {
        var start = Transform.Position;
        return Wait.Done(Run(Tween(time, elapsed =>
            Transform.Position = Maths.Lerp(start, end, Easing.LerpByType(0, 1, Progress(elapsed, time), easing)))));
    }

    Wait MoveRotation(Quaternion end, float time)
    {
        var start = Transform.Rotation;
        return Wait.Done(Run(Tween(time, elapsed =>
            Transform.Rotation = Maths.Slerp(start, end, Easing.EaseInOutCubic(0, 1, Progress(elapsed, time))))));
    }

    /// <summary>Passes the elapsed time to <paramref name="apply"/> every frame. The first call already counts one frame.</summary>
    static IEnumerator<Wait> Tween(float duration, Action<float> apply)
    {
        for (var elapsed = Clock.Delta; ; elapsed += Clock.Delta)
        {
            apply(elapsed);
            if (elapsed >= duration) yield break;
            yield return Wait.Frame;
        }
    }

    static float Progress(float elapsed, float duration) => duration > 0 ? Maths.Clamp01(elapsed / duration) : 1;
    static float EaseQuint(float elapsed, float duration) => Easing.EaseInOutQuint(0, 1, Progress(elapsed, duration));
    static Vector3 Bob(float time, float amplitude) => Vector3.UnitY * (MathF.Sin(MathF.Tau * time) * amplitude);
    static Vector3 Yawed(Vector3 v, float degrees) => Maths.AngleAxis(degrees, Vector3.UnitY).Rotate(v);
}
