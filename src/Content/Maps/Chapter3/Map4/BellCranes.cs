using static Game.Spirit;

namespace Content;

/// <summary>The three areas of <see cref="Chapter3Map4"/>.</summary>
static class BellCranes
{
    /// <summary>From a bell at rest to the skin of its drum.</summary>
    const float SwingMetres = 2.8f;
    const float BellHeight = 1.6f;
    const float PerchSeconds = 4;

    static readonly Vector3 Center = new(0, 0, 4.5f);

    /// <summary>Bell and drum lie straight ahead.</summary>
    public static void BuildFirst(AreaBuilder area)
    {
        var kit = BuildQuay(area);
        var hint = kit.Hint(Center, size: new(18, 4, 18), "VO_P0001_HintSwingBell", afterSeconds: 25);
        AddCrane(kit, "Crane", new(0, 0, 17), yaw: 0, area.EndAtRopeBridge(Center + Vector3.UnitX * 7, yaw: 90, length: 14), hint);
        kit.Charger(new(-4.6f, 0, 3), SpiritType.Wind);
        // On the crane's isle, behind its mast.
        kit.SecretTarget(new(-8.4f, 2, 20.6f), id: 1, yaw: -10);
        area.Marker("SecretView", new(-6, 0, 6));
    }

    /// <summary>Two bells. The second swings across the view, so it must be pulled from another isle. Kites guard the quay.</summary>
    public static void BuildCrosswise(AreaBuilder area)
    {
        var kit = BuildQuay(area);
        var gate = Center + Vector3.UnitX * 7;
        var locks = kit.Within("Locks", gate, yaw: 90)
            .Locks(new(0, 0, -0.4f), width: 3.4f, area.EndAtRopeBridge(gate, yaw: 90, length: 14), count: 3);
        AddCrane(kit, "NearCrane", new(-12.5f, 0, 4.5f), yaw: -90, locks[0]);
        AddCrane(kit, "CrossCrane", new(-4, 0, 25), yaw: -90, locks[1]);

        var sideIsle = new Vector3(7, 0, 25);
        kit.RopeBridge(new(2, 0, 11), sideIsle - new Vector3(0.6f, 0, 3));
        kit.Isle(sideIsle - Vector3.UnitY * 0.08f, width: 10, depth: 10);
        kit.Sail(sideIsle + new Vector3(3, -0.08f, 2), height: 12, yaw: 40);
        area.Marker("SideIsle", sideIsle);
        kit.Charger(new(-3.6f, 0, 0.6f), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-2.6f, 0, 8.6f), SpiritType.Earth, "EarthCharger");
        area.Fight(locks[2], new Foe(MobKind.Kite, SpiritType.Fire, sideIsle), new Foe(MobKind.Kite, SpiritType.Earth, new(4.4f, 0, 17)));
    }

    /// <summary>The drum hops between three blocks, and only the middle one is in the bell's swing.</summary>
    public static void BuildHopping(AreaBuilder area)
    {
        var kit = BuildQuay(area);
        var goal = area.EndAtGoal(new(5, 0, 5.6f), yaw: 90, isLocked: true);
        kit.Gate(new(7.4f, -0.08f, 5.6f), width: 3.4f, height: 3.8f, yaw: 90);
        kit.Remark(new(0, 1, 4), size: new(14, 4, 8), "VO_P0001_HoppingDrum");
        var drum = AddCrane(kit, "Crane", new(0, 0, 17), yaw: 0, goal);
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
        // Under the bridge by which the player came.
        kit.SecretTarget(new(-1.9f, -1, -8), id: 2, yaw: 160);
        area.Marker("SecretView", new(-5, 0, 0));
    }

    static Kit BuildQuay(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(Center - Vector3.UnitY * 0.08f, width: 18, depth: 18);
        kit.Terrace(Center, radius: 6.4f);
        kit.Tree(new(4.6f, -0.08f, -1), height: 4.6f);
        kit.HangingTower(new(-16, 26, 36), width: 7, floors: 5);
        area.Bounds = Bounds.FromCenterSize(new Vector3(2, 5, 13), new Vector3(44, 20, 38));
        return kit;
    }

    /// <summary>A jib on an isle of its own, its bell at the position, and a drum on a block in its swing. Returns the drum.</summary>
    static SceneObject AddCrane(Kit area, string name, Vector3 at, float yaw, params SceneObject[] opens)
    {
        var kit = area.Within(name, at, yaw);
        var foot = new Vector3(-6, 0, 1);
        var drum = new Vector3(0, 0, SwingMetres);
        kit.Isle(foot, width: 4.6f, depth: 4.6f);
        kit.Jib(foot, Vector3.UnitY * BellHeight);
        kit.Isle(drum + Vector3.UnitZ * 1.4f, width: 3.6f, depth: 3.6f);
        return kit.GreatDrum(drum, yaw: 0, opens);
    }
}
