using static Content.MobSpecies;
using static Content.WaveRoom;
using static Engine.Maths;

namespace Content;

/// <summary>
/// Introduction: setting her down makes the candles flare, and a wave lasts at most until they have burnt down. The chargers stand only
/// during the fight, since they would serve as twins in the next hall.
/// </summary>
static class CandleRoom
{
    const float SunkMetres = 2.6f;

    /// <summary>Eight sides of this size are as wide as the twelve of the next hall, so the two share a wall.</summary>
    static readonly float Distance = WareRing.Distance * MathF.Tan(MathF.PI / 12) / MathF.Tan(MathF.PI / 8);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var center = new Vector3(0, 0, Distance - Porch);
        var door = BuildHall(area, center, Distance, sides: 8, exitSide: 0, hasEntrance: false);
        kit.WayIn(new(0, 0, -Porch));
        var chargers = kit.Within("Chargers", Vector3.UnitY * -SunkMetres);
        PlaceChargers(chargers, center, distance: 4.6f);
        chargers.Root.SetActive(false);
        // The phase's second wave, which would drop a charger, is never opened. A Clapper beside another mob would cost a newcomer, who
        // watches his first wave, more than half of his health.
        var waves = AddWaves(kit, center, radius: 7, [Piper, Top], new MobWaveManager.PhaseParam(2, 2));
        foreach (var side in Kit.Sides)
        {
            foreach (var yaw in (ReadOnlySpan<float>)[side * 45, side * 135])
                kit.WareShelf(center + Polar(yaw, Distance - 0.7f), 5.6f, yaw: yaw);
            foreach (var yaw in (ReadOnlySpan<float>)[side * 17, side * 74, side * 106])
                kit.WaveCandle(center + Polar(yaw, Distance - 1), waves);
            kit.Tree(center + Polar(side * 90, Distance - 1.2f), height: 6);
        }

        var flow = kit.Graph(m => BuildFlow(m, waves, chargers.Root, door), "WaveFlow");
        BuildStartSeal(area, center, flow).Named("CandleSeal");
    }

    static void BuildFlow(StateMachine m, MobWaveManager waves, SceneObject chargers, SceneObject door)
    {
        m.State("Wait").On(Kit.Activate, "Begin");
        m.State("Begin", new Call(() => waves.OpenPhase(0, Spirit.SpiritType.Fire)), new ActivateObject { Object = chargers },
            Kit.PlaySound(waves.Object, "SE_MAP_DOOR"), Kit.MoveLocal(chargers, default, BreakSeconds)).Then("Warn");
        m.State("Warn", new SayInBackground { TalkId = "VO_P0001_Candle", When = () => m.ActiveState is "Warn" or "Wave" },
            new WaitTime { Seconds = BreakSeconds }).Then("Wave");
        m.State("Wave", RunWave(waves, "OVER")).On("OVER", "Sink");
        m.State("Sink", new SayInBackground { TalkId = "VO_P0001_WaveOver", When = ScreenText.Always },
            Kit.MoveLocal(chargers, Vector3.UnitY * -SunkMetres, BreakSeconds)).Then("Won");
        m.State("Won", new Call(() => Player.Instance.ForcedReleaseSpirit()), new ActivateObject { Object = chargers, Active = false },
            Kit.SendEventTo(Kit.Activate, door));
    }
}
