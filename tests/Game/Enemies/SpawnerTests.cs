using static Content.MobSpecies;
using static Game.Spirit;
using static Game.Spirit.SpiritType;
using static Tests.Battlefield;
using static Tests.TestObjects;

namespace Tests;

public sealed class SpawnerTests
{
    /// <summary>Too far away to notice the player.</summary>
    static readonly Vector3 Post = new(12, 0, 15);

    static Charger AwaitCharger(GameDriver game, MobSpawner spawner)
    {
        Charger? Usable() => spawner.Object.GetAll<Charger>().Find(c => c.IsEnabled);
        game.RunUntil(() => Usable() != null, seconds: 3);
        return Usable()!;
    }

    static void UseAtOnce(Charger charger) => charger.CreateSpirit(Player.Instance.Transform, isLevelUp: false)!.Shoot(Vector3.UnitY, 16);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_kill_counts_once_however_fast_the_dropped_spirit_is_used(bool revives)
    {
        using var game = Open(kit => kit.Spawner(new(Clapper, Fire, Post) { Drops = Wind, Revives = revives }));
        var spawner = game.The<MobSpawner>();
        spawner.GetMobParamData()!.SpiritReleasedRespawnTime = 0;
        int deaths = 0, respawns = 0, kills = revives ? 3 : 1;
        spawner.OnDeath += () => deaths++;
        spawner.OnRespawn += () => respawns++;
        for (var i = 0; i < kills; i++)
        {
            game.RunUntil(() => spawner.LivingMob != null, seconds: 1);
            Kill(spawner.Mob!);
            UseAtOnce(AwaitCharger(game, spawner));
        }
        game.Run(seconds: 1);
        spawner.RequestClose();
        game.RunUntil(spawner.IsClosed, seconds: 4);
        Assert.Equal((kills, revives ? kills : 0), (deaths, respawns));
        Assert.DoesNotContain(game.All<Charger>(), c => c.Transform.Parent == spawner.Transform);
    }

    [Fact]
    public void A_mob_revives_where_its_ignored_charger_stands_and_at_its_spawner_once_the_spirit_is_shot()
    {
        using var game = Open(kit => kit.Spawner(new(Top, Fire, Post) { Drops = Earth, Revives = true }));
        var spawner = game.The<MobSpawner>();
        var mob = game.AwaitMob(spawner);
        var grave = mob.Transform.Position += Vector3.UnitX * 4;
        mob.ChangeBerserker();
        Kill(mob);
        Assert.Equal(Earth, AwaitCharger(game, spawner).SpiritType);
        Assert.False(game.Run(seconds: 19).The<MobSpawner>().Mob!.IsAlive);
        game.AwaitMob(spawner);
        Assert.True(Vector3.Distance(grave, mob.Transform.Position) < 0.1f);
        Assert.False(mob.AI.IsBerserker || mob._BerserkerEffect.Object.Active);

        Kill(mob);
        var spirit = AwaitCharger(game, spawner).CreateSpirit(Player.Instance.Transform, isLevelUp: false)!;
        PutPlayerAt(default, yaw: 200);
        Assert.False(game.Run(seconds: 25).The<MobSpawner>().Mob!.IsAlive);
        spirit.Shoot(Vector3.UnitY, 16);
        game.RunUntil(() => mob.IsAlive, seconds: 5.5f);
        Assert.InRange(Vector3.Distance(Post, mob.Transform.Position), 0, 0.1f);
        game.RunUntil(() => game.Sounds.Contains("VO_P0001_MobBackBehind_01"), seconds: 4);
    }

    [Fact]
    public void A_mob_does_not_revive_under_a_hand_that_reaches_for_its_charger()
    {
        using var game = Open(kit => kit.Spawner(new(Top, Fire, Post) { Drops = Earth, Revives = true }));
        var mob = game.AwaitMob(game.The<MobSpawner>());
        Kill(mob);
        var charger = AwaitCharger(game, game.The<MobSpawner>());
        PutPlayerAt(Post - Vector3.UnitZ * 4);
        game.RightHand.Hold(Button.Grip).AimAt(charger.Object);
        Assert.False(game.Run(seconds: 22).The<MobSpawner>().Mob!.IsAlive);
        game.RightHand.Press(Button.Trigger);
        Assert.Equal(Earth, Player.Instance.RightHandDevice.HoldSpirit?.Type);
    }

