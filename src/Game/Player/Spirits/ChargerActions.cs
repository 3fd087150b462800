namespace Game;

/// <summary>Ends a charger for good.</summary>
public sealed class DecomposeCharger : InstantAction
{
    public OwnerOr Charger;

    protected override void Run() => Charger.Of(this)?.Get<Charger>()?.Decompose();
}

/// <summary>Tells every spirit that a charger gives while its state lasts.</summary>
public sealed class SpiritCreatedEvent : FsmAction
{
    public OwnerOr TargetObject;
    [Names(Named.Event)] public string? SendEvent;
    public Var<bool> IsLevelUpStore;

    Charger? _charger;

    public override void Enter()
    {
        _charger = TargetObject.Of(this)?.Get<Charger>();
        if (_charger != null) _charger.OnSpiritCreated += Hear;
    }

    public override void Exit()
    {
        if (_charger != null) _charger.OnSpiritCreated -= Hear;
    }

    void Hear(Charger charger, bool isLevelUp)
    {
        IsLevelUpStore.Value = isLevelUp;
        Send(SendEvent);
    }
}
