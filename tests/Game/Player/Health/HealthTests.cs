using static Game.HealthSystem.DamageSource;

namespace Tests;

/// <summary>The health that player and partner share, alone in a scene.</summary>
public sealed class HealthTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Scene(scene => scene.Create("Health", o =>
        o.Add(new GameHealth { _HealthSystem = o.Add(new HealthSystem { _HasRegeneration = true }) })));

    /// <summary>The events raised: the health after each change, and each hit.</summary>
    readonly List<string> _events = [];

    public HealthTests()
    {
        Health.OnHPChanged += (hp, rate, _) => _events.Add($"{hp}");
        Health.OnHitPlayer += (damage, _, hit) => _events.Add($"player -{damage}");
        Health.OnHitPartner += (damage, _, hit) => _events.Add($"partner -{damage}");
        Health.OnDeath += () => _events.Add("dead");
    }

    public void Dispose() => _game.Dispose();

    GameHealth Health => _game.The<GameHealth>();
    HealthSystem System => Health._HealthSystem;

    bool Hit(
        float damage, HealthSystem.DamageSource source = HealthSystem.DamageSource.Mob, bool ignoreShield = false,
            string message = GameHealth.MessageHitPlayer) =>
        System.Damage(damage, source, Vector3.Zero, Quaternion.Identity, ignoreShield, message);

    [Theory]
    [InlineData(30, Boss, false, 90, "90, player -10")]
    [InlineData(30, Gimmick, false, 70, "70, player -30")]
    [InlineData(30, Boss, true, 70, "70, player -30")]
    [InlineData(1, HealthSystem.DamageSource.Mob, false, 99.6667f, "99, player -0")]
    [InlineData(500, Boss, false, 0, "0, player -166, dead")]
    public void Shield_mode_cuts_boss_and_mob_damage_to_a_third(
        float damage, HealthSystem.DamageSource source, bool ignoreShield, float left, string events)
    {
        Health.IsShieldMode = true;
        Assert.True(Hit(damage, source, ignoreShield));
        Assert.Equal(left, Health.CurrentHitPoint, 0.0001f);
        Assert.Equal(events, string.Join(", ", _events));
    }

    [Fact]
    public void Invincibility_after_a_hit_lasts_half_a_second_and_does_not_block_a_kill()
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
        Assert.Equal("90, player -10, 80, partner -10, dead", string.Join(", ", _events));

        Health.Cure(40);
        Assert.True(Health.IsAlive() && !Health.IsHealthy && !Health.IsHeavyWound);
    }

    [Fact]
    public void Regeneration_starts_ten_seconds_after_a_hit_at_one_point_a_second()
    {
        Hit(60);
        _events.Clear();
        _game.Run(seconds: 9.9f);
        Assert.Empty(_events);
        _game.Run(seconds: 3.2f);
        Assert.Equal("41, 42, 43", string.Join(", ", _events));

        // Holding hands boosts regeneration for a while; then the normal rate returns.
        Health.SetBoostedRegen(boostTime: 2, hpPerSec: 10);
        _game.Run(seconds: 4);
        Assert.Equal(65, Health.CurrentHitPoint, 0.3f);

        Health.SetRegenerationActive(false);
        _game.Run(seconds: 2);
        Assert.Equal(65, Health.CurrentHitPoint, 0.3f);
    }

    [Fact]
    public void Effects_are_chosen_by_remaining_health_and_by_damage()
    {
        var gong = SceneObject.Create("Gong", o => o.Add<HealthSystem>(s =>
        {
            s._RemainHPEffects.Add(new() { HP = 25, EffectRoot = o.Child("Dying") });
            s._RemainHPEffects.Add(new() { HP = 50, EffectRoot = o.Child("Hurt") });
            s._HitEffects.Add(new() { Damage = 5, EffectRoot = o.Child("Scratch") });
            s._HitEffects.Add(new() { Damage = 100, EffectRoot = o.Child("Blow") });
        }));
        Assert.Equal("", Shown());
        Assert.Equal("Scratch", ShownAfter(5));
        Assert.Equal("Hurt Blow", ShownAfter(50));
        Assert.Equal("Dying Blow", ShownAfter(25));

        string ShownAfter(float damage)
        {
            gong.Get<HealthSystem>()!.Damage(damage, HealthSystem.DamageSource.Mob, hitPos: default, hitDir: default,
                ignoreShieldMode: false, message: null);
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
    public void The_hit_voice_is_chosen_by_remaining_health(float? hp, float chosen)
    {
        GradualHitEffectData.HitVoiceInfo[] voices = [new() { Hp = 100 }, new() { Hp = 50 }, new() { Hp = 25 }];
        Assert.Equal(chosen, GradualHitEffectData.GetHitVoice(voices, hp)!.Hp);
    }
}
