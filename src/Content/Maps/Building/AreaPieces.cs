namespace Content;

/// <summary>Arrangements of kit pieces that several areas share.</summary>
static class AreaPieces
{
    /// <summary>A crate that respawns when it is lost, so its puzzle stays solvable.</summary>
    public static SceneObject Crate(this AreaBuilder area, Vector3 at, float size = 0.8f, float yaw = 0, float mass = 10) =>
        area.WithRespawn(area.Kit.Crate(at, size, mass, yaw));

    /// <summary>A heavy block that respawns when it is lost.</summary>
    public static SceneObject Block(this AreaBuilder area, Vector3 at, float size = 1.3f, float yaw = 0) =>
        area.WithRespawn(area.Kit.Block(at, size, yaw));

    public static SceneObject WithRespawn(this AreaBuilder area, SceneObject carryable)
    {
        carryable.Add(new Respawner { Area = area });
        return carryable;
    }

    /// <summary>An isle that floats into a gap when activated. Its two gangways then reach the near and the far shore.</summary>
    public static SceneObject Ferry(this AreaBuilder area, Vector3 from, Vector3 to, float width, float depth, Vector3 near, Vector3 far)
    {
        const float TravelSeconds = 5;
        var isle = area.KeepOpen(area.Kit.MovingIsle(from, to, width, depth, area.Map, TravelSeconds));
        var deck = new Kit(isle, area.Kit.Palette);
        var edge = new Vector3(0, 0.02f, depth / 2 - 0.8f);
        deck.Bridge(near - to, edge with { Z = -edge.Z }, width: 2.4f, arch: 0.1f);
        deck.Bridge(edge, far - to, width: 2.4f, arch: 0.1f);
        return isle;
    }

    /// <summary>A tower, placed by the foot of its front wall. Its lift starts in front and arrives 4.5 m behind the top edge.</summary>
    public static void Tower(this AreaBuilder area, Vector3 at, float width, float depth, float height)
    {
        const float LiftDistanceMetres = 1.5f;
        var kit = area.Kit;
        var top = at + Vector3.UnitY * height;
        kit.Ledge(at + new Vector3(0, -0.08f, depth / 2), width, depth, height + 0.08f);
        foreach (var side in Kit.Sides)
        {
            kit.Pavilion(top + new Vector3(side * (width / 2 - 1.4f), 0, 1.4f), width: 1.7f, depth: 1.7f, height: 2.2f);
            kit.Banner(at + new Vector3(side * (width / 2 - 2.8f) - 0.4f, 0, -0.4f), height - 1);
        }
        kit.Lift(at - Vector3.UnitZ * LiftDistanceMetres, height, LiftDistanceMetres + 4.5f).Named("Lift");
    }

    /// <summary>One pair of lamps, at plus and minus <paramref name="x"/>, for each <paramref name="z"/>.</summary>
    public static SceneObject[][] LampPairs(this AreaBuilder area, float x, float y, float[] z) =>
        Array.ConvertAll(z, pairZ => Array.ConvertAll(Kit.Sides, side => area.Kit.Lamp(new(side * x, y, pairZ), height: 1.6f)));

    /// <summary>
    /// A short cutscene that starts when the player steps on its spot: a bell rings, then the groups are activated one after another.
    /// <paramref name="activates"/> is activated at the very start, so skipping the cutscene misses nothing.
    /// </summary>
    public static void BellEvent(this AreaBuilder area, Vector3 at, SceneObject activates, params SceneObject[][] groups)
    {
        var bell = area.Kit.Bell(at + new Vector3(-3.4f, 0, 2.4f), size: 1.9f);
        bell.Get<StateMachine>()!.Var<string>("Voice").Value = "SE_MAP_GONG";
        EventSpotBuilder.Build(area.Kit.Put("Event", at), (m, spot) =>
        {
            spot._OnStart = spot._OnSkip = () => activates.Get<StateMachine>()!.Send(Kit.Activate);
            m.State("Ring", Kit.SendEventTo(Kit.Activate, bell), new WaitTime { Seconds = 1.4f }).Then("Show1");
            for (var i = 1; i <= groups.Length; i++)
                m.State($"Show{i}", Kit.SendEventTo(Kit.Activate, groups[i - 1]), new WaitTime { Seconds = 1 })
                    .Then(i < groups.Length ? $"Show{i + 1}" : "Look");
            m.State("Look", new WaitTime { Seconds = 1.5f }).Then("End");
            m.State("End", new EventSpotEndEvent { EventSpot = spot });
        });
    }

    /// <summary>
    /// The end of a map: a pagoda as a landmark, and in front of it the stage where player and partner join hands.
    /// The court starts at <paramref name="at"/> and extends 25 m along +Z.
    /// </summary>
    public static void GoalCourt(this AreaBuilder area, Vector3 at, float pagodaWidth, int floors)
    {
        var kit = area.Kit;
        kit.Isle(at + new Vector3(0, -0.08f, 11.5f), width: 24, depth: 27);
        kit.Floor(at + new Vector3(0, 0, 6.5f), width: 5, depth: 14);
        var gate = at + new Vector3(0, 0, 11);
        kit.Gate(gate, width: 3.4f, height: 3.8f);
        kit.FlankingWalls(gate, from: 2.1f, to: 11.8f, height: 2);
        kit.Pagoda(at + new Vector3(0, 0, 17.5f), pagodaWidth, floors);
        area.EndAtGoal(at + new Vector3(0, 0, 8));
    }
}
