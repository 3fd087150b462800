using static Content.Growth;

namespace Content;

/// <summary>The one tree that roofs the root court, and what grows in its shade.</summary>
public static class GreatTreePieces
{
    const float TrunkRadius = 2.2f;

    /// <summary>A banyan whose boughs let roots down to the ground at a radius. It casts no shadow.</summary>
    public static void GreatTree(this Kit kit, Vector3 at, float radius)
    {
        const int Boughs = 8;
        kit.Put("Trunk", at, 0, o =>
        {
            o.Add(new CapsuleCollider { Radius = TrunkRadius + 0.6f, Height = 10, Center = Vector3.UnitY * 3 });
            // The roots flare out at the foot, and would hide fetters that lay against the trunk.
            o.Add(new CapsuleCollider { Radius = TrunkRadius + 1.3f, Height = 9, Center = -Vector3.UnitY });
        });
        kit.AddShell(at, 0, m =>
        {
            m.Paper(Bark * 0.6f).Prism(9, TrunkRadius * 0.7f, 14);
            for (var i = 0; i < Boughs; i++)
            {
                var yaw = (i + 0.5f) * 360 / Boughs;
                var fork = Maths.Polar(yaw, TrunkRadius * 0.7f, 10);
                var elbow = Maths.Polar(yaw, radius * 0.8f, m.RandomRange(13.5f, 16));
                m.Paper(Bark * m.RandomRange(0.85f, 1.1f), glow: 0.08f);
                AddRoot(m, Maths.Polar(yaw - 90, 3.4f, -0.7f), Maths.Polar(yaw - 80, 1.2f, 1), Maths.Polar(yaw - 20, 1.3f, 6),
                    fork, 0.8f, 0.9f);
                AddRoot(m, fork with { Y = 9 }, Maths.Polar(yaw, 3, 15), Maths.Polar(yaw, radius * 0.5f, 17), elbow, 0.95f, 0.7f);
                AddRoot(m, elbow, Maths.Polar(yaw, radius * 1.15f, 12), Maths.Polar(yaw + 8, radius * 0.9f, 4),
                    Maths.Polar(yaw, radius, -14), 0.7f, 1.3f);
                AddCrown(m, kit.Palette, elbow + Vector3.UnitY * 3, 9);
                AddCrown(m, kit.Palette, Maths.Polar(yaw + 22, radius * 1.3f, m.RandomRange(13, 17)), 8);
                AddCrown(m, kit.Palette, Maths.Polar(yaw + 22, radius * 0.45f, 23), 9);
                for (var k = 0; k < 7; k++)
                {
                    var length = m.RandomRange(6, 11);
                    var from = Maths.Polar(yaw + m.RandomRange(-20, 20), radius * m.RandomRange(0.4f, 1), 18);
                    m.Paper(kit.Palette.Leaf, glow: 0.2f).At(from.X, from.Y - length, from.Z).Prism(3, 0.05f, length + 4);
                    AddBud(m.Paper(Glowworm, glow: 0.6f).At(from.X, from.Y - length, from.Z, new Vector3(180, 0, 0)), 0.34f);
                }
            }
        });
    }

    /// <summary>A luminous mushroom, taller than the player, that lights the ground around it.</summary>
    public static void GreatMushroom(this Kit kit, Vector3 at, float height) => kit.Put("GreatMushroom", at, 0, o =>
    {
        o.Add(new CapsuleCollider { Radius = height * 0.1f, Height = height, Center = Vector3.UnitY * height * 0.4f });
        kit.AddLight(o, height * 0.6f, range: 9).Color = Glowworm;
        kit.AddStaticMesh(o, m =>
        {
            m.At(0, -0.2f, 0, new Vector3(m.RandomRange(4, 12), m.RandomRange(0, 360), 0), height)
                .Paper(kit.Palette.Accent * 0.8f, glow: 0.05f)
                .Lathe(8, new(0.13f, 0), new(0.08f, 0.2f), new(0.06f, 0.6f), new(0.11f, 0.62f), new(0.05f, 0.68f), new(0.06f, 0.85f));
            m.Paper(Glowworm, glow: 0.4f).Lathe(14, new(0.05f, 0.74f), new(0.5f, 0.8f));
            m.Paper(kit.Palette.Glaze, glow: 0.2f)
                .Lathe(14, new(0.48f, 0.8f), new(0.54f, 0.8f), new(0.44f, 0.94f), new(0.2f, 1.04f), new(0, 1.06f));
        });
    });

    /// <summary>A root that winds along level ground, sunk so far that nobody stumbles.</summary>
    public static void SurfaceRoot(this Kit kit, Vector3 from, Vector3 to) => kit.AddStaticMesh(kit.Put("SurfaceRoot", from), m =>
    {
        var run = to - from;
        var sway = Vector3.UnitX * m.RandomRange(2, 4);
        AddRoot(m.Paper(Bark * 0.85f), new(0, -0.2f, 0), run * 0.33f + sway, run * 0.67f - sway, run - Vector3.UnitY * 0.35f, 0.1f, 0.3f);
    });
}
