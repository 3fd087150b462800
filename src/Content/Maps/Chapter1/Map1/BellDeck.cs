using static Game.Spirit;

namespace Content;

/// <summary>The top of the tower. Teaches warp stones: a lever on a rock needle rings the great bell, which calls the last ferry.</summary>
static class BellDeck
{
    public const float Width = 20;

    /// <summary>The distance from the tower's front edge to the area's origin.</summary>
    public const float FrontMetres = 4.5f;

    const float BackZ = Width - FrontMetres;

    static readonly Vector3 Center = new(0, 0, Width / 2 - FrontMetres);
    static readonly Vector3 Needle = new(-27, 3.5f, 11);
    static readonly Vector3 Garden = new(0, 0, 36);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildDeck(area);
        var ferry = area.Ferry(from: new(-6, -9, 34), to: new(0, -0.2f, BackZ + 5), width: 7, depth: 5,
            near: new(0, 0.02f, BackZ - 0.3f), far: new(0, 0.02f, BackZ + 10.6f));
        var bell = kit.Belfry(Center, winch: Needle + new Vector3(2.5f, 1.3f, 0.6f), ferry);
        BuildNeedle(kit, bell);
        BuildGarden(area);

        kit.Talk(new(0, 1, 3), new(Width, 4, 8), "VO_P0001_GreatBell", when: () => bell.IsIn("Drawn"), about: "Belfry");
        kit.Hint(Center, size: new(Width, 8, Width), "VO_P0001_HintGreatBell", afterSeconds: 35,
            when: () => bell.IsIn("Drawn"), about: "WarpStone");
        kit.Hint(Needle, size: new(9), "VO_P0001_HintBellLever", afterSeconds: 15, when: () => bell.IsIn("Drawn"), about: "Lever");
        kit.Talk(Needle, size: new(9), "VO_P0001_BellRung", when: () => bell.IsIn("Rung"), about: "Belfry");
        area.Hint("VO_P0001_HintGoal", afterSeconds: 35, when: () => bell.IsIn("Rung") && area.Goal!.IsWaitingForFetters, about: "Goal");
    }

    static void BuildDeck(AreaBuilder area)
    {
        const float Edge = Width / 2 - 0.3f, FrontZ = 0.3f - FrontMetres;
        var kit = area.Kit;
        kit.Railing(new(-Edge, 0, FrontZ), new(Edge, 0, FrontZ));
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * Edge, 0, FrontZ), new(side * Edge, 0, BackZ - 0.3f));
            kit.Railing(new(side * 1.4f, 0, BackZ - 0.3f), new(side * Edge, 0, BackZ - 0.3f));
            kit.Lantern(new(side * 2.2f, 0, BackZ - 1));
        }
        kit.Terrace(Center + Vector3.UnitY * 0.03f, radius: 4.6f);
        kit.WarpStone(new(-5.6f, 0, 8.4f), to: Needle + new Vector3(-1.4f, 0, -0.7f), arrivalYaw: 92);
        kit.Plaque(new(-3.9f, 0, 10.4f), "Level.Text.Stone", yaw: -24);
        kit.Charger(new(6.4f, 0, 9.6f), SpiritType.Wind);

        // Inside the bell, facing down.
        kit.SecretTarget(Center + Vector3.UnitY * 10, id: 2).Transform.LocalRotation = Maths.Euler(-90, 0, 0);
        area.Marker("UnderBell", Center - Vector3.UnitZ * 2.6f);
    }

    static void BuildNeedle(Kit kit, SceneObject bell)
    {
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), width: 7.4f, depth: 7.4f);

        // The parapet hides the lever from the tower, but not the bell from the lever.
        kit.Lever(Needle + new Vector3(1.7f, 0, 0.2f), yaw: 90, bell);
        kit.Ledge(Needle + new Vector3(2.5f, -0.08f, 0.2f), width: 0.5f, depth: 2.4f, height: 1.3f);
        kit.WarpStone(Needle + new Vector3(0.6f, 0, -2.8f), to: new(-3.4f, 0, 4), arrivalYaw: 20).Named("StoneBack");
        kit.BlossomTree(Needle + new Vector3(-1.2f, -0.08f, 2.8f), height: 5.4f);
    }

    static void BuildGarden(AreaBuilder area)
    {
        var kit = area.Kit;
        var garden = kit.Within("Garden", Garden);
        garden.Isle(new(0, -0.08f, 0), width: 22, depth: 21);
        garden.Floor(new(0, 0, -6), width: 3.4f, depth: 8);
        garden.Gate(new(0, 0, -8), width: 4, height: 4.2f);
        garden.BlossomTree(new(0.6f, -0.08f, 6.4f), height: 14);
        garden.Petals(default, width: 16, height: 8);
        foreach (var side in Kit.Sides) garden.Lantern(new(side * 3.8f, -0.08f, 2.4f), height: 1.7f);
        garden.Rock(new(-6.6f, -0.08f, 4), size: 2.2f);
        garden.Bushes(height: -0.08f, (-4.4f, 5.6f), (4.4f, 6), (7.6f, 1.6f), (-7.6f, -1), (4.6f, -7), (-4.4f, -7.4f));
        garden.Meadow(height: -0.08f, (-5, -3), (5.4f, -2));
        kit.Cranes(Center + Vector3.UnitY * 20, radius: 24);
        area.EndAtGoal(Garden);
    }
}
