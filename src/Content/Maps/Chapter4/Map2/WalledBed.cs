/*
 * Builds the map's closing area, where a locked goal waits for a pod to reach a hedged bed. Build
 * makes the goal first, since the glow line needs it, and the bed then takes both the pod and that
 * line. The hint reads the goal's state, so it falls silent once the goal leaves "Off".
 */
using static Content.UndergrowthPieces;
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

        // The full circle leaves no gap to push the pod through, so it has to come over the top.
        kit.HedgeArc(Bed, radius: 3.4f, fromYaw: 0, toYaw: 360, height: 1.2f);
        // The line starts 4 from the bed's middle, just outside the hedge's radius of 3.4, and
        // ends on the rim of the goal's terrace.
        kit.SeedBed(Bed, radius: 2.8f, kit.NestedPod(Nest), kit.GlowLine(goal, Bed + Vector3.UnitX * 4, new(2.9f, -0.08f, 14.4f)));
        area.Hint("VO_P0001_HintPushPod", afterSeconds: 20, when: () => goal.IsIn("Off"), about: "Pod");
        area.Marker("PodView", new(-3.5f, 0, 3));
        kit.Charger(new(-7.8f, 0, 6.2f), SpiritType.Wind, "WindCharger");
        kit.Charger(new(-6.4f, 0, 7.8f), SpiritType.Wind, "TwinCharger");
        kit.Charger(new(0.8f, 0, 8.6f), SpiritType.Earth, "EarthCharger");

        kit.PodVine(new(19, 0, 23), yaw: -95, reach: 25, height: 13);
        kit.StupaHill(new(-4, 5, 44), radius: 5, tiers: 7);
        kit.Tree(new(-10, -0.08f, 16), height: 8);
        kit.Border(Center, radius: 12.4f, fromYaw: -162, toYaw: 162, Reeds);
        kit.Patch(new(2, 0, 20), radius: 2.2f, Reeds, Reeds, Fern);
        kit.Patch(new(8.4f, 0, 6.4f), radius: 2, Reeds, Reeds, Fern);
        kit.Petals(Center, width: 18);
    }
}
