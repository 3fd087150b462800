using static Game.Spirit;

namespace Tests;

/// <summary>Fights on Normal, played with mouse and keyboard within a human's limits.</summary>
public sealed class FairnessTests
{
    public static TheoryData<string> AllSpecies => [.. MobSpecies.All.Select(s => s.Name)];

    static GameDriver Against(string[] species, ulong seed = 1) => Battlefield.Open(kit =>
    {
        Battlefield.AddChargers(kit);
        kit.Fight([], [.. species.Select((name, i) => new Foe(Battlefield.Species(name), (SpiritType)i, new(i * 5 - 5, 0, 10)))]);
    }, seed);

    [Theory]
    [MemberData(nameof(AllSpecies))]
    public void A_human_beats_three_of_a_species_with_health_to_spare(string species)
    {
        using var game = Against([species, species, species]);
        game.UseDesktopControls();
        var human = new HumanPlayer(game);
        var fight = game.The<Fight>();
        Assert.True(human.Fight(() => fight.IsWon, seconds: 60));
        Assert.InRange(human.LowestHealth, 40, 100);
    }

    /// <summary>The median of five games, because luck can make one three times as long as another.</summary>
    [Theory]
    [InlineData("Clapper", "Clapper", "Clapper")]
    [InlineData("Kite", "Kite", "Kite")]
    [InlineData("Clapper", "Piper", "Piper")]
    [InlineData("Top", "Piper", "Kite")]
    [InlineData("Cart", "Kite", "Cart")]
    [InlineData("Mask", "Piper", "Piper")]
    public void A_player_who_only_stands_beside_the_partner_and_heals_loses_to_three_mobs(params string[] species)
    {
        var seconds = new float[5];
        for (var i = 0; i < seconds.Length; i++)
        {
            using var game = Against(species, seed: (ulong)i + 1);
            Partner.Instance.Teleport(Vector3.UnitX, Quaternion.Identity, Vector3.UnitX * 2, Quaternion.Identity);
            var human = new HumanPlayer(game) { IsDodging = false };
            var start = Clock.Now;
            while (human.IsAlive && Clock.Now < start + 90) human.Cure();
            seconds[i] = Clock.Now - start;
        }
        Array.Sort(seconds);
        Assert.InRange(seconds[seconds.Length / 2], 15, 60);
    }

    [Theory]
    [InlineData(ControlScheme.Headset)]
    [InlineData(ControlScheme.Desktop)]
    public void A_wounded_human_goes_to_the_partner_and_is_cured(ControlScheme controls)
    {
        using var game = Battlefield.Open(_ => { });
        if (controls != ControlScheme.Headset) game.UseDesktopControls();
        Assert.True(GetCured(game));
        Assert.True(game.Health.IsFullHealth && Player.Instance.RightHandDevice.IsHoldingDevice);
    }

    static bool GetCured(GameDriver game)
    {
        Battlefield.PutPlayerAt(new(-10, 0, -12));
        game.Health.SetRegenerationActive(false);
        Player.Instance.DamagePlayer(60, HealthSystem.DamageSource.Mob);
        return new HumanPlayer(game).Cure();
    }

    [Fact]
    public void A_wave_waits_while_the_player_is_cured()
    {
        using var game = Battlefield.Open(kit =>
            MobSpawnerModel.AddWaves(kit.Put("Waves", new(14, 0, 14)), radius: 2, [MobSpecies.Mortar], new MobWaveManager.PhaseParam()));
        var waves = game.The<MobWaveManager>();
        waves.OpenPhase(0, SpiritType.Fire);
        waves.OpenWave();
        var start = Clock.Now;
        Assert.True(GetCured(game));
        var wavePassed = (1 - waves.TimeLeftFraction) * waves.CurrentWaveTime;
        Assert.InRange(Clock.Now - start - wavePassed, 5, 7);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(7)]
    [InlineData(9)]
    [InlineData(13)]
    [InlineData(14)]
    [InlineData(17)]
    public void The_first_wave_of_the_story_leaves_half_of_the_health_to_a_newcomer_who_watches_it(ulong seed)
    {
        using var game = GameDriver.Enter("Ch6_Map2", seed);
        game.UseDesktopControls();
        var seal = game.Object("CandleSeal").Transform;
        Partner.Instance.Teleport(seal.PointToWorld(Vector3.UnitX), Quaternion.Identity, seal.Position, Quaternion.Identity);
        Battlefield.PutPlayerAt(seal.PointToWorld(Vector3.UnitZ * -3.5f));
        var flow = game.Machine("WaveFlow");
        game.RunUntil(() => flow.ActiveState == "Wave", seconds: 10);

        var newcomer = new HumanPlayer(game) { IsDodging = false };
        newcomer.LookAt(() => Partner.Instance.TorsoTransform.Position);
        newcomer.Wait(seconds: 12);
        newcomer.Fight(() => flow.ActiveState == "Won");
        Assert.InRange(newcomer.LowestHealth, 50, 80);
    }

    static GameDriver EnterArena(string lever, out HumanPlayer human)
    {
        var game = GameDriver.Enter("Test_Gimmicks").FailOnWarnings();
        game.UseDesktopControls();
        Player.Instance.Transform.Pose = game.Step(5)
            .Object("Arena").Transform.PoseToWorld(new Pose(new(0, 0, -11.5f), Quaternion.Identity));
        human = new HumanPlayer(game);
        human.Wait(seconds: 8);
        Assert.Equal(MobSpecies.All.Length, game.All<MobSpawner>().Count(s => s.LivingMob != null));
        Assert.DoesNotContain(game.Sounds, s => s.StartsWith("SE_MOB_VOICE"));

        human.WaitUntil(static () => false, seconds: 1, watching: game.Object(lever));
        human.PullTrigger();
        return game;
    }

    [Fact]
    public void A_human_beats_all_kinds_at_once_in_the_arena()
    {
        using var game = EnterArena("LooseLever", out var human);
        var left = game.Object("Arena/Mobs").GetAll<MobSpawner>();
        foreach (var spawner in left) spawner.OnDeath += () => left.Remove(spawner);
        Assert.True(human.Fight(() => left.Count == 0, seconds: 120), $"{left.Count} left, health {game.Health.CurrentHitPoint}");

        // The next fight begins without the chargers of this one.
        game.Machine("ArenaFlow").Send("LOOSE");
        game.Run(seconds: 3);
        Assert.DoesNotContain(game.All<MobSpawner>(), static spawner => spawner.HasDroppedCharger);
    }

    [Fact]
    public void A_human_outlasts_the_waves_of_the_arena_and_gets_their_charger()
    {
        using var game = EnterArena("WavesLever", out var human);
        var waves = game.The<MobWaveManager>();
        Assert.True(human.Fight(() => waves.Object.GetInChildren<Charger>() != null, seconds: 120));
    }
}
