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
        kit.Dripstones(lake, nearest: 62, clearance: 20);
        kit.LakeLamps(new(0, Water, 4), inner: 8, outer: 24, count: 22, isLit: true);

        kit.Pier(new(0, 0, 4), radius: 6.5f, height: 2);
        kit.Tree(new(-4.6f, 0, 1), height: 4.6f);
        kit.Lantern(new(5.6f, 0, 5.4f));
        kit.Remark(new(0, 1, 5), size: new(13, 4, 8), "VO_P0001_TwinWicks");

        kit.Charger(new(-4.2f, 0, 6.2f), SpiritType.Fire, "LeftCharger");
        kit.Charger(new(-2.9f, 0, 7.9f), SpiritType.Fire, "RightCharger");
        var isle =
            area.Ferry(from: new(0, -5, 15.5f), to: new(0, 0, 15.5f), width: 6, depth: 5, near: new(0, 0.02f, 10), far: new(0, 0.02f, 21));
        var hint = kit.Hint(new(0, 1, 4), size: new(13, 4, 13), "VO_P0001_HintTwins", afterSeconds: 35);
        kit.Pier(new(10.5f, 0, 14), radius: 1.9f, height: 2);
        kit.StrongGong(new(10.5f, 0, 14), yaw: 42, SpiritType.Fire, isle, hint,
            kit.LakeLamps(new(-4, Water, 18), inner: 11, outer: 30, count: 40));
        area.EndAt(new(0, 0, 22.5f), yaw: -35);
    }
}
