namespace Game.Effect;

/// <summary>One corner of a triangle within which gradings are blended. Only its horizontal position counts.</summary>
public sealed class ColorGradientAreaAnchor : Component
{
    public bool _UseGlobalSetting;
    public float _Weight = 1;
    public ColorGradientSetting _AnchorSetting = new();
}
