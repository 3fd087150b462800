using static Content.ScreenWalk;
using static Game.Spirit;

namespace Content;

/// <summary>Introduction: one Mask straight ahead, and one stout wall to set the partner behind.</summary>
static class FirstSpan
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildCave(kit);
        kit.Aqueduct(new(0, 0, -4), Width, length: 40, Height);
        kit.Wall(new(0, 0, -3.8f), Width, height: 3);
        kit.LampArch(z: 6);
        kit.LampArch(z: 26);
        kit.Jar(new(-2.8f, 0, 19), height: 2);
        kit.Remark(new(0, 1, 5), size: new(Width, 4, 6), "VO_P0001_ScreenWalk");

        var mask = new Vector3(1.4f, 0, 28);
        kit.Cover(seal: new(1.4f, 0, 13), mask, charger: new(-1.6f, 0, 13.6f), SpiritType.Fire, strength: 144);
        kit.Charger(new(-3, 0, 8), SpiritType.Wind, "WindCharger");
        var hint = kit.Hint(new(0, 1, 18), size: new(Width, 4, 30), "VO_P0001_HintCover", afterSeconds: 45);
        var screen = area.BarredArch(z: 34);
        area.Fight(kit.Graph(m =>
        {
            m.State("Fighting").On(Kit.Activate, "Won");
            m.State("Won", Kit.SendEventTo(Kit.Activate, screen, hint));
        }), new Foe(MobKind.Mask, SpiritType.Fire, mask), new Foe(MobKind.Piper, SpiritType.Wind, new(-2, 0, 31)));

        // Behind the arch's keystone.
        kit.SecretTarget(new(0, 4.75f, 34.5f), id: 1, yaw: 180).Named("ArchSecret");
        area.EndAt(new(0, 0, 36));
    }

    static void BuildCave(Kit kit)
    {
        var middle = new Vector3(0, -Height, 62);
        kit.BlackWater(middle);
        kit.Dripstones(middle, nearest: 42, clearance: Height + 15, stretch: 45);
        kit.LakeLamps(middle, inner: 12, outer: 60, count: 70, isLit: true);
        kit.FarAqueduct(new(-34, 3, -30), yaw: 6, length: 170, height: Height + 3);
        kit.FarAqueduct(new(-70, -5.5f, 50), yaw: 80, length: 150, height: Height - 5);
    }
}
