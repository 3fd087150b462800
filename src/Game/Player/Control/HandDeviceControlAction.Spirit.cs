namespace Game;

public sealed partial class HandDeviceControlAction
{
    /// <summary>Where a held spirit sits. It flies off along its forward axis.</summary>
    public Transform _ChargePoint = null!;
    public float _SpiritShootSpeed = 16;

    /// <summary>The element, and whether it made the held spirit stronger.</summary>
    public event Action<Spirit.SpiritType, bool>? OnSpiritAbsorbed;
    public event Action? OnHoldSpiritChanged;

    public Spirit? HoldSpirit { get; private set; }

    public void ForcedReleaseSpirit(bool resetPointer)
    {
        if (HoldSpirit == null) return;
        HoldSpirit = null;
        OnHoldSpiritChanged?.Invoke();
    }

    bool AbsorbSpirit(Charger charger)
    {
        OnSpiritAbsorbed?.Invoke(charger.SpiritType, false);
        return false;
    }

    bool UseSpirit() => false;
    void CarrySpirit() { }
}
