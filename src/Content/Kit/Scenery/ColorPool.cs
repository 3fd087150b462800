using Game.Effect;

namespace Content;

public static class ColorPoolPiece
{
    const int Corners = 6;

    public static readonly ColorGradientSetting Cold = new() { _Saturation = 0.45f, _Tint = Color.Hex("#C4DCFF") };
    public static readonly ColorGradientSetting Warm = new() { _Saturation = 1.15f, _Tint = Color.Hex("#FFE6C4") };

    /// <summary>The colours of the whole view change towards the centre of this place. At its rim they are the map's own.</summary>
    public static void ColorPool(this Kit kit, Vector3 centre, float radius, ColorGradientSetting colors)
    {
        var middle = kit.Put("ColorPool", centre).Add(new ColorGradientAreaAnchor { _AnchorSetting = colors, _Weight = 2 });
        var rim = Enumerable.Range(0, Corners).Select(i => kit.Put("ColorRim", centre + Maths.Polar(i * 360f / Corners, radius))
            .Add(new ColorGradientAreaAnchor { _UseGlobalSetting = true })).ToArray();
        var areas = kit.Root.Scene.GetAll<Surroundings>()[0].PostEffect._ColorGradientAreas;
        for (var i = 0; i < Corners; i++) areas.Add(new(middle, rim[i], rim[(i + 1) % Corners]));
    }
}
