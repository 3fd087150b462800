/*
 * Builds the twelve-sided hall and the rounds of waves fought in it. The start seal activates the
 * flow, which opens the Earth round and then loops through breaks and waves. Striking a gong
 * lights one of the exit's two locks and, through a relay, sends the flow an event that moves it
 * to the Fire round or to the end. A second, independent machine watches for the dropped twin
 * charger. The flow, the watcher and the gongs' refusals all read their state from the same wave
 * manager.
 */
using static Content.KilnShapes;
using static Content.MobSpecies;
using static Content.WaveRoom;
using static Engine.Maths;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Two gongs want strong spirits, but there is one charger of each element: a mob of each round's last wave drops the twin. A strong
/// spirit enrages the wave. The second gong stands behind a grille, which the first lowers.
/// </summary>
static class WareRing
{
    /// <summary>
    /// CandleRoom derives its own size from this, so that the two halls share a wall.
    /// </summary>
    public const float Distance = 15;
    const float ShelfDistance = 10.4f;

    static readonly Vector3 Center = new(0, 0, Distance - Porch);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var door = BuildHall(area, Center, Distance, sides: 12, exitSide: 3, hasEntrance: true);
        // Twelve sides are 30 degrees apart, so exit side 3 lies at 90 degrees; the locks must
        // keep to the same yaw.
        var locks = kit.Within("Exit", Center + Polar(90, Distance), yaw: 90).Locks(default, width: 3.4f, door);
        Array.ForEach(locks, lamp => area.KeepSolved(lamp));
        PlaceChargers(kit, Center, distance: 5);
        var waves = AddWaves(kit, Center, radius: 8, [Piper, Clapper, Top, Cart, Kite], new(2, 2), new(1, 2));
        BuildShelves(kit, waves);
        // Put down empty because the relays need an object to send to; its state machine is added
        // further down.
        var flow = kit.Put("WaveFlow", default);
        // Stands at 12.4, between the middle of the hall and the Fire gong at 13.6, so the Earth
        // gong has to be struck first.
        var grille = kit.Grille(Center + Polar(-90, 12.4f), width: 2.8f, height: 3, yaw: -90);
        kit.StrongGong(Center + Polar(0, 10.4f), yaw: 0, SpiritType.Earth, locks[0], grille, Relay(kit, flow, "EARTH")).Named("EarthGong")
            .WhenRefused(() => waves.HasDroppedCharger() ? "VO_P0001_GongTooWeak" : "VO_P0001_FirstGong");
        kit.StrongGong(Center + Polar(-90, 13.6f), yaw: -90, SpiritType.Fire, locks[1], Relay(kit, flow, "FIRE")).Named("FireGong");
        // Plain niches set the gongs off against the busy walls.
        foreach (var yaw in (ReadOnlySpan<float>)[0, -90])
            kit.AddShell(Center + Polar(yaw, Distance - 0.3f), yaw, m =>
            {
                AddLancet(m.Lacquer(Palette.Gold, 0.2f), width: 5.4f, height: 8.9f);
                AddLancet(m.Paper(Palette.Ink).At(0, 0, -0.03f), width: 5, height: 8.5f);
            });
        flow.Add<StateMachine>(m => BuildFlow(m, waves));
        kit.Graph(m => WatchTwin(m, waves));
        BuildStartSeal(area, Center, flow).Named("RingSeal");
        kit.Talk(new(0, 1, 5), size: new(12, 4, 8), "VO_P0001_WareHall", when: ScreenText.Always, about: "WareShelf");

