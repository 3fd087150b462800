namespace Game;

/// <summary>An object that a hand activates by pointing at it and pulling the trigger.</summary>
public class Triggerable : Pointable
{
    public Action? _OnActivate;

    /// <summary>Whether activating it would do anything now. Unset, it always does.</summary>
    public Func<bool>? _CanActivate;

    /// <summary>What a player is told who tries it in vain.</summary>
    public Func<ClickRefusal>? _Refusal;

    public HandDeviceControlAction.PointerEffectType PointerEffectType { get; set; }

    public virtual bool CanActivate => _CanActivate?.Invoke() != false;
    public override ClickRefusal Refusal => CanActivate ? ClickRefusal.None : _Refusal?.Invoke() ?? ClickRefusal.None;

    public virtual void Activate() => _OnActivate?.Invoke();
}
