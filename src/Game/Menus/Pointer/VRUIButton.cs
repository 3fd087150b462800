namespace Game;

/// <summary>A menu button. It clicks on release; holding it repeats the long-press event, and the release still clicks.</summary>
public sealed class VRUIButton : VRUIPointable
{
    public enum ButtonType { Normal, Hover, Pressed, NonInteractable, Selected }

    const float LongPressDelayInterval = 0.6f;
    const float LongPressInterval = 0.3f;

    static readonly int ColorID = ShaderValue.Id("_Color"), MainTexID = ShaderValue.Id("_MainTex");

    /// <summary>The tint of a button without textures.</summary>
    public Color _ButtonColor = Color.White;
    public Renderer _ButtonRenderer = null!;

    /// <summary>Indexed by <see cref="ButtonType"/>.</summary>
    public List<Texture> _ButtonTextures = [];
    public TextMesh? _Caption;
    public Color _CaptionColorEnabled = Color.White, _CaptionColorDisabled = Color.White;
    public Color _TextureColorEnabled = Color.White, _TextureColorDisabled = Color.White;
    public bool _IsInteractable = true;

    /// <summary>If set, a selected button keeps its selected look while it is not interactable.</summary>
    public bool _IsSelectedOverNonInteractable;
    public Action? _EventOnClick, _EventOnLongPress;

    bool _isPressed, _isSelected, _isLongPressing, _isPointerChecked;
    float _longPressTime;

    public override void OnPointerIn()
    {
        if (_isSelected) return;
        base.OnPointerIn();
        ApplyButtonType();
    }

    public override void OnPointerOut()
    {
        _isPressed = _isLongPressing = false;
        base.OnPointerOut();
        ApplyButtonType();
    }

    public void OnButtonPress()
    {
        _isPressed = true;
        _longPressTime = 0;
        ApplyButtonType();
    }

    public void OnButtonRelease()
    {
        if (!_IsInteractable) return;
        _isPressed = _isLongPressing = false;
        ApplyButtonType();
        _EventOnClick?.Invoke();
    }

    public void SetInteractable(bool isInteractable)
    {
        _IsInteractable = isInteractable;
        if (_Caption != null) _Caption.Color = isInteractable || LooksSelected ? _CaptionColorEnabled : _CaptionColorDisabled;
        IsEnabled = isInteractable;
        ApplyButtonType();
    }

    public void SetButtonSelect(bool select)
    {
        _isSelected = select;
        ApplyButtonType();
    }

    public void SetButtonColor(Color color)
    {
        _ButtonColor = color;
        ApplyButtonType();
    }

    public void SetButtonTexture(Texture texture, int textureNo) => _ButtonTextures[textureNo] = texture;

    public void SetCaption(string caption)
    {
        if (_Caption != null) _Caption.Text = caption;
    }

    public void ApplyButtonType()
    {
        if (_ButtonTextures.Count == 0)
        {
            _ButtonRenderer.Values.Set(ColorID, _IsInteractable ? _ButtonColor : Greyed(_ButtonColor));
            return;
        }
        var isBright = _IsInteractable || LooksSelected;
        var values = _ButtonRenderer.SlotValues(0);
        values.Set(MainTexID, _ButtonTextures[(int)Type]);
        values.Set(ColorID, isBright ? _TextureColorEnabled : _TextureColorDisabled);
    }

    protected override void OnEnable()
    {
        ApplyButtonType();
        _isPointerChecked = false;
    }

    protected override void Step()
    {
        if (_isPressed && _IsInteractable) HoldDown();
        if (IsBeingPointed || _isPointerChecked) return;
        _isPointerChecked = true;
        OnPointerOut();
    }

    bool LooksSelected => _IsSelectedOverNonInteractable && _isSelected;

    ButtonType Type
    {
        get
        {
            if (!_IsInteractable) return LooksSelected ? ButtonType.Selected : ButtonType.NonInteractable;
            if (_isPressed) return ButtonType.Pressed;
            if (_isSelected) return ButtonType.Selected;
            return IsBeingPointed ? ButtonType.Hover : ButtonType.Normal;
        }
    }

    void HoldDown()
    {
        if (_longPressTime >= (_isLongPressing ? LongPressInterval : LongPressDelayInterval))
        {
            _isLongPressing = true;
            _longPressTime = 0;
            _EventOnLongPress?.Invoke();
        }
        _longPressTime += Clock.RealDelta;
    }

    static Color Greyed(Color color)
    {
        var grey = MathF.Max(0, (0.299f * color.R + 0.587f * color.G + 0.114f * color.B) * 0.4f);
        return new Color(grey, grey, grey);
    }
}
