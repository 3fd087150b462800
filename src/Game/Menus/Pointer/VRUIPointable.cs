namespace Game;

/// <summary>A target for the menu pointers. Its collider must be on the same object.</summary>
public abstract class VRUIPointable : Component
{
    public bool _IsEnabled = true;
    public Action? _PointerEnterEvent, _PointerExitEvent;

    public bool IsBeingPointed { get; private set; }

    public bool IsEnabled
    {
        get => _IsEnabled;
        set
        {
            if (value == _IsEnabled) return;
            _IsEnabled = value;
            if (!IsBeingPointed) return;
            if (value) OnPointerIn();
            else OnPointerOut();
        }
    }

    public virtual void OnPointerIn()
    {
        IsBeingPointed = true;
        _PointerEnterEvent?.Invoke();
    }

    public virtual void OnPointerOut()
    {
        IsBeingPointed = false;
        _PointerExitEvent?.Invoke();
    }
}
