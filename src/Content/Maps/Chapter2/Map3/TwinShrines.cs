using static Content.Chapter2Map3;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The twins stand in two shrines, of which a lever opens one at a time. With a spirit in one hand, the other must pull it.
/// </summary>
static class TwinShrines
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Pier(new(0, 0, 5), radius: 7.5f, height: 2);
        kit.Aqueduct(new(0, 0.03f, 12), width: 3.2f, length: 16, height: 2);
        kit.Tree(new(6, 0, 3), height: 4);
        kit.Lantern(new(2.2f, 0, 11.2f));

        var left = BuildShrine(kit.Within("LeftShrine", new(-8, 0, 17), yaw: -36));
        var right = BuildShrine(kit.Within("RightShrine", new(8, 0, 17), yaw: 36));
        kit.Lever(new(-1.2f, 0, 9), yaw: 0, kit.Graph(m =>
        {
            // The shutters' state machines start in this frame too.
            m.State("Start", new WaitTime { Seconds = 0.1f }).Then("Left");
            m.State("Left", Kit.SendEventTo(Kit.Activate, left), Kit.SendEventTo(Kit.Deactivate, right)).On(Kit.Activate, "Right");
            m.State("Right", Kit.SendEventTo(Kit.Activate, right), Kit.SendEventTo(Kit.Deactivate, left)).On(Kit.Deactivate, "Left");
        }));

        var door = area.KeepOpen(kit.Door(new(0, 0.03f, 21), width: 2.8f, height: 3));
        var hint = kit.Hint(new(0, 1, 8), size: new(15, 4, 22), "VO_P0001_HintFreeHand", afterSeconds: 45);
        kit.Pier(new(-4.6f, 0, 22), radius: 1.9f, height: 2);
        kit.StrongGong(new(-4.6f, 0, 22), yaw: -16, SpiritType.Wind, door, hint,
            kit.LakeLamps(new(0, Water, 20), inner: 12, outer: 32, count: 44));

        // On the back of the right shrine, seen from beyond the door.
        kit.SecretTarget(new(9.1f, 1.6f, 18.7f), id: 1, yaw: 200);
        area.Marker("SecretView", new(0.4f, 0, 26.4f));
        area.EndAt(new(0, 0, 28.5f), yaw: -45);
    }

    /// <summary>A domed cell around a charger. Returns its shutter.</summary>
    static SceneObject BuildShrine(Kit kit)
    {
        const float Half = 1.6f, Height = 3;
        kit.Put("Plinth", default, 0, o => kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).At(0, -2, 0).Prism(12, 2.7f, 2, 0.1f);
            m.Paper(kit.Palette.Clay).At(0, Height, 0).Prism(12, 2.6f, 0.35f, 0.06f);
            m.Lacquer(kit.Palette.Glaze).Dome(2.2f, 12).Paper(kit.Palette.Light, 0.8f).At(0, Height + 2.4f, 0).Sphere(0.3f, 6);
        }));
        kit.Wall(new(0, 0, Half), 2 * Half, Height);
        foreach (var side in Kit.Sides) kit.Wall(new(side * Half, 0, 0), 2 * Half, Height, yaw: 90);
        kit.Charger(default, SpiritType.Wind);
        return kit.Shutter(new(0, 0, -Half), width: 2 * Half - 0.2f, Height);
    }
}