        // On the back of a shelf, seen only from outside the ring.
        kit.SecretTarget(Center + Polar(135, ShelfDistance + 0.6f, 3.2f), id: 1, yaw: -45);
        // Runs behind the shelves, which stand at 10.4, toward the secret at 135 degrees.
        kit.ShardTrail(Center + Polar(100, 11.4f), Center + Polar(112, 12.6f), Center + Polar(132, 12.2f));
        area.Marker("SecretView", Center + Polar(122, 13.6f));
        area.Marker("EarthGongView", Center + Polar(0, 3));
        area.Marker("FireGongView", Center + Polar(-90, 6));
    }

    static void BuildShelves(Kit kit, MobWaveManager waves)
    {
        // The shelves of each quarter stand at 24, 45 and 66 degrees, which leaves gaps of 48
        // degrees around 0, 90, 180 and 270 for the gongs, the exit and the entrance.
        for (var yaw = 0; yaw < 360; yaw += 90)
        {
            foreach (var offset in (ReadOnlySpan<int>)[24, 45, 66])
                kit.WareShelf(Center + Polar(yaw + offset, ShelfDistance), width: 3.6f, tiers: offset == 45 ? 6 : 4, yaw + offset);
            foreach (var side in Kit.Sides) kit.WaveCandle(Center + Polar(yaw + side * 14, 9.2f), waves);
        }
    }

    /// <summary>
    /// Turns an activation into an event of its own, so that the flow can tell the gongs from each other and from the seal.
    /// </summary>
    static SceneObject Relay(Kit kit, SceneObject flow, string sends) => kit.Graph(m =>
    {
        m.State("Wait").On(Kit.Activate, "Send");
        // Has no way out, so a relay passes on only its first activation.
        m.State("Send", Kit.SendEventTo(sends, flow));
    });

    static void WatchTwin(StateMachine m, MobWaveManager waves)
    {
        // Checks each frame until a twin lies on the ground, then Dropped checks until it is gone
        // and comes back here, so the twin of the next round is noticed as well.
        m.State("Carried", new Check(waves.HasDroppedCharger) { YesEvent = "DROPPED", EveryFrame = true }).On("DROPPED", "Dropped");
        m.State("Dropped", new SayInBackground { TalkId = "VO_P0001_TwinDropped", When = waves.HasDroppedCharger, PatienceSeconds = 15 },
            new Check(waves.HasDroppedCharger) { NoEvent = "GONE", EveryFrame = true }).On("GONE", "Carried");
    }

    /// <summary>The waves of a round repeat until its gong has been struck.</summary>
    static void BuildFlow(StateMachine m, MobWaveManager waves)
    {
        m.State("Wait").On(Kit.Activate, "EarthRound");
        m.State("EarthRound", new Call(() => waves.OpenPhase(0, SpiritType.Earth)),
            new SayInBackground
            {
                TalkId = "VO_P0001_FirstGong",
                When = () => waves.CurrentPhase == 0 && !waves.HasDroppedCharger(),
                Subject = "EarthGong",
            },
            new WaitTime { Seconds = BreakSeconds }).Then("Break");
        // The Earth phase is closed before the next opens, because the gong may be struck in the
        // middle of a wave.
        m.State("FireRound", new Call(waves.ClosePhase), new Call(() => waves.OpenPhase(1, SpiritType.Fire)),
            new SayInBackground { TalkId = "VO_P0001_SecondGong", When = () => waves.CurrentPhase == 1, Subject = "FireGong" },
            new WaitTime { Seconds = BreakSeconds }).Then("Break");
        // Both rounds have already waited BreakSeconds when they get here, so their first wave
        // comes after twice that time and later ones after one break.
        m.State("Break", new WaitTime { Seconds = BreakSeconds }).Then("Twin?");
        // The index counts from zero: in a phase of two waves, index 1 goes on to TwinWave and
        // index 0 sends NO.
        m.State("Twin?", new Check(() => waves.CurrentWaveIndex == waves._PhaseParams[waves.CurrentPhase].WaveCount - 1) { NoEvent = "NO" })
            .On("NO", "Wave").Then("TwinWave");
        m.State("TwinWave", [.. RunWave(waves, "OVER"),
            new SayInBackground { TalkId = "VO_P0001_TwinCharger", When = IsTwinCarried }]).On("OVER", "Break");
        m.State("Wave", RunWave(waves, "OVER")).On("OVER", "Break");
        m.State("Won", new Call(waves.ClosePhase), new SayInBackground { TalkId = "VO_P0001_WaveOver", When = ScreenText.Always });
        // These belong to the whole machine, not to one state, so a gong breaks the loop of breaks
        // and waves wherever it stands.
        m.On("EARTH", "FireRound").On("FIRE", "Won");

        // Tests the active state as well, so that the line no longer applies once the wave is
        // over.
        bool IsTwinCarried() => m.ActiveState == "TwinWave" && !waves.HasDroppedCharger();
    }
}
