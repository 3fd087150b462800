namespace Game;

/// <summary>An object that a hand activates by pointing at it and pulling the trigger.</summary>
public class Triggerable : Pointable
{
    public Action? _OnActivate;

    public HandDeviceControlAction.PointerEffectType PointerEffectType { get; set; }

    public virtual void Activate() => _OnActivate?.Invoke();
}
