namespace Game;

/// <summary>A surface that is highlighted while pointed at.</summary>
public sealed class VRUIFocus : VRUIPointable
{
    static readonly int MainTexID = ShaderValue.Id("_MainTex");

    public Renderer _PointableRenderer = null!;

    /// <summary>Textures for the focused and the normal state. Without a normal texture the surface is hidden unless focused.</summary>
    public Texture _PointableFocus = Texture.White;
    public Texture? _PointableNormal;

    public override void OnPointerIn()
    {
        base.OnPointerIn();
        ApplyTextureType();
    }

    public override void OnPointerOut()
    {
        base.OnPointerOut();
        ApplyTextureType();
    }

    public void ApplyTextureType()
    {
        var texture = IsBeingPointed ? _PointableFocus : _PointableNormal;
        _PointableRenderer.Enabled = texture != null;
        if (texture != null) _PointableRenderer.SlotValues(0).Set(MainTexID, texture);
    }

    protected override void OnEnable() => ApplyTextureType();
}
