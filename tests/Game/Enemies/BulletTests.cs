using static Game.HealthSystem;
using static Game.Spirit;
using static Tests.TestObjects;

namespace Tests;

public sealed class BulletTests
{
    static readonly Dictionary<string, Template> Prefabs =
        new() { ["Piper"] = BulletModel.Normal(), ["Kite"] = BulletModel.Homing(), ["Mortar"] = BulletModel.Large() };

    static Vector3 Head => Player.Instance.LookTransform!.Position;

    static GameDriver Open(Action<Kit>? build = null) => Battlefield.Open(kit =>
    {
        foreach (var (id, prefab) in Prefabs) kit.Root.Add(new BulletOrder(id, prefab, count: 1));
        build?.Invoke(kit);
    });

    static EnemyBullet Fire(string id, Vector3 from, Vector3 at, Func<BulletParamSO.Data, BulletParamSO.Data>? change = null,
        Transform? homesOn = null, bool isBerserker = false)
    {
        var manager = Map.Current!.EnemyBulletManager!;
        var launcher = At(from).Transform;
        var row = manager.ParamSO.Get(id);
        var bullet = manager.PoolManager.GetEnemyBulletPool(id)!.Rent();
        (bullet as LargeBullet)?.SetParabolicHeight(3);
        bullet.ShootBullet(launcher, launcher, at, change?.Invoke(row) ?? row, attackKind: 7, isBerserker, DamageSource.Boss, homesOn);
        return bullet;
    }

    [Theory]
    [InlineData(false, 90)]
    [InlineData(true, 85)]
    public void A_bullet_from_behind_hurts_once_marks_its_attacker_and_goes_back_to_its_pool_clean(bool isBerserker, int health)
    {
        using var game = Open();
        game.Health.SetRegenerationActive(false);
        var bullet = Fire("Piper", Head - Vector3.UnitZ * 5, Head, isBerserker: isBerserker);
        var moves = 0;
        bullet.OnMove += (_, kind) => moves += kind == 7 ? 1 : 0;
        game.RunUntil(() => !bullet.IsFlying, seconds: 2);
        Assert.Contains(game.All<EnemyPositionHint>(), hint => hint.IsTracking);
        Assert.DoesNotContain("SE_COMMON_HIT_BULLET", game.Sounds);

        var movesOfFirstShot = moves;
        game.Run(seconds: 10);
        Assert.Equal(health, game.Health.CurrentHitPoint);
        Assert.Same(bullet, Fire("Piper", new(5, 1, 0), new(5, 1, 5)));
        game.Run(seconds: 0.5f);
        Assert.True(bullet.IsFlying && movesOfFirstShot > 0 && moves == movesOfFirstShot);
    }

    [Fact]
    public void Whoever_hits_the_partner_from_out_of_view_is_marked_too()
    {
        using var game = Open();
        Partner.Instance.Teleport(Vector3.UnitZ * -4, Quaternion.Identity, Vector3.UnitZ * -6, Quaternion.Identity);
        game.Step(5);
        var neck = Partner.Instance.NeckTransform!.Position;
        Fire("Piper", neck + Vector3.UnitX * 5, neck);
        game.RunUntil(() => !game.Health.IsFullHealth, seconds: 2);
        Assert.Single(game.All<EnemyPositionHint>(), hint => hint.IsTracking);
    }

    [Fact]
    public void A_marker_that_is_taken_over_while_it_fades_stays_visible()
    {
        using var game = Open();
        var hints = game.All<EnemyPositionHint>();
        foreach (var _ in hints) AttackFromBehind();
        game.RunUntil(() => !hints[0].IsTracking, seconds: 4);
        AttackFromBehind();
        game.Run(seconds: 0.5f);
        Assert.Single(hints, hint => hint is { IsTracking: true, Object.Active: true });

        static void AttackFromBehind() => Player.Instance.OnHitInvisibleEnemyAttack(At(0, 1, -9).Transform);
    }

    [Theory]
    [InlineData("Piper", 6)]
    [InlineData("Piper", 400)]
    [InlineData("Kite", 90)]
    [InlineData("Mortar", 150)]
    public void No_bullet_passes_a_thin_wall_even_behind_a_trigger_zone(string id, float speed)
    {
        using var game = Open(kit =>
        {
            kit.Zone("Zone", new(0, 5, 7.7f), new(40, 10, 0.2f));
            kit.Put("Wall", new(0, 5, 8), 0, o => o.Add(new BoxCollider { Size = new(40, 10, 0.1f) }));
        });
        for (var i = 0; i < 8; i++)
        {
            var bullet = Fire(id, new(3, 1.5f, 2 + i * 0.37f), new(3 + i, 1.5f, 14), row => row with { Speed = speed });
            Collider? struck = null;
            bullet.OnHit += other => struck = other;
            game.RunUntil(() => struck != null, seconds: 3);
            Assert.True(struck!.Name == "Wall" && bullet.Transform.Position.Z < 8, $"{struck} at {bullet.Transform.Position}");
        }
    }

    [Fact]
    public void A_homing_bullet_needs_two_seconds_to_turn_about_at_90_degrees_a_second()
    {
        using var game = Open();
        var target = At(10, 30, 500).Transform;
        var bullet = Fire("Kite", new(10, 30, 0), default, row => row with { HomingRate = 90 }, target);
        target.Position = new(11, 30, -500);
        game.Run(seconds: 1);
        Assert.Equal(90, Maths.Angle(bullet.Transform.Forward, Vector3.UnitZ), 2f);
        game.Run(seconds: 1.1f);
        Assert.Equal(180, Maths.Angle(bullet.Transform.Forward, Vector3.UnitZ), 2f);
    }