    [Fact]
    public void A_dropped_charger_stays_while_the_partner_heals_the_player()
    {
        using var game = Open(kit => kit.Spawner(new(Top, Fire, Post) { Drops = Earth, Revives = true }));
        var mob = game.AwaitMob(game.The<MobSpawner>());
        Kill(mob);
        AwaitCharger(game, game.The<MobSpawner>());
        PutPlayerAt(default, yaw: 200);
        Partner.Instance.JoinHandCure.Enabled = false;
        Partner.Instance.SetJoiningPlayerHand(Const.LeftOrRight.Left, Player.Instance.Transform);
        Assert.False(game.Run(seconds: 25).The<MobSpawner>().Mob!.IsAlive);
        Partner.Instance.SetJoiningPlayerHand(Const.LeftOrRight.Left, null);
        game.RunUntil(() => mob.IsAlive, seconds: 22);
    }

    [Fact]
    public void No_mob_appears_inside_a_crate_a_charger_or_the_player()
    {
        using var game = Open(kit =>
        {
            kit.Crate(new(6, 0, 6), size: 1.4f);
            kit.Charger(new(-6, 0, 6), Fire);
            kit.Wall(new(-7.2f, 0, 6), width: 8, yaw: 90);
            foreach (var at in new Vector3[] { new(6.2f, 0, 6), new(-6, 0, 6), default })
                kit.Spawner(new(Mortar, Fire, at)).Object.SetActive(false);
        });
        var found = new Collider?[4];
        foreach (var spawner in game.All<MobSpawner>())
            for (var i = 0; i < 10; i++)
            {
                spawner.SpawnMob();
                var mob = spawner.Mob!;
                var centre = mob.Transform.Position + Vector3.UnitY;
                Assert.Equal(0, Physics.OverlapSphere(centre, mob.ColliderRadius, found, Layers.Mask("Default", "Pointable", "Player")));
                Assert.True(centre.X > -7.2f);
            }
    }

    [Fact]
    public void A_mob_that_comes_back_stays_where_it_appears()
    {
        using var game = Open(kit => kit.Spawner(new(Clapper, Fire, new Vector3(0, 0, 12), Yaw: 180)));
        game.Health.SetInvincibleMode(true);
        var spawner = game.The<MobSpawner>();
        var mob = game.AwaitMob(spawner);
        var post = mob.Transform.Position += Vector3.UnitX * 5;
        PutPlayerAt(new Vector3(5, 0, 5));
        game.RunUntil(() => Vector3.Distance(mob.Transform.Position, post) > 3, seconds: 20);
        Kill(mob);
        PutPlayerAt(new Vector3(-18, 0, -18));
        game.Run(seconds: 3);
        spawner.SpawnMob();
        mob = game.AwaitMob(spawner);
        game.Run(seconds: 4);
        Assert.InRange(Vector3.Distance(mob.Transform.Position, spawner.Transform.Position), 0, 1);
    }

    [Fact]
    public void A_missing_row_or_charger_pool_is_logged_and_closes_the_spawner()
    {
        using var game = Open(kit => kit.Spawner(new(Clapper, Fire, Post)));
        game.Expect("MobID[Nobody]").Expect("Windのプールは存在しません").Expect("Windのチャージャープールがマップに存在しません");
        var unknown = MobSpawnerModel.Add(SceneObject.Create("Unknown"), "Nobody");
        var dropper = MobSpawnerModel.Add(At(-Post), MobTable.Id(Clapper, Fire, Wind, revives: true));
        Kill(game.AwaitMob(dropper));
        game.RunUntil(dropper.IsClosed, seconds: 3);
        Assert.False(unknown.Object.Active);
        Assert.Equal(3, game.Errors.Count());
    }

    static GameDriver OpenWaves(out MobWaveManager waves)
    {
        var game = Open(kit =>
        {
            MobSpawnerModel.AddWaves(kit.Put("Waves", Vector3.UnitZ * 8), radius: 6, [Piper, Clapper, Top, Kite], new(2, 3), new(1, 1));
            kit.WaveCandle(new(6, 0, 0), kit.Root.GetAll<MobWaveManager>()[0]);
            kit.Charger(new(-3, 0, -3), Fire, "First");
            kit.Charger(new(3, 0, -3), Fire, "Second");
        });
        game.Health.SetInvincibleMode(true);
        waves = game.The<MobWaveManager>();
        return game;
    }

    static List<Mob> Living(GameDriver game) => game.All<Mob>().FindAll(m => m is { IsAlive: true, Object.Active: true });

