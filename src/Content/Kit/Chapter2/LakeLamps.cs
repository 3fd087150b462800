using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class LakeLampsPiece
{
    /// <summary>Paper lamps that float in a ring around a position on the water. Unless they are lit, they wait to be activated.</summary>
    public static SceneObject LakeLamps(this Kit kit, Vector3 center, float inner, float outer, int count, bool isLit = false)
    {
        var random = new VisualRng(kit.Seed + (uint)count);
        Vector3[] spots = [.. Enumerable.Range(0, count).Select(i => Maths.Polar(i * 137.5f, random.Range(inner, outer)))];
        kit.AddShell(center, 0, m =>
        {
            foreach (var spot in spots)
                m.Paper(Palette.Wood).At(spot).Prism(4, 0.5f, 0.1f).Paper(kit.Palette.Stone).Prism(4, 0.3f, 0.6f, top: 1.2f);
        });
        return kit.Put("LakeLamps", center, 0, o => AddFlames(kit, o, isLit, m =>
        {
            foreach (var spot in spots)
            {
                m.Paper(kit.Palette.Light * m.RandomRange(0.8f, 1), glow: 0.9f).At(spot.X, 0.1f, spot.Z).Prism(4, 0.34f, 0.54f, top: 1.2f);
                m.Paper(kit.Palette.Light * 0.2f, glow: 0.6f).At(spot).Prism(10, 0.95f, 0.02f);
            }
        }));
    }

    /// <summary>An oil lamp as tall as a tower, standing in the water. Its two wicks burn once it is activated.</summary>
    public static SceneObject GreatLamp(this Kit kit, Vector3 at)
    {
        const float Rim = 13, WickX = 6.4f;
        kit.AddShell(at, 0, m =>
        {
            m.Paper(kit.Palette.Clay).Lathe(16, new(6, 0), new(4.6f, 1.6f), new(1.6f, 3.4f), new(1.2f, 6), new(2.2f, 7), new(1.3f, 8.4f));
            m.Lacquer(kit.Palette.Glaze, 0.15f).Lathe(16, new(1.3f, 8.4f), new(5.4f, 10), new(7.4f, Rim - 0.6f));
            m.Lacquer(Palette.Gold, 0.3f).Lathe(16, new(7.4f, Rim - 0.6f), new(7.7f, Rim));
            foreach (var side in Sides)
            {
                m.Lacquer(Palette.Gold, 0.3f).At(side * WickX, Rim - 1.6f, 0, new Vector3(0, 0, side * -14))
                    .Prism(8, 0.9f, 2.8f, top: 1.7f);
                m.Paper(Palette.Paper).Prism(6, 0.34f, 4.6f);
                m.Paper(Color.Hex("#FF8A4A"), glow: 1).At(side * (WickX + 1.1f), Rim + 3, 0).Sphere(0.45f, 6);
            }
        });
        return kit.Put("GreatLamp", at, 0, o => AddFlames(kit, o, isLit: false, m =>
        {
            foreach (var side in Sides)
                m.Paper(kit.Palette.Light, glow: 1).At(side * (WickX + 1.1f), Rim + 2.2f, 0)
                    .Lathe(7, new(0.4f, 0), new(1.7f, 1.6f), new(1.3f, 3.6f), new(0, 8));
        }).Child("Glow", g => g.Transform.LocalPosition = new Vector3(0, 6, -9))
            .Add(new PointLight { Color = kit.Palette.Light, Range = 34, Intensity = 0.8f }));
    }

    static SceneObject AddFlames(Kit kit, SceneObject o, bool isLit, Action<MeshBuilder> shape)
    {
        var flames = o.Child("Flames", f => kit.AddDynamicMesh(f, shape).CastsShadow = false);
        flames.SetActive(isLit);
        if (!isLit) AddOnOffStateMachine(o, [PlaySound(o, "SE_MAP_LAMP"), new ActivateObject { Object = flames }], []);
        return flames;
    }
}