    [Theory]
    [InlineData(0, 12, 0)]
    [InlineData(200, 12, 9)]
    [InlineData(-200, 12, 9)]
    [InlineData(200, 0, -5)]
    public void A_large_bullet_comes_down_on_its_target_at_any_altitude(float altitude, float distance, float rise)
    {
        using var game = Open();
        var from = new Vector3(100, altitude, 0);
        var to = from + new Vector3(0, rise, distance);
        var bullet = Fire("Mortar", from, to);
        var top = altitude;
        bullet.OnMove += (position, _) => top = MathF.Max(top, position.Y);
        game.RunUntil(() => Vector3.Distance(bullet.Transform.Position, to) < 0.3f, seconds: 8);
        Assert.InRange(top - altitude, 2.5f, MathF.Max(rise, 3) + 1);
    }

    [Fact]
    public void Spirits_shrink_a_large_bullet_until_it_bursts_and_the_partner_explains_it()
    {
        using var game = Open();
        var bullet = Fire("Mortar", new(5, 3, 5), new(5, 3, 15), row => row with { Speed = 0.2f });
        game.Hit(bullet, SpiritType.Fire).Run(seconds: 0.6f);
        Assert.Equal(6, bullet.Transform.LocalScale.X, 0.01f);
        Assert.True(SaveDataManager.Instance.GetCurrentUserData()!.IsFirstLargeBulletReduceFlavorPlayed);
        game.RunUntil(() => game.Sounds.Contains("VO_P0001_LargeBulletFirstShrunk_01"), seconds: 3);
        game.Hit(bullet, SpiritType.Wind).Run(seconds: 0.6f);
        Assert.Equal(3, bullet.Transform.LocalScale.X, 0.01f);
        game.Hit(bullet, SpiritType.Earth);
        Assert.False(bullet.Object.Active);

        bullet = Fire("Mortar", new(5, 3, 5), new(5, 3, 15), row => row with { Speed = 0.2f });
        Assert.Equal(9, bullet.Transform.LocalScale.X);
        game.Hit(bullet, SpiritType.Fire, isStrong: true);
        Assert.False(bullet.Object.Active);
        Assert.False(SaveDataManager.Instance.GetCurrentUserData()!.IsDisableLargeBulletFlavor);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_player_who_has_never_shot_a_large_bullet_is_told_that_he_can(bool hasShotOne)
    {
        using var game = Open(kit => kit.Spawner(new(MobSpecies.Mortar, SpiritType.Earth, new(15, 0, 15))));
        game.AwaitMob(game.The<MobSpawner>());
        if (hasShotOne) game.Hit(Fire("Mortar", new(-9, 3, 5), new(-9, 3, 15)), SpiritType.Fire, isStrong: true);
        Fire("Mortar", new(-9, 3, 5), new(-9, 0, 8));
        game.Run(seconds: 6);
        Assert.NotEqual(hasShotOne, game.Sounds.Contains("VO_P0001_LargeBulletMissed_01"));
    }

    /// <summary>He follows her advice at once, and shoots the next one before she could praise him.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void She_suggests_a_strong_spirit_again_only_if_none_has_burst_a_large_bullet(bool hasBurstOne)
    {
        using var game = Open();
        SaveDataManager.Instance.GetCurrentUserData()!.IsFirstLargeBulletReduceFlavorPlayed = true;
        Shoot().Run(seconds: 1);
        if (hasBurstOne) Shoot(isStrong: true);
        Shoot().Run(seconds: 25);
        Shoot().Run(seconds: 4);
        Assert.Equal(hasBurstOne ? 1 : 2, game.Sounds.Count(id => id == "VO_P0001_LargeBulletShrunk_01"));

        GameDriver Shoot(bool isStrong = false) => game.Hit(Fire("Mortar", new(5, 3, 5), new(5, 3, 15)), SpiritType.Fire, isStrong);
    }

    static EnemyBlastingBulletEmitter Emitter(Vector3 at)
    {
        var o = At(at);
        var emitter = o.Add(new EnemyBlastingBulletEmitter { _OriginalBlastPoint = BlastPointModel.Of() });
        emitter.Initialize("Piper", o.Transform, damage: 20, blastRange: 2);
        return emitter;
    }

    [Fact]
    public void A_blast_stays_on_its_spot_hurts_who_stands_in_it_and_reports_to_its_own_shot()
    {
        using var game = Open();
        var emitter = Emitter(new(0, 6, 3));
        var results = new List<bool>();
        emitter.ShootBullet(isPlayerTarget: true, attackKind: 0, onFinished: results.Add, offset: Vector3.UnitX);
        emitter.Transform.Position += Vector3.UnitZ * 3;
        game.RunUntil(() => results.Count == 1, seconds: 5);
        Assert.Equal(80, game.Health.CurrentHitPoint);

        emitter.ShootBullet(isPlayerTarget: true, attackKind: 0, onFinished: results.Add, offset: Vector3.UnitX * 4);
        game.Run(seconds: 5);
        Assert.Equal([true, false], results);
        Assert.Single(emitter.BlastPoints);
    }

    [Fact]
    public void A_late_bullet_does_not_set_off_the_blast_of_the_next_shot()
    {
        using var game = Open();
        var emitter = Emitter(new(5, 45, 0));
        var blasts = 0;
        emitter.OnBlastPlayed += _ => blasts++;
        emitter.ShootBullet(isPlayerTarget: true, attackKind: 0, offset: Vector3.UnitX * 5);
        game.Run(seconds: 5.2f);
        emitter.ShootBullet(isPlayerTarget: true, attackKind: 0, offset: Vector3.UnitX * 5);
        game.Run(seconds: 2);
        Assert.Contains("SE_COMMON_HIT_BULLET", game.Sounds);
        Assert.Equal(0, blasts);
    }
}
