using static Game.Spirit;

namespace Content;

/// <summary>
/// The three areas of <see cref="Chapter3Map4"/>. No crane stands straight ahead of a start, or its bell would hide its drum.
/// </summary>
static class BellCranes
{
    /// <summary>From a bell at rest to the skin of its drum.</summary>
    const float SwingMetres = 2.8f;
    const float BellHeight = 1.6f;
    const float PerchSeconds = 4;

    static readonly Vector3 Center = new(0, 0, 4.5f), Quay = new(14, 4, 14), GreatBell = new(16, 0, 26);

    public static void BuildFirst(AreaBuilder area)
    {
        var kit = BuildQuay(area, cargo: new(0.4f, 0, 10.4f));
        var hint = kit.Hint(Center, Quay, "VO_P0001_HintSwingBell", afterSeconds: 25, when: TalkPieces.UntilSolved, about: "JibBell");
        var gate = Center + new Vector3(6.4f, 0, 1.5f);
        AddCrane(area, "Crane", new(-5, 0, 17), yaw: 0, area.EndAtRopeBridge(gate, yaw: 90, length: 14),
            lineEnd: gate + new Vector3(0, 5, 1.7f), hint);
        kit.Charger(new(-4.6f, 0, 2), SpiritType.Wind);

        // A dead end below the great bell, from which one can look up into it.
        var jetty = new Vector3(5, 0, 10.4f);
        var toBell = GreatBell - jetty;
        kit.Wharf(jetty + toBell / 2 - Vector3.UnitY * 0.02f, width: 2.6f, depth: toBell.Length() + 2, Maths.LookRotation(toBell).Yaw());
        for (var i = 0; i < 9; i++)
            kit.FarJib(GreatBell + Maths.Polar(i * 40 - 8, 68 + i % 3 * 9, -6), yaw: i * 40 + i % 2 * 170, scale: 2.2f + i % 3 * 0.4f);
        kit.GreatBell(GreatBell, yaw: 32);
        var secret = kit.SecretTarget(GreatBell + Maths.Polar(-145, 3.1f, 8.6f), id: 1, yaw: -145);
        kit.Waymarks(secret, jetty + new Vector3(1.2f, 0, 0.6f), GreatBell + Maths.Polar(70, 0.9f));
        area.Marker("SecretView", GreatBell);
    }

