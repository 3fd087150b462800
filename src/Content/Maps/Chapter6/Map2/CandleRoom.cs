using static Content.KilnShapes;
using static Content.MobKind;
using static Content.WaveRoom;

namespace Content;

/// <summary>Introduction: setting her down lights the candle, and one wave lasts until it has burnt down.</summary>
static class CandleRoom
{
    public const string ChargersName = "CandleChargers";

    /// <summary>Eight sides of this size are as wide as the twelve of the next hall, so the two share a wall.</summary>
    static readonly float Distance = WareRing.Distance * MathF.Tan(MathF.PI / 12) / MathF.Tan(MathF.PI / 8);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var center = new Vector3(0, 0, Distance - Porch);
        var door = BuildHall(area, center, Distance, sides: 8, exitSide: 0, hasEntrance: false);
        PlaceChargers(kit.Within(ChargersName, default), center, distance: 4.6f, yaw: 30, degreesApart: 60);
        foreach (var side in Kit.Sides)
        {
            kit.WareShelf(center + Polar(side * 45, Distance - 0.7f), width: 5.6f, yaw: side * 45);
            kit.WareShelf(center + Polar(side * 135, Distance - 0.7f), width: 5.6f, yaw: side * 135);
            kit.Lantern(center + Polar(side * 18, Distance - 1), height: 2);
            kit.Tree(center + Polar(side * 90, Distance - 1.2f), height: 6);
        }

        // The phase's second wave, which would drop a charger, is never opened.
        var waves = AddWaves(kit, center, radius: 7, [Clapper, Piper, Top], new MobWaveManager.PhaseParam(2, 3));
        var hint = kit.Hint(center, size: new(18, 4, 18), "VO_P0001_HintCandleSeal", afterSeconds: 30);
        kit.Seal(center, hint, kit.Graph(m =>
        {
            m.State("Wait").On(Kit.Activate, "Begin");
            m.State("Begin", new Call(() => waves.OpenPhase(0, Spirit.SpiritType.Fire)), new WaitTime { Seconds = BreakSeconds })
                .Then("Warn");
            m.State("Warn", new MakeRemark { TalkId = "VO_P0001_Candle" }, new WaitTime { Seconds = BreakSeconds }).Then("Wave");
            m.State("Wave", RunWave(waves, "OVER")).On("OVER", "Won");
            m.State("Won", Kit.SendEventTo(Kit.Activate, door));
        }, "WaveFlow")).Named("CandleSeal");
    }
}
