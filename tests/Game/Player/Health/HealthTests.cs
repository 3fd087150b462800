using static Game.HealthSystem.DamageSource;

namespace Tests;

/// <summary>The health that player and partner share, alone in a scene.</summary>
public sealed class HealthTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Scene(scene => scene.Create("Health", o =>
        o.Add(new GameHealth { _HealthSystem = o.Add(new HealthSystem { _HasRegeneration = true }) })));

    /// <summary>What the game was told: the health after each change, and each hit.</summary>
    readonly List<string> _told = [];

    public HealthTests()
    {
        Health.OnHPChanged += (hp, rate, _) => _told.Add($"{hp}");
        Health.OnHitPlayer += (damage, _, hit) => _told.Add($"player -{damage}");
        Health.OnHitPartner += (damage, _, hit) => _told.Add($"partner -{damage}");
        Health.OnDeath += () => _told.Add("dead");
    }

    public void Dispose() => _game.Dispose();

    GameHealth Health => _game.The<GameHealth>();
    HealthSystem System => Health._HealthSystem;

    bool Hit(float damage, HealthSystem.DamageSource source = Mob, bool ignoreShield = false, string message = GameHealth.MessageHitPlayer) =>
        System.Damage(damage, source, Vector3.Zero, Quaternion.Identity, ignoreShield, message);

    [Theory]
    [InlineData(30, Boss, false, 90, "90, player -10")]
    [InlineData(30, Gimmick, false, 70, "70, player -30")]
    [InlineData(30, Boss, true, 70, "70, player -30")]
    [InlineData(1, Mob, false, 99.6667f, "99, player -0")]
    [InlineData(500, Boss, false, 0, "0, player -166, dead")]
    public void Behind_a_shield_bosses_and_mobs_hurt_a_third(float damage, HealthSystem.DamageSource source, bool ignoreShield, float left, string told)
    {
        Health.IsShieldMode = true;
        Assert.True(Hit(damage, source, ignoreShield));
        Assert.Equal(left, Health.CurrentHitPoint, 0.0001f);
        Assert.Equal(told, string.Join(", ", _told));
    }

    [Fact]
    public void A_hit_shields_from_the_next_for_half_a_second_but_not_from_the_end()
    {
        Assert.True(Hit(10));
        _game.Run(seconds: 0.3f);
        Assert.False(Hit(10));
        _game.Run(seconds: 0.3f);
        Assert.True(Hit(10, message: GameHealth.MessageHitPartner));

        Health.SetInvincibleMode(true);
        Health.Kill();
        Assert.True(Health.IsAlive());
        Health.SetInvincibleMode(false);
        Health.Kill();
        Health.Kill();
        Assert.False(Hit(10));
        _game.Run(seconds: 20);
        Assert.Equal("90, player -10, 80, partner -10, dead", string.Join(", ", _told));

        Health.Cure(40);
        Assert.True(Health.IsAlive() && !Health.IsHealthy && !Health.IsHeavyWound);
    }

    [Fact]
    public void Wounds_heal_ten_seconds_after_the_last_one_a_point_a_second()
    {
        Hit(60);
        _told.Clear();
        _game.Run(seconds: 9.9f);
        Assert.Empty(_told);
        _game.Run(seconds: 3.2f);
        Assert.Equal("41, 42, 43", string.Join(", ", _told));

        // Holding hands heals faster for a while, and then it goes on as before.
        Health.SetBoostedRegen(boostTime: 2, hpPerSec: 10);
        _game.Run(seconds: 4);
        Assert.Equal(65, Health.CurrentHitPoint, 0.3f);

        Health.SetRegenerationActive(false);
        _game.Run(seconds: 2);
        Assert.Equal(65, Health.CurrentHitPoint, 0.3f);
    }

    [Fact]
    public void What_is_shown_goes_by_how_much_is_left_and_how_hard_the_blow_was()
    {
        var gong = SceneObject.Create("Gong", o => o.Add<HealthSystem>(s =>
        {
            s._RemainHPEffects.AddRange([new() { HP = 25, EffectRoot = o.Child("Dying") }, new() { HP = 50, EffectRoot = o.Child("Hurt") }]);
            s._HitEffects.AddRange([new() { Damage = 5, EffectRoot = o.Child("Scratch") }, new() { Damage = 100, EffectRoot = o.Child("Blow") }]);
        }));
        Assert.Equal("", Shown());
        Assert.Equal("Scratch", ShownAfter(5));
        Assert.Equal("Hurt Blow", ShownAfter(50));
        Assert.Equal("Dying Blow", ShownAfter(25));

        string ShownAfter(float damage)
        {
            gong.Get<HealthSystem>()!.Damage(damage, Mob, default, default, false, null);
            _game.Run(seconds: 1);
            return Shown();
        }

        string Shown() => string.Join(' ', gong.Transform.Children.Where(c => c.Object.Active).Select(c => c.Object.Name));
    }

    [Theory]
    [InlineData(30f, 50f)]
    [InlineData(10f, 25f)]
    [InlineData(60f, 100f)]
    [InlineData(null, 100f)]
    public void The_cry_fits_the_health_that_is_left(float? hp, float chosen)
    {
        GradualHitEffectData.HitVoiceInfo[] voices = [new() { Hp = 100 }, new() { Hp = 50 }, new() { Hp = 25 }];
        Assert.Equal(chosen, GradualHitEffectData.GetHitVoice(voices, hp)!.Hp);
    }
}