    /// <summary>Two bells. The second hangs behind a screen and must be pulled from a side pier, which Kites guard.</summary>
    public static void BuildCrosswise(AreaBuilder area)
    {
        var kit = BuildQuay(area, cargo: new(2.6f, 0, 10.4f));
        var gate = Center + new Vector3(-6.4f, 0, 0);
        var locks = kit.Within("Locks", gate, yaw: -90)
            .Locks(new(0, 0, -0.4f), width: 3.4f, area.EndAtRopeBridge(gate, yaw: -90, length: 14), count: 3);
        var nearHint = kit.Hint(Center, Quay, "VO_P0001_HintSwingBell", afterSeconds: 70, when: TalkPieces.UntilSolved, about: "JibBell");
        AddCrane(area, "NearCrane", new(12.5f, 0, 8), yaw: 90, locks[0], lineEnd: gate + new Vector3(0, 5, -1.7f), nearHint);
        var hint = kit.Hint(Center, Quay, "VO_P0001_HintScreenedBell", afterSeconds: 45, when: TalkPieces.UntilSolved, about: "CrossCrane");
        AddCrane(area, "CrossCrane", new(5, 0, 25), yaw: 90, locks[1], lineEnd: gate + new Vector3(0, 5, 1.7f), hint);
        kit.Wharf(new(4.6f, -0.6f, 22), width: 1, depth: 11, yaw: 90);
        kit.Wall(new(4.6f, -0.6f, 22), width: 11, height: 3.6f);

        var sidePier = new Vector3(-6.5f, 0, 25);
        kit.Wharf(new(-5, -0.02f, 16.5f), width: 2.6f, depth: 11);
        kit.Wharf(sidePier, width: 7, depth: 7);
        kit.Lantern(sidePier + new Vector3(-2.8f, 0, 2.8f), height: 2.2f);
        area.Marker("SidePier", sidePier);
        kit.Charger(new(3.6f, 0, 5), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-2, 0, 9), SpiritType.Earth, "EarthCharger");
        area.Fight(locks[2],
            new Foe(MobSpecies.Kite, SpiritType.Fire, sidePier) { Patrol = [new(-8.5f, 0, 26.6f), new(-4.5f, 0, 24)] },
            new Foe(MobSpecies.Kite, SpiritType.Earth, new(-5, 0, 18)) { Patrol = [new(-5, 0, 19), new(-5, 0, 16.4f)] },
            new Foe(MobSpecies.Kite, SpiritType.Earth, new(-5, 0, 21)));
    }

    /// <summary>The drum hops between three blocks, and only the middle one is in the bell's swing.</summary>
    public static void BuildHopping(AreaBuilder area)
    {
        var kit = BuildQuay(area, cargo: new(0.2f, 0, 10.4f));
        var goal = area.EndAtGoal(new(4, 0, 8.4f), isLocked: true);
        kit.Gate(new(4, 0, 10.8f), width: 3.4f, height: 3.8f);
        var hint = kit.Hint(Center, Quay, "VO_P0001_HoppingDrum", afterSeconds: 45, when: TalkPieces.UntilSolved, about: "GreatDrum");
        kit.Talk(new(0, 1, 4), size: new(14, 4, 8), "VO_P0001_HoppingDrum", when: () => !hint.IsIn("Solved"), about: "GreatDrum");
        var drum = AddCrane(area, "Crane", new(-4, 0, 17), yaw: 0, goal, lineEnd: new(2.3f, 5, 10.8f), hint);
        var middle = drum.Transform.LocalPosition;
        Vector3[] perches = [middle + new Vector3(5, 1, 1), middle, middle + new Vector3(-3.6f, 2.6f, 4), middle];
        foreach (var perch in (Vector3[])[perches[0], perches[2]])
            kit.ForChild(drum.Transform.Parent!.Object).Isle(perch + Vector3.UnitZ * 0.5f, width: 3.6f, depth: 3.6f);
        kit.Graph(m =>
        {
            for (var i = 0; i < perches.Length; i++)
            {
                var next = perches[(i + 1) % perches.Length];
                m.State($"Sit{i}", new WaitTime { Seconds = PerchSeconds }).Then($"Rise{i}");
                m.State($"Rise{i}", Kit.PlaySound(drum, "SE_MAP_DRUM_HOP"),
                    Kit.MoveLocal(drum, (perches[i] + next) / 2 + Vector3.UnitY * 3, 0.4f))
                    .Then($"Land{i}");
                m.State($"Land{i}", Kit.MoveLocal(drum, next, 0.35f)).Then($"Sit{(i + 1) % perches.Length}");
            }
        }, "Hopping");
        kit.Charger(new(-4.6f, 0, 3), SpiritType.Earth);
        // On the gate's post.
        kit.SecretTarget(new(5.7f, 1.7f, 10.5f), id: 2);
        area.Marker("SecretView", new(2, 0, 2));
    }

    /// <summary>The cargo lies where it hides neither a bell nor the way on.</summary>
    static Kit BuildQuay(AreaBuilder area, Vector3 cargo)
    {
        var kit = area.Kit;
        kit.Wharf(Center, Quay.X, Quay.Z);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 3, 0, -1.8f), height: 2.2f);
        kit.Lantern(new(-6.4f, 0, 10.9f), height: 2.2f);
        kit.Cargo(new(5.4f, 0, 0), yaw: 80);
        kit.Cargo(cargo, yaw: 6);
        area.Bounds = Bounds.FromCenterSize(new Vector3(2, 5, 13), new Vector3(44, 20, 38));
        return kit;
    }

    /// <summary>
    /// A jib whose bell hangs at the position, a drum on a block in its swing, and a line from the drum to what it opens. Returns the
    /// drum.
    /// </summary>
    static SceneObject AddCrane(
        AreaBuilder area, string name, Vector3 at, float yaw, SceneObject opens, Vector3 lineEnd, SceneObject hint)
    {
        var kit = area.Kit.Within(name, at, yaw);
        var foot = new Vector3(-6, 0, 1);
        var drum = new Vector3(0, 0, SwingMetres);
        kit.Wharf(foot, width: 3, depth: 3);
        kit.Jib(foot, Vector3.UnitY * BellHeight);
        kit.Isle(drum + Vector3.UnitZ * 1.4f, width: 3.6f, depth: 3.6f);
        kit.Banner(drum + new Vector3(1.2f, 0, 2), height: 4.6f);
        var line = area.Kit.LanternLine(opens, at + Maths.Euler(0, yaw, 0).Rotate(drum + new Vector3(1.2f, 4.6f, 2)), lineEnd);
        return kit.GreatDrum(drum, yaw: 0, area.KeepSolved(line), area.KeepSolved(hint));
    }
}
