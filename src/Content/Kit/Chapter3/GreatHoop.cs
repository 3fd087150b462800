using static Content.Kit;

namespace Content;

public static class GreatHoopPiece
{
    /// <summary>An upright hoop of white stone with an inlaid band, as scenery. The position is its centre.</summary>
    public static void GreatHoop(this Kit kit, Vector3 at, float radius, float yaw = 0) =>
        kit.AddStaticMesh(kit.Put("GreatHoop", at, yaw), m => AddHoop(m.At(0, 0, 0, FaceFront), kit.Palette, radius));

    /// <summary>Three hoops within each other that turn slowly about a glowing ball.</summary>
    public static void Armillary(this Kit kit, Vector3 at, float radius)
    {
        kit.AddStaticMesh(kit.Put("Armillary", at), m => m.Lacquer(Palette.Gold, 0.4f).Sphere(radius * 0.16f, 10)
            .Lacquer(kit.Palette.Accent).At(0, -radius * 1.5f, 0).Prism(6, radius * 0.04f, radius * 2.9f, top: 0.2f));
        for (var i = 0; i < 3; i++)
        {
            var size = radius * (1 - 0.2f * i);
            var tilt = new Vector3(90 - 32 * i, i * 70, 0);
            var hoop = kit.Put("TurningHoop", at, 0,
                o => o.Add(new ConstantRotation { DegreesPerSecond = Vector3.UnitY * Sides[i % 2] * (6 + 4 * i) }));
            kit.AddDynamicMesh(hoop, m => AddHoop(m.At(0, 0, 0, tilt), kit.Palette, size));
        }
    }

    /// <summary>A hoop around the y axis.</summary>
    static void AddHoop(MeshBuilder m, Palette palette, float radius)
    {
        var band = 0.22f + radius * 0.045f;
        SpiritShapes.AddRing(m.Paper(palette.Stone, 0.1f), radius, band, band, 40);
        SpiritShapes.AddRing(m.Lacquer(palette.Accent), radius + band * 0.5f, band * 1.25f, band * 0.3f, 40);
        SpiritShapes.AddRing(m.Lacquer(Palette.Gold, 0.2f), radius - band * 0.5f, band * 1.15f, band * 0.2f, 40);
    }
}
