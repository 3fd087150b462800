/*
 * Builds the map's first area and, with it, the lake: the other two areas place boats and lamps by
 * the same Water constant but lay no water themselves. The map must already hold a
 * FettersRespawner, whose water level is set here. Two Fire chargers supply the strong spirit for
 * the Fire gong, which raises the isle to the next pier. Until then, a delayed hint, a prompt and
 * the gong's refusal all use one voice line.
 */
using static Content.Chapter2Map3;
using static Game.Spirit;

namespace Content;

/// <summary>Introduction: two chargers of one element side by side, and a gong that raises a sunken isle.</summary>
static class TwinJetty
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var lake = new Vector3(-24, Water, 36);
        kit.BlackWater(lake);
        // The sunken isles would catch her out of sight.
        area.Map.Get<FettersRespawner>()!.WaterLevel = Water;
        kit.Dripstones(lake, nearest: 62, clearance: 20);
        kit.GlowWorms(lake + Vector3.UnitY * 13, radius: 62);
        kit.JarTown(new(26, Water, 62), radius: 15, terraces: 3);
        kit.JarTown(new(-70, Water, 4), radius: 15, terraces: 3);
        kit.Boat(new(7.4f, Water - 0.2f, 21), yaw: 50);
        kit.Boat(new(-10, Water - 0.2f, 9), yaw: 200);
        kit.GarlandOnPoles(new(-7.4f, 5, 3), new(-3, 6, 11.6f), new(3, 6, 11.6f), new(8, 5, 3));
        kit.LakeLamps(new(0, Water, 4), inner: 8, outer: 24, count: 22, isLit: true);

        kit.LilyPier(new(0, 0, 4), radius: 6.5f);
        kit.Tree(new(-4.6f, 0, 1), height: 4.6f);
        kit.Lantern(new(5.6f, 0, 5.4f));
        kit.Talk(new(0, 1, 4), size: new(13, 4, 13), "VO_P0001_TwinWicks", when: ScreenText.Always, about: "RightCharger");

        // Both chargers must keep the element that the gong below is given.
        kit.Charger(new(-4.2f, 0, 6.2f), SpiritType.Fire, "LeftCharger");
        kit.Charger(new(-2.9f, 0, 7.9f), SpiritType.Fire, "RightCharger");
        // Starts sunk at y -5. Once up it spans z 13 to 18, beyond the pier's edge at 10.5.
        var isle =
            area.Ferry(from: new(0, -5, 15.5f), to: new(0, 0, 15.5f), width: 6, depth: 5, near: new(0, 0.02f, 10), far: new(0, 0.02f, 21));
        var hint = kit.Hint(new(0, 1, 4), size: new(13, 4, 13), "VO_P0001_HintTwins", afterSeconds: 35,
            when: () => !HoldsStrongSpirit(), about: "RightCharger");
        var lamps = kit.LakeLamps(new(-4, Water, 18), inner: 11, outer: 30, count: 40).Named("GongLamps");

        // The first of the two is the moment to learn what the second does.
        kit.Talk(
            new(0, 1, 4), size: new(13, 4, 13), "VO_P0001_HintTwins", when: HoldsSingleSpirit, afterSeconds: 1.5f, about: "RightCharger");
        area.GongPier(new(10.5f, 0, 14), yaw: 42, SpiritType.Fire, isle, hint, lamps).WhenRefused(() => "VO_P0001_HintTwins");
        area.EndAt(new(0, 0, 22.5f), yaw: -35);

        // One matching hand is enough, so a strong spirit in the other doesn't stop it, and empty
        // hands don't count. It reads hint, which therefore has to be assigned before this is
        // passed to Talk; once the hint is solved, the prompt stays away.
        bool HoldsSingleSpirit() =>
            !hint.IsIn("Solved") && Array.Exists(Player.Instance.Hands, static hand => hand.HoldSpirit is { IsLevelUp: false });
    }
}
