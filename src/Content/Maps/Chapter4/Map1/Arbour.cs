using static Content.UndergrowthPieces;
using static Game.Spirit;

namespace Content;

/// <summary>Under a ring of great leaves she asks whether it was her fault. Either answer opens the goal.</summary>
static class Arbour
{
    static readonly Vector3 Center = new(0, 0, 9), Shard = new(0, -0.08f, 17.6f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Mound(Center - Vector3.UnitY * 0.08f, radius: 12);
        kit.Terrace(Center, radius: 7);
        var goal = area.EndAtGoal(new(0, 0, 13), isLocked: true);
        var seal = kit.Question(new(0, 0, 7), "VO_P0001_AskFault_01", subject: Shard with { Y = 3 },
            yes: new(goal) { VoiceId = "VO_P0001_FaultYes_01" }, no: new(goal) { VoiceId = "VO_P0001_FaultNo_01" });
        area.Hint("VO_P0001_HintAsking", afterSeconds: 25, when: () => seal.IsIn("Empty") && goal.IsIn("Off"), about: "QuestionSeal");

        kit.Charger(new(-7.4f, 0, 14), SpiritType.Fire);
        kit.SecretTarget(new(-2.6f, 0.9f, 8.73f), id: 2);
        area.Marker("SecretView", new(-3, 0, 4));

        kit.ShardWall(Shard, width: 5.5f, height: 5.5f);
        kit.RootArch(Shard, width: 7.4f, height: 6, creepers: Growth.Blossom);
        for (var i = 0; i < 6; i++) kit.GreatLeaf(Center + Maths.Polar(38 + i * 57, 9), height: 7 + i % 3, yaw: 218 + i * 57);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(side * 2.6f, 0, 9));
            kit.Border(Center, radius: 8, fromYaw: side * 90 - 68, toYaw: side * 90 + 68, Flowers);
            kit.Border(Center, radius: 10.8f, fromYaw: side * 92 - 72, toYaw: side * 92 + 72, Fern);
        }
        kit.ForestGiant(new(-22, -24, 42), height: 44, isInBloom: true);
        kit.HeadTower(new(20, 0, 44), radius: 5, yaw: 25);
        kit.Petals(Center, width: 14);
    }
}
