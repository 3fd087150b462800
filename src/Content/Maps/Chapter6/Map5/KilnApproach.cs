namespace Content;

/// <summary>A causeway under the open sky and a row of arches, with the kiln ahead.</summary>
static class KilnApproach
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        // For a saved game that resumes here.
        area.Area._StartEvent += area.Map.GetInChildren<BowlModel>(inactive: true)!.MakeWhole;
        kit.Floor(new(0, 0, 8), width: 6, depth: 20);
        for (var z = 3; z <= 15; z += 6) kit.KilnArch(new(0, 0, z), width: 6.4f, pierHeight: 5);
        kit.Isle(new(0, -0.08f, 23), width: 15, depth: 14);
        kit.GlazeFloor(new(0, 0, 22.6f), radius: 5);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 2.9f, 0, -1.6f), new(side * 2.9f, 0, 17));
            kit.Lantern(new(side * 2.6f, 0, 25.6f), height: 2);
            kit.Tree(new(side * 5.6f, -0.08f, 23), height: 6);
        }
        kit.Sparks(new(0, -3, 12), EmitterShape.Box, new Vector3(24, 0, 24), rate: 25, size: 0.25f);
        kit.Talk(new(0, 1, 9), size: new(6, 4, 10), "VO_P0001_KilnAhead", when: ScreenText.Always);

        kit.Charger(new(-3.4f, 0, 20), Spirit.SpiritType.Wind, "TerraceCharger");
        kit.SecretTarget(new(2.6f, 1.2f, 25.33f), id: 2);
        area.Marker("SecretView", new(0, 0, 21));
        area.EndAtGoal(new(0, 0, 24.4f));
    }
}
