using static Game.Spirit;

namespace Content;

/// <summary>The last bed lies inside a hedge. Strong Wind lifts the pod, and a second spirit knocks it over.</summary>
static class WalledBed
{
    static readonly Vector3 Center = new(0, 0, 11), Nest = new(-3.5f, -0.08f, 10), Bed = new(-3.5f, -0.08f, 15.2f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Mound(Center - Vector3.UnitY * 0.08f, radius: 13.6f, tiers: 8);
        kit.Terrace(new(0, 0, 3), radius: 5);
        kit.Terrace(new(6.4f, 0, 14), radius: 3.6f);
        var goal = area.EndAtGoal(new(6.4f, 0, 14), yaw: 30, isLocked: true);

        var hint = kit.Hint(Center, size: new(26, 6, 26), "VO_P0001_HintPushPod", afterSeconds: 45);
        kit.HedgeArc(Bed, radius: 3.4f, fromYaw: 0, toYaw: 360, height: 1.2f);
        kit.SeedBed(Bed, radius: 2.8f, kit.NestedPod(Nest), goal, hint);
        area.Marker("PodView", new(-3.5f, 0, 3));
        kit.Charger(new(-7.8f, 0, 6.2f), SpiritType.Wind, "WindCharger");
        kit.Charger(new(-6.4f, 0, 7.8f), SpiritType.Wind, "TwinCharger");
        kit.Charger(new(-0.6f, 0, 7.4f), SpiritType.Earth, "EarthCharger");

        // Under a leaf beside the entrance, for those who look back.
        kit.GreatLeaf(new(7, 0, 2), height: 7, yaw: 0);
        kit.SecretTarget(new(7, 5.8f, 4.6f), id: 2, yaw: 130);
        kit.RootArch(new(0, 0, 17), width: 22, height: 9);
        kit.Stupa(new(2, -0.08f, 21.4f), radius: 2);
        kit.Meadow(height: -0.08f, (-10, 11), (8, 7), (1, 12), (-4, 22));
        kit.Petals(Center, width: 18);
        kit.ForestGiant(new(-26, -26, 34), height: 52);
    }
}
