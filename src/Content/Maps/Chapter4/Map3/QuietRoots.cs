namespace Content;

/// <summary>A lawn beyond the pit, where wounds can be cured before the goal.</summary>
static class QuietRoots
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Mound(new(0, -0.08f, 6), radius: 9);
        kit.Terrace(new(0, 0, 7), radius: 4.6f);
        kit.RootArch(new(0, 0, 10), width: 11, height: 6);
        foreach (var side in Kit.Sides) kit.GreatLeaf(new(side * 7, 0, 4), height: 6, yaw: side * -60);
        kit.Stupa(new(0, -0.08f, 13.4f), radius: 1.3f);
        area.EndAtGoal(new(0, 0, 7));
    }
}
