namespace Game;

/// <summary>Tells each hit of one kind on the partner or the player.</summary>
public sealed class OnDamage : FsmAction
{
    public bool CheckPartner = true, CheckPlayer = true;
    public HealthSystem.DamageSource DamageSource;
    [Names(Named.Event)] public string? OnPartnerDamaged, OnPlayerDamaged;
    public Var<int> Damage;
    public Var<float> RemainHP;

    GameHealth? _health;

    public override void Enter()
    {
        FsmActionUtils.Assert(CheckPartner || CheckPlayer, this, "チェック対象が設定されていない");
        _health = GameManager.IsExists ? GameManager.Instance.GameHealth.Alive() : null;
        FsmActionUtils.Assert(_health != null, this, "GameHealthを取得できない");
        if (_health == null || !CheckPartner && !CheckPlayer)
        {
            Finish();
            return;
        }
        if (CheckPartner) _health.OnHitPartner += HearPartner;
        if (CheckPlayer) _health.OnHitPlayer += HearPlayer;
    }

    public override void Exit()
    {
        if (_health == null) return;
        _health.OnHitPartner -= HearPartner;
        _health.OnHitPlayer -= HearPlayer;
        _health = null;
    }

    void HearPartner(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => Hear(damage, hit, OnPartnerDamaged);
    void HearPlayer(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => Hear(damage, hit, OnPlayerDamaged);

    void Hear(int damage, in HealthSystem.HitInfo hit, string? name)
    {
        if (hit.Source != DamageSource) return;
        Damage.Value = damage;
        RemainHP.Value = _health!.CurrentHitPoint;
        Send(name);
    }
}

/// <summary>Compares how far two objects or points lie apart with a distance.</summary>
public sealed class CheckDistance : FsmAction
{
    public Var<SceneObject?> Target1, Target2;

    /// <summary>Each counts while there is no such object.</summary>
    public Var<Vector3> Vector1, Vector2;
    public Var<float> Distance;
    [Names(Named.Event)] public string? GreaterThanEvent, EqualsEvent, LessThanEvent;
    public Var<float> SqrMagnitude, Magnitude;
    public bool CheckOnce, EveryFrame;
    public Var<float> CheckInterval = 1;

    float _sqrDistance, _elapsed;

    public override void Enter()
    {
        _sqrDistance = Distance.Value * Distance.Value;
        _elapsed = 0;
        Check();
        if (CheckOnce) Finish();
    }

    public override void Step()
    {
        _elapsed += Clock.Delta;
        if (!EveryFrame && _elapsed < CheckInterval.Value) return;
        _elapsed = 0;
        Check();
    }

    void Check()
    {
        var way = (Target1.Value.Alive()?.Transform.Position ?? Vector1.Value) - (Target2.Value.Alive()?.Transform.Position ?? Vector2.Value);
        var square = way.LengthSquared();
        (SqrMagnitude.Value, Magnitude.Value) = (square, MathF.Sqrt(square));
        // Two that are the same thing, or not there yet, have no distance to tell.
        if (way != Vector3.Zero) Send(square > _sqrDistance ? GreaterThanEvent : square < _sqrDistance ? LessThanEvent : EqualsEvent);
    }
}

/// <summary>Waits until something that a spirit of one element has struck is destroyed, anywhere or inside an area.</summary>
public sealed class OnSpiritInvokeObjectDestroyed : FsmAction
{
    public Spirit.SpiritType SpiritType = Spirit.SpiritType.Earth;
    public bool Lv1 = true, Lv2;

    /// <summary>Its collider bounds the area.</summary>
    public Var<SceneObject?> DestroyedArea;
    [Names(Named.Event)] public string? OnDestroyed;

    SpiritPool? _pool;

    public override void Enter() => Step();

    /// <summary>The first machines of a map begin before it is the current one and its pools are full.</summary>
    public override void Step()
    {
        if (_pool != null || Map.Current is not { } map || map.SpiritPoolManager?.IsPreloaded() == false) return;
        _pool = map.SpiritPoolManager?.GetSpiritPool(SpiritType);
        _pool?.AddInvokeObjectDestroyedListener(Hear);
        if (_pool != null) return;
        FsmActionUtils.LogWarning(this, $"{SpiritType} のSpiritPoolが存在しない");
        Finish();
    }

    public override void Exit()
    {
        _pool?.RemoveInvokeObjectDestroyedListener(Hear);
        _pool = null;
    }

    void Hear(Spirit spirit)
    {
        if (IsFinished || !(spirit.IsLevelUp ? Lv2 : Lv1)) return;
        var place = (spirit.InvokedObject.Alive()?.Transform ?? spirit.Transform).Position;
        if (DestroyedArea.Value.Alive()?.Get<Collider>() is { } area && Vector3.DistanceSquared(area.ClosestPoint(place), place) > 0.0001f) return;
        Finish(OnDestroyed);
    }
}
