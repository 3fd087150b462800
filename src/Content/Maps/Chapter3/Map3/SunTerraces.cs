using static Game.Spirit;

namespace Content;

/// <summary>The three areas of <see cref="Chapter3Map3"/>. They are the same bare disc, and what stands on it changes the fight.</summary>
static class SunTerraces
{
    const float Radius = 11;

    static readonly Vector3 Center = new(0, 0, 10.5f);

    /// <summary>One Mortar and one charger: a spirit shrinks its bullet.</summary>
    public static void BuildLowest(AreaBuilder area)
    {
        var kit = BuildDisc(area, sailYaw: -50);
        kit.Charger(new(-2.6f, 0, 4.6f), SpiritType.Fire);
        kit.Remark(new(0, 1, 2), size: new(12, 4, 6), "VO_P0001_FallingSuns");
        var shutter = area.EndAtRopeBridge(OnRim(60), yaw: 60, length: 11, rise: 3);
        area.Fight(shutter, new Foe(MobKind.Mortar, SpiritType.Fire, new(0, 0, 20.6f)));
        // In the belly of the sail, seen from beyond it.
        kit.SecretTarget(OnRim(-50) + new Vector3(0.6f, 8, 2.6f), id: 1, yaw: -110);
        area.Marker("SecretView", new(2, 0, 19));
    }

    /// <summary>Twin chargers: a strong spirit bursts the bullet. Kites leave little time for it.</summary>
    public static void BuildMiddle(AreaBuilder area)
    {
        var kit = BuildDisc(area, sailYaw: 40);
        kit.Charger(new(-3.6f, 0, 4.6f), SpiritType.Earth, "EarthCharger");
        kit.Charger(new(-1.8f, 0, 5.6f), SpiritType.Earth, "TwinCharger");
        kit.Charger(new(4, 0, 5.4f), SpiritType.Wind, "WindCharger");
        area.Fight(area.EndAtRopeBridge(OnRim(-80), yaw: -80, length: 11, rise: 3),
            new Foe(MobKind.Mortar, SpiritType.Earth, new(1, 0, 20.6f)),
            new Foe(MobKind.Kite, SpiritType.Wind, new(-6, 0, 18)),
            new Foe(MobKind.Kite, SpiritType.Wind, new(7, 0, 17)));
    }

    /// <summary>Two Mortars in niches, whose shutters are down only while she lies on the seal in the open.</summary>
    public static void BuildTop(AreaBuilder area)
    {
        var kit = BuildDisc(area, sailYaw: 110);
        kit.Charger(new(-3.4f, 0, 5), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-5.2f, 0, 6.2f), SpiritType.Fire, "TwinCharger");
        kit.Charger(new(4.4f, 0, 6), SpiritType.Wind, "WindCharger");
        var hint = kit.Hint(Center, size: new(24, 4, 24), "VO_P0001_HintSunSeal", afterSeconds: 30);
        kit.Seal(Center - Vector3.UnitZ * 2, BuildNiche(kit, yaw: -38), BuildNiche(kit, yaw: 38), hint);

        var goal = area.EndAtGoal(Center + Vector3.UnitZ * 8, isLocked: true);
        area.Fight(goal, new Foe(MobKind.Mortar, SpiritType.Fire, InNiche(-38)), new Foe(MobKind.Mortar, SpiritType.Wind, InNiche(38)));
        kit.Gate(OnRim(0), width: 3.6f, height: 4.4f);
        kit.HangingTower(Center + new Vector3(0, 38, 14), width: 11, floors: 5);
        // On the back of the left niche.
        kit.SecretTarget(Center + Maths.Euler(0, -33, 0).Forward() * 11.9f + Vector3.UnitY * 1.6f, id: 2, yaw: -90);
        area.Marker("SecretView", Center + new Vector3(-1.4f, 0, 11));
    }

    static Kit BuildDisc(AreaBuilder area, float sailYaw)
    {
        var kit = area.Kit;
        kit.Isle(Center - Vector3.UnitY * 0.08f, width: 28, depth: 29);
        kit.Terrace(Center, Radius);
        kit.Sail(OnRim(sailYaw) - Vector3.UnitY * 0.08f, height: 17, yaw: sailYaw + 40);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.6f, 0, 0.2f), height: 1.9f);
        area.Bounds = Bounds.FromCenterSize(Center + Vector3.UnitY * 5, new Vector3(44, 20, 36));
        return kit;
    }

    static Vector3 OnRim(float yaw) => Center + Maths.Euler(0, yaw, 0).Forward() * (Radius + 0.8f);
    static Vector3 InNiche(float yaw) => Center + Maths.Euler(0, yaw, 0).Forward() * 8.6f;

    /// <summary>Builds three walls and returns the shutter that closes the fourth side.</summary>
    static SceneObject BuildNiche(Kit terrace, float yaw)
    {
        const float Size = 4;
        const float Height = 3.4f;
        var kit = terrace.Within("Niche", InNiche(yaw), yaw);
        kit.Wall(Vector3.UnitZ * Size / 2, Size, Height);
        foreach (var side in Kit.Sides) kit.Wall(Vector3.UnitX * side * Size / 2, Size, Height, yaw: 90);
        return kit.Shutter(-Vector3.UnitZ * Size / 2, Size - 0.3f, Height, isTimed: true);
    }
}