    [Fact]
    public void Waves_take_turns_get_shorter_and_only_the_last_drops_the_required_charger()
    {
        using var game = OpenWaves(out var waves);
        var notices = 0;
        waves.SetWaveFinishListener(secondsAgo: 3, () => notices++);
        waves.OpenPhase(0, Wind);
        waves.OpenWave();
        var first = Living(game.Run(seconds: 16.5f)).ConvertAll(m => m.MobParamData);
        Assert.Equal(Enum.GetValues<SpiritType>(), first.Select(row => row.WeakSpiritType).Order());
        var wax = game.Object("Wax").Get<MeshRenderer>()!.WorldBounds;
        Assert.InRange(wax.Size.Y, 0.6f, 0.9f);
        Assert.Equal(wax.Max.Y, game.Object("Flame").Transform.Position.Y, 0.01f);
        Assert.True(notices == 0 && first.DistinctBy(row => row.Species).Count() == 3 && !first.Exists(row => row.DropCharger));
        game.RunUntil(() => waves.IsWaveClosed, seconds: 7);
        Assert.Equal((1, 1, 16f), (notices, waves.CurrentWaveIndex, waves.CurrentWaveTime));

        waves.OpenWave();
        var second = Living(game.Step());
        Assert.Equal(3, second.Count);
        var dropper = Assert.Single(second, m => m.MobParamData.DropCharger);
        second.ForEach(Kill);
        Assert.False(waves.HasDroppedCharger());
        var charger = AwaitCharger(game, dropper.Spawner!);
        Assert.Equal((Wind, true), (charger.SpiritType, waves.HasDroppedCharger()));
        UseAtOnce(charger);
        game.RunUntil(() => waves.IsWaveClosed, seconds: 5);
        Assert.Equal((1, 0, false), (notices, waves.CurrentWaveIndex, waves.HasDroppedCharger()));
    }

    [Fact]
    public void A_strong_spirit_enrages_the_open_wave_and_a_new_phase_starts_afresh()
    {
        using var game = OpenWaves(out var waves);
        waves.OpenPhase(0, Fire);
        waves.OpenWave();
        game.RightHand.Hold(Button.Grip).AimAt("First");
        game.Run(seconds: 0.5f).RightHand.Press(Button.Trigger).AimAt("Second");
        Assert.DoesNotContain(Living(game.Run(seconds: 0.5f)), m => m.AI.IsBerserker);
        game.RightHand.Press(Button.Trigger);
        Assert.Equal(3, Living(game).Count(m => m.AI.IsBerserker));
        game.Run(seconds: 8);

        waves.ClosePhase();
        waves.OpenPhase(1, Earth);
        game.RunUntil(() => waves.IsWaveClosed, seconds: 3);
        waves.OpenWave();
        Assert.Equal(Earth, Assert.Single(Living(game.Run(seconds: 3))).MobParamData.DeadPopSpiritType);
        Assert.Equal(20, waves.CurrentWaveTime);
    }

    [Fact]
    public void A_fight_bars_the_route_until_it_is_won_and_stays_won_after_a_resume()
    {
        using var game = GameDriver.Enter("Ch3_Map6");
        var fight = game.The<Fight>();
        Kill(game.AwaitMob(fight.Spawners[0]));
        Assert.Equal("Off", game.Run(seconds: 4).Machine("FoldingScreen").ActiveState);
        foreach (var spawner in fight.Spawners[1..]) Kill(spawner.Mob!);
        Assert.Equal("On", game.Run(seconds: 4).Machine("FoldingScreen").ActiveState);

        Player.Instance.Transform.Position = game.Object("Area4/PlayerStart").Transform.PointToWorld(Vector3.UnitZ * 2);
        game.Run(seconds: 1).Kill().ContinueFirstSlot("Ch3_Map6");
        Assert.Equal("On", game.Run(seconds: 3).Machine("FoldingScreen").ActiveState);
        Assert.Empty(Living(game));
    }

    [Fact]
    public void Ten_map_changes_in_the_middle_of_fights_leave_nothing_behind()
    {
        using var game = Open(kit => kit.Fight([], [.. MobSpecies.All.Select((species, i) =>
            new Foe(species, Fire, new(i * 2.5f - 7.5f, 0, 9)) { Drops = Wind })]));
        var sources = new HashSet<AudioSource>();
        Audio.Started += source => sources.Add(source);
        bool IsMobHeard() => sources.Any(source => source.IsPlaying && source.Clip!.Name.StartsWith("SE_MOB"));
        (int, int, int) Census() => (game.All<Mob>().Count, game.All<EnemyBullet>().Count, game.All<Charger>().Count);
        var first = Census();
        for (var i = 0; i < 10; i++)
        {
            game.Health.SetInvincibleMode(true);
            Kill(Living(game.Run(seconds: 1 + i * 0.3f))[i % 7]);
            game.Run(seconds: 2).GoTo(Id);
            Assert.Equal(first, Census());
            Assert.DoesNotContain(game.All<EnemyBullet>(), b => b.Object.Active);
            Assert.DoesNotContain(game.All<Charger>(), c => c.Object.Active);
        }
        game.RunUntil(IsMobHeard).GoTo(Const.MainMapID).Run(seconds: 2);
        Assert.Equal((0, 0, 0), Census());
        Assert.False(IsMobHeard());
    }
}
