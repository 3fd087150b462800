using static Content.Chapter2Map3;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The twins stand in two shrines, of which a lever opens one at a time. With a spirit in one hand, the other must pull it.
/// </summary>
static class TwinShrines
{
    static readonly Vector3 Lever = new(0, 0, 9);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.LilyPier(new(0, 0, 5), radius: 7.5f);
        kit.Aqueduct(new(0, 0.03f, 12), width: 3.2f, length: 16, height: 2);
        kit.GarlandOnPoles(new(-8, 6.4f, 10.4f), new(8, 6.4f, 10.4f));
        kit.Tree(new(-6, 0, 3), height: 4);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.1f, 0, 11.6f), height: 1);

        var left = BuildShrine(kit, "LeftShrine", side: -1);
        var right = BuildShrine(kit, "RightShrine", side: 1);

        // Turned so that it leans towards the open shrine.
        var lever = kit.Lever(Lever, yaw: 180, kit.Graph(m =>
        {
            // The shutters' state machines start in this frame too.
            m.State("Start", new WaitTime { Seconds = 0.1f }).Then("Left");
            m.State("Left", Kit.SendEventTo(Kit.Activate, left), Kit.SendEventTo(Kit.Deactivate, right)).On(Kit.Activate, "Right");
            m.State("Right", Kit.SendEventTo(Kit.Activate, right), Kit.SendEventTo(Kit.Deactivate, left)).On(Kit.Deactivate, "Left");
        }));
        kit.AddLight(lever, height: 2.2f).Intensity = 0.5f;

        var door = area.KeepOpen(kit.Door(new(0, 0.03f, 21), width: 2.8f, height: 3));
        var hint = kit.Hint(new(0, 1, 8), size: new(15, 4, 22), "VO_P0001_HintFreeHand", afterSeconds: 35,
            when: () => !HoldsStrongSpirit(), about: "Lever");
        area.GongPier(new(-4.6f, 0, 22), yaw: -16, SpiritType.Wind, door, hint,
            kit.LakeLamps(new(0, Water, 20), inner: 12, outer: 32, count: 44));

        // Under the awning of a boat, which is open only towards the pier's right edge.
        kit.ForChild(kit.Boat(new(9.8f, Water - 0.1f, 6.6f), yaw: 26)).SecretTarget(new(0, 1.05f, -0.7f), id: 1);
        area.Marker("SecretView", new(6.4f, 0, 2.1f));
        area.EndAt(new(0, 0, 28.5f), yaw: -45);
    }

    /// <summary>A domed cell around a charger. Returns the line from the lever that opens its grille.</summary>
    static SceneObject BuildShrine(Kit pier, string name, int side)
    {
        const float Half = 1.6f, Height = 3;
        var kit = pier.Within(name, new(side * 8, 0, 17), yaw: side * 36);
        kit.Put("Plinth", default, 0, o => kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).At(0, -2, 0).Prism(12, 2.7f, 2, 0.1f);
            m.Paper(kit.Palette.Clay).At(0, Height, 0).Prism(12, 2.6f, 0.35f, 0.06f);
            m.Lacquer(kit.Palette.Glaze).Dome(2.2f, 12).Paper(kit.Palette.Light, 0.8f).At(0, Height + 2.4f, 0).Sphere(0.3f, 6);
        }));
        kit.Wall(new(0, 0, Half), 2 * Half, Height);
        foreach (var x in Kit.Sides) kit.Wall(new(x * Half, 0, 0), 2 * Half, Height, yaw: 90);
        kit.Charger(default, SpiritType.Wind);
        var grille = kit.Grille(new(0, 0, -Half), width: 2 * Half - 0.2f, Height);
        return pier.GlowLine(grille, Lever, new(side * 3, 0, 9), new(side * 4.2f, 0, 11), new(side * 6.8f, 0, 15.3f));
    }
}
