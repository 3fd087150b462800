namespace Game;

/// <summary>Uses a charger up.</summary>
public sealed class DecomposeCharger : InstantAction
{
    public OwnerOr Charger;

    protected override void Run() => Charger.Of(this)?.Get<Charger>()?.Decompose();
}

/// <summary>Sends an event whenever a charger gives a spirit.</summary>
public sealed class SpiritCreatedEvent : FsmAction
{
    public OwnerOr TargetObject;
    [Names(Named.Event)] public string? SendEvent;
    public Var<bool> IsLevelUpStore;

    Charger? _charger;

    public override bool NeverFinishes => true;

    public override void Enter()
    {
        _charger = TargetObject.Of(this)?.Get<Charger>();
        if (_charger != null) _charger.OnSpiritCreated += OnSpiritEvent;
    }

    public override void Exit()
    {
        if (_charger != null) _charger.OnSpiritCreated -= OnSpiritEvent;
    }

    void OnSpiritEvent(Charger charger, bool isLevelUp)
    {
        IsLevelUpStore.Value = isLevelUp;
        Send(SendEvent);
    }
}
