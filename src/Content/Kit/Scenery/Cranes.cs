using static Content.Kit;

namespace Content;

public static class CranesPiece
{
    /// <summary>A flock of paper cranes that circles around the position.</summary>
    public static SceneObject Cranes(this Kit kit, Vector3 center, float radius = 26, int count = 7) => kit.Put("Cranes", center, 0, o =>
    {
        o.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 5, 0) });
        var flock = new Kit(o, kit.Palette, kit.Seed);
        for (var i = 0; i < count; i++)
        {
            // A V formation, led by the first crane.
            var rank = (i + 1) / 2;
            var side = i % 2 * 2 - 1;
            var yaw = 90 - rank * 160 / radius;
            var position = Maths.Polar(yaw - 90, radius + side * rank * 2.2f);
            flock.AddStaticMesh(flock.Put("Crane", position + new Vector3(0, rank * 0.7f, 0), yaw), AddCrane);
        }
    });

    static void AddCrane(MeshBuilder m)
    {
        var white = Color.Hex("#FFFAF0");
        foreach (var side in Sides) m.At(0, 0.05f, 0, new Vector3(-16, side * 90, 0)).Cloth(white, 1.5f, 0.75f, 0.03f, 3);
        m.Paper(white * 0.94f).At(0, 0, 0, new Vector3(90, 0, 0)).Lathe(4, new(0, -0.5f), new(0.15f, 0), new(0, 0.5f));
        m.At(0, 0, 0).Beam(new(0, 0.02f, 0.3f), new(0, 0.36f, 0.85f), new(0.05f, 0.07f))
            .Beam(new(0, 0.36f, 0.82f), new(0, 0.26f, 1.08f), new(0.03f, 0.05f));
        m.Beam(new(0, 0.02f, -0.3f), new(0, 0.3f, -0.95f), new(0.04f, 0.08f));
    }
}
