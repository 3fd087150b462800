namespace Game;

/// <summary>Tests whether a hand holds a spirit, optionally of a given element and level.</summary>
public sealed class IsHoldingSpirit : HandPollAction
{
    public bool IsSpecificSpirit;
    public Spirit.SpiritType SpiritType;
    public bool Lv1 = true, Lv2 = true;

    public override void Enter()
    {
        FsmActionUtils.Assert(Lv1 || Lv2, this, "Lv1、Lv2、もしくは両方を ON にする必要です");
        base.Enter();
    }

    protected override bool Test(HandDevice hand) =>
        hand.HoldSpirit is { } spirit && (!IsSpecificSpirit || spirit.Type == SpiritType) && (spirit.IsLevelUp ? Lv2 : Lv1);
}

public sealed class DestroySpirit : InstantAction
{
    public OwnerOr TargetSpirit;

    protected override void Run() => TargetSpirit.Of(this)?.Get<Spirit>()?.Disperse();
}

/// <summary>Releases the spirits of both hands.</summary>
public sealed class ForcedReleaseSpirit : PlayerAction
{
    protected override void Run(Player player) => player.ForcedReleaseSpirit();
}

/// <summary>Triggers a spirit's impact with the state machine's last collision.</summary>
public sealed class InvokeSpirit : InstantAction
{
    public OwnerOr TargetSpirit;

    /// <summary>Sent when the target suppresses the effects that follow the impact.</summary>
    [Names(Named.Event)] public string? PostInvokeSuppressedEvent;

    protected override void Run()
    {
        if (TargetSpirit.Of(this)?.Get<Spirit>() is not { } spirit || Machine.LastCollision is not { } collision) return;
        spirit.Invoke(collision);
        if (spirit.IsSuppressPostInvoke) Send(PostInvokeSuppressedEvent);
    }
}

/// <summary>Sends an event, chosen by element and level, whenever a spirit hits the target.</summary>
public sealed class TriggerSpiritEvent : FsmAction
{
    public OwnerOr Target;
    [Names(Named.Event)] public string? FireEvent, WindEvent, EarthEvent, Lv2FireEvent, Lv2WindEvent, Lv2EarthEvent;

    SpiritCollisionController? _controller;

    public override bool NeverFinishes => true;

    public override void Enter()
    {
        _controller = Target.Of(this)?.Get<SpiritCollisionController>();
        FsmActionUtils.Assert(_controller != null, this, "SpiritCollisionControllerが見つからなかった");
        if (_controller != null) _controller.OnInvokeSpirit += OnSpiritEvent;
    }

    public override void Exit()
    {
        if (_controller != null) _controller.OnInvokeSpirit -= OnSpiritEvent;
    }

    void OnSpiritEvent(SpiritReleaseController.SpiritEvent hit) => Send((hit.SpiritType, hit.IsLevelUp) switch
    {
        (Spirit.SpiritType.Fire, false) => FireEvent,
        (Spirit.SpiritType.Earth, false) => EarthEvent,
        (Spirit.SpiritType.Wind, false) => WindEvent,
        (Spirit.SpiritType.Fire, true) => Lv2FireEvent,
        (Spirit.SpiritType.Earth, true) => Lv2EarthEvent,
        (Spirit.SpiritType.Wind, true) => Lv2WindEvent,
        _ => null,
    });
}

/// <summary>Converts a spirit that enters the owner's trigger from one element to another.</summary>
public sealed class SpiritMetamorphor : FsmAction
{
    public Var<Spirit.SpiritType> SourceType = Spirit.SpiritType.Fire, TargetType = Spirit.SpiritType.Fire;
    [Names(Named.Event)] public string? FinishEvent = StateMachine.Finished;

    public override void Enter()
    {
        if (SourceType.Value == TargetType.Value) FsmActionUtils.LogWarning(this, $"元と対象の気の種類が同じです ({SourceType.Value})");
    }

    public override void OnTrigger(ContactKind kind, Collider other)
    {
        if (kind != ContactKind.Enter || other.Object.Get<Spirit>() is not { } spirit || spirit.Type != SourceType.Value) return;
        if (spirit.Type != TargetType.Value) Change(spirit);
        Finish(FinishEvent);
    }

    void Change(Spirit spirit)
    {
        if (Map.Current?.SpiritPoolManager?.GetSpiritPool(TargetType.Value) is not { } pool)
        {
            FsmActionUtils.LogError(this, $"{TargetType.Value}が所属するプールがマップに存在しません");
            return;
        }
        pool.Rent().CopyState(spirit);
        spirit.Disperse();
    }
}

/// <summary>Waits until the object spawned by a spirit's impact is destroyed, optionally within an area.</summary>
public sealed class OnSpiritInvokeObjectDestroyed : FsmAction
{
    public Spirit.SpiritType SpiritType = Spirit.SpiritType.Earth;
    public bool Lv1 = true, Lv2;

    /// <summary>The object whose collider bounds the area.</summary>
    public Var<SceneObject?> DestroyedArea;
    [Names(Named.Event)] public string? OnDestroyed;

    SpiritPool? _pool;

    public override void Enter() => Step();

    /// <summary>Retries every frame: a map's state machines start before the map is current and its pools are preloaded.</summary>
    public override void Step()
    {
        if (_pool != null || Map.Current is not { } map || map.SpiritPoolManager?.IsPreloaded() == false) return;
        _pool = map.SpiritPoolManager?.GetSpiritPool(SpiritType);
        _pool?.AddInvokeObjectDestroyedListener(OnSpiritEvent);
        if (_pool != null) return;
        FsmActionUtils.LogWarning(this, $"{SpiritType} のSpiritPoolが存在しない");
        Finish();
    }

    public override void Exit()
    {
        _pool?.RemoveInvokeObjectDestroyedListener(OnSpiritEvent);
        _pool = null;
    }

    void OnSpiritEvent(Spirit spirit)
    {
        if (IsFinished || !(spirit.IsLevelUp ? Lv2 : Lv1)) return;
        var position = (spirit.InvokedObject.Alive()?.Transform ?? spirit.Transform).Position;
        if (DestroyedArea.Value.Alive()?.Get<Collider>() is { } area
            && Vector3.DistanceSquared(area.ClosestPoint(position), position) > 0.0001f) return;
        Finish(OnDestroyed);
    }
}
