using Game.Effect;

namespace Game;

/// <summary>
/// A lightning rod. When its object is activated it gathers the lightning within reach, charges, fires it back at the Tiger, and
/// deactivates itself. A rod for dischargers alone needs no Tiger, and only drains them.
/// </summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class LightningReflector : Component
{
    [Flags]
    public enum CollectTargets { BossSwordFence = 1, BossSwordCage = 2, BossThunder = 4, ElectricDischarger = 8 }
    public enum State { Check, Collect, Charge, Shoot }

    const float CollectTime = 2, ChargeTime = 1;
    const CollectTargets BossSources = CollectTargets.BossSwordFence | CollectTargets.BossSwordCage | CollectTargets.BossThunder;

    public CollectTargets _CollectTarget = (CollectTargets)~0;

    /// <summary>Seconds that it waits for lightning. It waits on while a thunder strike is announced within its reach.</summary>
    public float _ActiveTime = 3;

    /// <summary>Its reach for fence lightning and thunder strikes, in metres.</summary>
    public float _CollectRange = 20;
    public BossTiger? _Tiger;
    public ElectricDischarger[] _CollectableDischargers = [];

    /// <summary>If false, it only draws the lightning off.</summary>
    public bool _CanCharge = true;
    public LightningEffectAnchor _ChargeAnchor = null!;
    public ThunderController _ThunderController = null!;

    /// <summary>The hit effect must deactivate itself: the rod waits for that.</summary>
    public SceneObject _CastEffect = null!, _HitEffect = null!, _ChargeEffect = null!;

    readonly List<LightningEffectAnchor> _lightnings = [];
    readonly LightningLines _lines = new();
    Action<State, float>? _step;
    CollectTargets _collected;
    Transform? _reflectTarget;
    bool _isStunned;

    public SimpleStateMachine<State> StateMachine { get; } = new();

    public bool CanCollectPoint(Vector3 point) => Vector3.DistanceSquared(Transform.Position, point) <= _CollectRange * _CollectRange;

    protected override void Wake()
    {
        if (Collects(BossSources)) _reflectTarget = _Tiger?.BodyCenterLocator;
        HideEffects();
    }

    protected override void OnEnable()
    {
        if (Collects(CollectTargets.BossThunder)) _Tiger?.ActiveLightningRodForThunder = this;
        _lightnings.Clear();
        StateMachine.ChangeState(State.Check);
    }

    protected override void OnDisable()
    {
        _lines.DisconnectAll();
        _ThunderController.AbortEffect();
        HideEffects();
        // Another rod may have been raised since.
        if (_Tiger?.ActiveLightningRodForThunder == this) _Tiger.ActiveLightningRodForThunder = null;
    }

    protected override void Step() => StateMachine.Update(_step ??= StepState);

    protected override void LateStep()
    {
        if (_reflectTarget != null) _HitEffect.Transform.Position = _reflectTarget.Position;
    }

    void StepState(State state, float time)
    {
        switch (state)
        {
            case State.Check: StepCheck(time); break;
            case State.Collect: StepCollect(time); break;
            case State.Charge when time >= ChargeTime:
                _ChargeEffect.SetActive(false);
                ContinueIf(_reflectTarget != null, State.Shoot);
                break;
            case State.Shoot: StepShoot(time); break;
        }
    }

    void StepCheck(float time)
    {
        if (time <= 0) GatherStandingLightning();
        // A live fence counts even if none of it is within reach.
        if (GatherFence() || GatherCage() || _lightnings.Count > 0) StateMachine.ChangeState(State.Collect);
        else if (Collects(CollectTargets.BossThunder) && _Tiger?.ThunderManager.TryGetCollectableLightnings(out var strikes) == true)
        {
            Add(CollectTargets.BossThunder, strikes);
            _ChargeEffect.SetActive(_CanCharge);
            StateMachine.ChangeState(State.Charge);
        }
        else if (time >= _ActiveTime && !IsStrikeComing())
        {
            _Tiger?.OnReflectionFailed();
            Object.SetActive(false);
        }
    }

    bool IsStrikeComing() => _Tiger?.ActiveLightningRodForThunder == this && _Tiger.ThunderManager.IsStrikeComing(this);

    void GatherStandingLightning()
    {
        _collected = 0;
        GatherFence();
        if (!Collects(CollectTargets.ElectricDischarger)) return;
        foreach (var discharger in _CollectableDischargers)
        {
            if (!discharger.TryGetCollectableLightnings(out var anchors)) continue;
            discharger.Deactivate();
            Add(CollectTargets.ElectricDischarger, anchors);
        }
    }

    bool GatherFence()
    {
        if (!Collects(CollectTargets.BossSwordFence) || _Tiger == null) return false;
        if (!_Tiger.SwordFence.TryGetCollectableLightnings(Transform.Position, _CollectRange, out var anchors)) return false;
        Add(CollectTargets.BossSwordFence, anchors);
        return true;
    }

    bool GatherCage()
    {
        if (!Collects(CollectTargets.BossSwordCage) || _Tiger == null) return false;
        if (!_Tiger.SwordCage.TryGetCollectableLightnings(out var bars)) return false;
        Add(CollectTargets.BossSwordCage, bars);
        _Tiger.SwordCage.CancelFinishHit();
        return true;
    }

    void StepCollect(float time)
    {
        if (time <= 0)
        {
            foreach (var anchor in _lightnings) _lines.Connect(anchor, _ChargeAnchor, move: true, alertMode: false);
            _ChargeEffect.SetActive(_CanCharge);
        }
        if (time < CollectTime) return;

        _lines.DisconnectAll();
        if ((_collected & CollectTargets.BossSwordFence) != 0) _Tiger!.SwordFence.Deactivate();
        if ((_collected & CollectTargets.BossSwordCage) != 0) _Tiger!.SwordCage.Deactivate();
        ContinueIf(_CanCharge, State.Charge);
    }

    void StepShoot(float time)
    {
        if (time <= 0)
        {
            _isStunned = false;
            _ThunderController.StartEffect(_ChargeAnchor.Transform.Position, _reflectTarget!.Position, ShowHit);
            _Tiger?.OnReflectionSucceeded();
            _CastEffect.SetActive(true);
        }
        if (!_isStunned && _HitEffect.ActiveSelf)
        {
            _isStunned = true;
            _Tiger?.SendStunEvent();
        }
        else if (_isStunned && !_HitEffect.ActiveSelf) Object.SetActive(false);
    }

    void ShowHit(Vector3 point)
    {
        _HitEffect.Transform.Position = point;
        _HitEffect.SetActive(true);
    }

    void ContinueIf(bool condition, State next)
    {
        if (condition) StateMachine.ChangeState(next);
        else Object.SetActive(false);
    }

    void Add(CollectTargets source, LightningEffectAnchor[] anchors)
    {
        _collected |= source;
        _lightnings.AddRange(anchors);
    }

    void HideEffects()
    {
        _CastEffect.SetActive(false);
        _HitEffect.SetActive(false);
        _ChargeEffect.SetActive(false);
    }

    bool Collects(CollectTargets sources) => (_CollectTarget & sources) != 0;
}
