/*
 * Builds an area whose exit bridge has two locks, each tied to a pod that must reach its bed.
 * Build lays the ground, takes the locks from the bridge and calls Furrow once for each, with a
 * start, a direction and a name. Furrow joins pod, bed and lock, and names them so that the talk,
 * the hint and the markers can refer to them.
 */
using static Content.UndergrowthPieces;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Two pods lie in furrows, to be pushed onto their beds. The second furrow runs towards the start, so one must walk round it.
/// </summary>
static class PodFurrows
{
    const float FurrowLength = 6;

    static readonly Vector3 Center = new(0, 0, 10);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Mound(Center - Vector3.UnitY * 0.08f, radius: 13);
        kit.Floor(new(0, 0, 3.4f), width: 2.2f, depth: 11);
        kit.Terrace(Center + Vector3.UnitY * 0.02f, radius: 1.9f);
        kit.Floor(Center + Maths.Polar(30, 6.8f), width: 2.2f, depth: 11, yaw: 30);
        var locks = area.LockBridge(area.EndAtBridge(Center + Maths.Polar(30, 12.4f), yaw: 30, rise: 2.5f));
        Furrow(area, new(-4, -0.08f, 8), direction: 1, "Left", locks[0]);
        Furrow(area, new(5.5f, -0.08f, 12), direction: -1, "Right", locks[1]);
        kit.Charger(new(-6.6f, 0, 4.6f), SpiritType.Earth, "LeftCharger");
        kit.Charger(new(8.4f, 0, 15), SpiritType.Fire, "RightCharger");
        kit.Talk(new(0, 1, 3), size: new(16, 4, 8), "VO_P0001_Pods", when: () => !locks[0].IsIn("Done"), about: "LeftPod");
        // "LeftPod" is put together in Furrow from the name "Left", so the two must change
        // together.
        area.Hint("VO_P0001_HintBehindPod", afterSeconds: 55, when: () => !locks[0].IsIn("Done"), about: "LeftPod");

        area.SecretInStump(new(-5.6f, -0.08f, 18.2f), yaw: -8, id: 1);

        kit.StupaHill(new(33, 15, 12), radius: 6, tiers: 11);
        kit.PodVine(new(-19, 0, 21), yaw: 80, reach: 24, height: 12.5f);
        // The reeds run from 50 past a full turn to 372, which is 12 again. The 38 degrees left
        // open hold the path at yaw 30.
        kit.Border(Center, radius: 11.8f, fromYaw: 50, toYaw: 372, Reeds);
        kit.Patch(new(-9, 0, 11), radius: 2, Reeds);
        kit.Patch(new(9.4f, 0, 7.5f), radius: 1.7f, Reeds, Reeds, Fern);
        kit.Patch(new(-1.6f, 0, 18.6f), radius: 1.8f, Reeds, Reeds, Fern);
        area.Bounds = Bounds.FromCenterSize(new Vector3(0, 5, 15), new Vector3(32, 20, 40));
    }

    /// <summary>The pod starts at the position, and its bed lies along z in the given direction.</summary>
    static void Furrow(AreaBuilder area, Vector3 at, int direction, string name, SceneObject opens)
    {
        var kit = area.Kit;
        // Only the distance along z takes the direction; x is not mirrored. The left bed lands at
        // z 8 + 6 = 14, the right one at 12 - 6 = 6, nearer the start than its pod.
        Vector3 Point(float x, float along) => at + new Vector3(x, 0, along * direction);

        kit.RootKerb(Point(-1.1f, -1), Point(-1.1f, FurrowLength + 1), Point(1.1f, FurrowLength + 1), Point(1.1f, -1), Point(-1.1f, -1));
        // The depth is 2 * 6 + 2 = 14, and half of it is 7, as far as the kerb reaches past the
        // start. Both follow FurrowLength.
        var pod = kit.Pod(at, home: new Vector3(2, 2, 2 * FurrowLength + 2)).Named($"{name}Pod");
        area.KeepSolved(kit.SeedBed(Point(0, FurrowLength), radius: 0.9f, pod, opens).Named($"{name}Bed"));
        area.Marker($"{name}PodView", Point(0, -3.5f));
    }
}
