using static Content.Kit;

namespace Content;

public static class GreatBellPiece
{
    const float MouthHeight = 5, BeamHeight = 19, HalfSpan = 8.5f;

    /// <summary>A hollow bell 10 m tall, on a gantry that stands in the mist. Scenery only; the position is 5 m below its mouth.</summary>
    public static void GreatBell(this Kit kit, Vector3 at, float yaw) => kit.AddStaticMesh(kit.Put("GreatBell", at, yaw), m =>
    {
        var palette = kit.Palette;
        m.From(Vector3.UnitY * MouthHeight).Lacquer(Color.Hex("#C9953F"), 0.2f).Lathe(20,
            new(0, 8.6f), new(3.2f, 7.6f), new(3.7f, 2), new(4.5f, 0), new(5, 0), new(5, 0.7f), new(4.2f, 2.2f), new(3.8f, 7.4f),
            new(2.9f, 9.2f), new(0, 10));
        m.Lacquer(palette.Accent);
        foreach (var (y, radius) in (ReadOnlySpan<(float, float)>)[(2.3f, 4.25f), (5, 4), (7.3f, 3.85f)])
            SpiritShapes.AddRing(m.At(0, y, 0), radius, 0.4f, 0.2f);
        for (var boss = 0; boss < 360; boss += 18)
            m.From(Maths.Polar(boss, 3.9f, MouthHeight + 6.2f)).Lacquer(Palette.PaleGold, 0.4f).Sphere(0.26f, 5);
        foreach (var side in Sides) Emblem.AddEmblem(m.From(default), new Vector3(0, MouthHeight + 3.7f, side * 4.2f), size: 2.2f);

        m.Lacquer(Palette.Ink).At(0, MouthHeight + 9.8f, 0).Prism(6, 0.5f, BeamHeight - MouthHeight - 9.8f).At(0, 0, 0)
            .Lacquer(palette.Accent);
        m.Beam(new(-HalfSpan - 2, BeamHeight, 0), new(HalfSpan + 2, BeamHeight, 0), new(1, 1.1f), 0.8f, 1.3f, 0.1f);
        foreach (var x in Sides)
        {
            foreach (var z in Sides) m.Tube([new(x * (HalfSpan + 1), -22, z * 4.5f), new(x * (HalfSpan - 1), BeamHeight, 0)], 0.36f, 6);
            m.Tube([new(x * (HalfSpan - 0.7f), BeamHeight - 5, 0), new(x * 3.5f, BeamHeight, 0)], 0.2f, 5);
        }
        Roofing.AddRoof(m.From(Vector3.UnitY * (BeamHeight + 1.2f)), 2 * HalfSpan + 6, 9);
    });
}
