namespace Game;

/// <summary>Heals player and partner, fully or by some points.</summary>
public sealed class CureHealth : InstantAction
{
    public enum CureKind { Recover, Cure }

    public CureKind CurrentKind;
    public Var<int> CureValue;

    protected override void Run()
    {
        if (!GameManager.IsExists) return;
        var health = GameManager.Instance.GameHealth;
        if (CurrentKind == CureKind.Recover) health.Recover();
        else health.Cure(CureValue.Value);
    }
}

/// <summary>Whether player and partner are alive.</summary>
public sealed class IsAlive : FsmAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    public override void Enter() => Send(GameManager.IsExists && GameManager.Instance.GameHealth.IsAlive() ? YesEvent : NoEvent);
}

/// <summary>Lets player and partner heal by themselves, or not.</summary>
public sealed class SetRegenerationActive : InstantAction
{
    public bool IsActive = true;

    protected override void Run()
    {
        if (GameManager.IsExists) GameManager.Instance.GameHealth.SetRegenerationActive(IsActive);
    }
}
