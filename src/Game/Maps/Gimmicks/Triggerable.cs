namespace Game;

/// <summary>Something that a hand sets off from afar.</summary>
public class Triggerable : Pointable
{
    public Action? _OnActivate;

    public HandDeviceControlAction.PointerEffectType PointerEffectType { get; set; }

    public virtual void Activate() => _OnActivate?.Invoke();
}
