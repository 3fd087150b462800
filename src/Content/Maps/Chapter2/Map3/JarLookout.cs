/*
 * Builds the map's last area, where the gong wants a strong Earth spirit but only one of the two
 * Earth chargers stands in the open. Build lays the pier, then BuildLookout raises a stair to a
 * platform, and BuildJar puts the other charger in a jar with a Kit of its own, so its coordinates
 * count from the jar's base at y -2. Striking the gong lifts the isle that leads to the goal pier.
 */
using static Content.Chapter2Map3;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Twist: the last charger has no twin in sight. It stands inside a jar, and can be reached only from the top of a stair.
/// </summary>
static class JarLookout
{
    /// <summary>
    /// Steps gets the height but not StairLength, which places the ledge, the platform and the
    /// garland, so both must change together.
    /// </summary>
    const float StairYaw = 35, StairHeight = 6, StairLength = 10.8f;
    static readonly Vector3 StairFoot = new(4.5f, 0, 9);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.LilyPier(new(0, 0, 6), radius: 8);
        kit.Tree(new(-6.2f, 0, 4), height: 5);
        kit.Lantern(new(2, 0, 12.8f));
        kit.Lantern(new(6.6f, 0, 7.4f));
        kit.Charger(new(-5.2f, 0, 7.4f), SpiritType.Earth, "OpenCharger");
        kit.Boat(new(-12, Water - 0.2f, 27), yaw: -30);
        BuildLookout(area);
        BuildJar(kit.Within("HollowJar", new(6.2f, -2, 22.5f)));

        // Rises from y -5 to 0 and then spans z 16 to 21. The near and far points lie about half a
        // metre inside the piers, whose edges are at z 14 and 23.
        var isle = area.Ferry(from: new(0, -5, 18.5f), to: new(0, 0, 18.5f), width: 5.4f, depth: 5,
            near: new(0, 0.02f, 13.5f), far: new(0, 0.02f, 23.6f));
        var hint = kit.Hint(new(0, 1, 6), size: new(16, 4, 16), "VO_P0001_HintJarTwin", afterSeconds: 40,
            when: () => !HoldsStrongSpirit(), about: "HollowJar");
        area.GongPier(new(-6.4f, 0, 18), yaw: -55, SpiritType.Earth, isle, hint, kit.GreatLamp(new(0, Water, 56)),
            kit.LakeLamps(new(0, Water, 40), inner: 9, outer: 34, count: 60));

        kit.Pier(new(0, 0, 29), radius: 6, height: 2);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 3.2f, 0, 32.4f));
        area.Marker("SecretView", new(1, 0, 6));
        area.EndAtGoal(new(0, 0, 31));
    }

    static void BuildLookout(AreaBuilder area)
    {
        var kit = area.Kit;
        var along = Maths.Euler(0, StairYaw, 0).Forward();
        // The centre is 12.8 m from the foot, so a platform of radius 2.4 begins at 10.4 and
        // overlaps the end of the stair at 10.8.
        var top = StairFoot + along * (StairLength + 2) + Vector3.UnitY * StairHeight;
        kit.Ledge(StairFoot + along * (StairLength / 2 + 1) - Vector3.UnitY * 1.2f, width: 2.4f, StairLength - 2, height: 1.15f, StairYaw);
        kit.Steps(StairFoot, width: 2.4f, StairHeight, StairYaw);
        kit.Pier(top, radius: 2.4f, height: StairHeight + 1);
        kit.Lantern(top + new Vector3(1.5f, 0, 1));
        kit.Within("Stair", StairFoot, StairYaw).GarlandOnPoles(new(3, 4.4f, -1), new(1.8f, StairHeight + 3.6f, StairLength - 0.6f));
        area.Marker("Lookout", top + new Vector3(-1.2f, 0, 0.6f));

        // On the stair's left rail.
        kit.SecretTarget(StairFoot + along * 2.8f + Maths.Polar(StairYaw - 90, 1.15f, 2.2f), id: 2, StairYaw);
    }

    /// <summary>An open jar with the charger on its floor. Sparks of its element rise from the mouth.</summary>
    static void BuildJar(Kit kit)
    {
        const float Height = 6.4f, Radius = 2.1f;
        const int Staves = 10;
        kit.AddStaticMesh(kit.Root, m => JarPiece.AddJar(m, kit.Palette, Height, mouth: 0.29f, glaze: kit.Palette.Glaze));
        // Ten boxes, 36 degrees apart, form a solid wall that is open at the top. At radius 2.1 a
        // closed ring needs sides of about 1.37 m, so the width of 1.5 leaves no gaps.
        for (var i = 0; i < Staves; i++)
            kit.Put("Stave", default, i * 360f / Staves, o =>
            {
                o.Add<NavArea>();
                Kit.AddSolidBox(o, new Vector3(0, Height / 2, Radius), new Vector3(1.5f, Height, 0.2f));
            });
        // This is y 1.58 in the area, below the rim at 4.4 and the platform at 6.
        kit.Charger(Vector3.UnitY * Height * 0.56f, SpiritType.Earth, "JarCharger");
        kit.Put("Sparks", Vector3.UnitY * (Height - 0.6f), 0, o => o.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            Shape = EmitterShape.Box,
            Extent = new Vector3(0.9f, 0.1f, 0.9f),
            Rate = 5,
            Life = new(2, 3.2f),
            Speed = default,
            Size = new(0.18f, 0.34f),
            Force = Vector3.UnitY * 0.7f,
            Color = SpiritElement.Of(SpiritType.Earth).Color,
        }));
    }
}
