namespace Content;

/// <summary>Under a ring of great leaves she asks whether it was her fault. Either answer opens the goal.</summary>
static class Arbour
{
    static readonly Vector3 Center = new(0, 0, 9);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Mound(Center - Vector3.UnitY * 0.08f, radius: 12);
        kit.Terrace(Center, radius: 7);
        for (var i = 0; i < 6; i++) kit.GreatLeaf(Center + Growth.Around(30 + i * 60, 8.6f), height: 7 + i % 3, yaw: 210 + i * 60);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(side * 2.6f, 0, 9));
            kit.WaterLily(new(side * 19, -2, 18), size: 4);
        }
        kit.ShardWall(new(0, -0.08f, 19.4f), width: 7, height: 7);
        kit.Petals(Center, width: 14);
        var goal = area.EndAtGoal(new(0, 0, 13), isLocked: true);
        kit.Question(new(0, 0, 7), "VO_P0001_AskFault_01", subject: new(0, 3, 19.4f),
            yes: new(goal) { VoiceId = "VO_P0001_FaultYes_01" }, no: new(goal) { VoiceId = "VO_P0001_FaultNo_01" });
    }
}
