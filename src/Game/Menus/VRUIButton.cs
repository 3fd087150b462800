namespace Game;

/// <summary>A button in the world that a hand points at and clicks.</summary>
public sealed class VRUIButton : Component
{
    public Renderer _ButtonRenderer = null!;
    public Color _ButtonColor = Color.White, _HoverColor = Color.White, _SelectedColor = Color.White;
    public Action? _EventOnClick;

    bool _isSelected;

    public bool IsBeingPointed { get; private set; }

    public void OnPointerIn() => Show(isPointed: true);
    public void OnPointerOut() => Show(isPointed: false);
    public void OnButtonRelease() => _EventOnClick?.Invoke();

    /// <summary>Marks what is chosen already.</summary>
    public void SetButtonSelect(bool select)
    {
        _isSelected = select;
        Show(IsBeingPointed);
    }

    protected override void OnEnable() => Show(isPointed: false);

    void Show(bool isPointed)
    {
        IsBeingPointed = isPointed;
        _ButtonRenderer.Values.Set("_Color", isPointed ? _HoverColor : _isSelected ? _SelectedColor : _ButtonColor);
    }
}
