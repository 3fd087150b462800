using Game.Effect;

namespace Tests;

/// <summary>The visual and audio feedback for the shared health.</summary>
public sealed class HealthFeedbackTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public void Dispose() => _game.Dispose();

    static Player Player => Player.Instance;
    float Gauge => _game.The<HPGauge>()._HPGaugeRenderer.Values.Float("_HPRate");
    bool IsSeen(string effect) => Overlay.Enabled && Overlay.Values.IsKeywordOn(effect);
    MeshRenderer Overlay => _game.The<PlayerEyeEffectManager>()._EyeEffectMeshRenderer!;

    [Fact]
    public void The_gauge_falls_at_once_and_rises_late()
    {
        Player.DamagePlayer(30, HealthSystem.DamageSource.Mob);
        _game.Run(seconds: 0.2f);
        Assert.Equal(1 - 0.72f * 0.2f, Gauge, 0.02f);
        _game.Run(seconds: 0.35f);
        Player.DamagePlayer(20, HealthSystem.DamageSource.Mob);
        _game.Run(seconds: 0.4f);
        Assert.Equal(0.5f, Gauge, 0.0001f);

        _game.Health.Cure(20);
        _game.Run(seconds: 0.9f);
        Assert.Equal(0.5f, Gauge, 0.0001f);
        _game.Run(seconds: 1.1f);
        Assert.Equal(0.5f + 0.12f, Gauge, 0.01f);

        Player.DamagePlayer(70, HealthSystem.DamageSource.Mob);
        _game.Run(seconds: 1.5f);
        Assert.Equal(0, Gauge);
        _game.Health.Recover();
        Assert.Equal(1, Gauge);
    }

    [Fact]
    public void The_gauge_floats_between_player_and_partner_and_comes_back_to_its_hand()
    {
        var gauge = _game.The<HPGauge>();
        Player.DetachHPGauge(true);
        _game.Run(seconds: 1);
        Assert.True(Vector3.Distance(gauge._DetachRoot.Position, gauge.GetDetachPosition()) < 0.01f);
        Partner.Instance.Transform.Position += Vector3.UnitX;
        _game.Run(seconds: 1);
        Assert.True(Vector3.Distance(gauge._DetachRoot.Position, gauge.GetDetachPosition()) < 0.01f);

        Player.DetachHPGauge(false);
        _game.Step();
        Player.LeftHandDevice.Reset();
        Assert.True(gauge._DetachRoot.Parent == gauge.Transform && gauge._DetachRoot.LocalPosition == Vector3.Zero);
    }

    [Fact]
    public void A_hit_flashes_briefly_and_the_low_health_effect_stays_until_healed()
    {
        _game.Step();
        Assert.False(Overlay.Enabled);
        for (var i = 0; i < 2; i++)
        {
            Player.DamagePlayer(10, HealthSystem.DamageSource.Mob);
            _game.Step(2);
            Assert.True(IsSeen("HIT_EFFECT_ON") && Overlay.Values.Float("HitStrength") > 0.5f);
            _game.Run(seconds: 0.5f);
            Assert.True(!IsSeen("HIT_EFFECT_ON") && IsSeen("HP_EFFECT_ON"));
        }
        Assert.Equal(2, _game.Sounds.Count(s => s == "SE_PLY_DAMAGE_MIDDLE"));
        Partner.Instance.DamagePartner(10, HealthSystem.DamageSource.Mob);
        Assert.Contains("SE_PTN_DAMAGE_MIDDLE", _game.Sounds);
        Assert.Equal(70, _game.Health.CurrentHitPoint);
        _game.Run(seconds: 0.5f);

        _game.Health.Recover();
        _game.Step();
        Assert.False(Overlay.Enabled);
    }

    [Fact]
    public void The_overlay_is_drawn_only_while_an_effect_is_visible()
    {
        var eyes = Player.EyeEffect;
        eyes.SetScreenFade(0.5f, Color.Black);
        Assert.Equal(0.735f, Overlay.Values.Float("BlackOutFade"), 0.001f);
        eyes.SetOverrideScreenColor(Color.White.WithAlpha(0.2f), enable: true);
        eyes.SetLinkEffect(0.3f);
        _game.Step();
        Assert.True(IsSeen("BLACK_OUT_FADE") && IsSeen("LINK_EFFECT_ON"));

        eyes.SetBlackOutFade(0.00005f);
        eyes.SetLinkEffect(0);
        _game.Step();
        Assert.True(Overlay.Enabled && !IsSeen("BLACK_OUT_FADE"));
        eyes.SetOverrideScreenColor(Color.White, enable: false);
        _game.Step();
        Assert.False(Overlay.Enabled);
    }

    [Fact]
    public void A_marker_points_to_an_attacker_behind_the_player_until_that_one_is_seen()
    {
        var hints = _game.The<EnemyPositionHintController>();
        var behind = Attacker(0, -5);
        var beside = Attacker(-5, 0);
        Player.OnHitInvisibleEnemyAttack(behind);
        Player.OnHitInvisibleEnemyAttack(behind);
        Player.OnHitInvisibleEnemyAttack(beside);
        _game.Step(2);
        Assert.Equal([(1f, 180f), (0.25f, 90f)], hints._Hints.Where(h => h.IsTracking)
            .Select(h => (h._Animator.GetFloat("MarkSize"), MathF.Round(MathF.Abs(Maths.DeltaAngle(0, h.Transform.LocalEuler.Z))))));
        var markOfLeftOne = hints._Hints.Single(h => h.TrackingTarget == beside)._Animator.Bones[0].Position;
        Assert.InRange(Player.FaceTransform!.PointToLocal(markOfLeftOne).X, -1, -0.3f);

        _game.Head.Turn(yaw: -90);
        _game.Step(2);
        Assert.Same(behind, Assert.Single(hints._Hints, h => h.IsTracking).TrackingTarget);
        _game.Run(seconds: 3.3f);
        Assert.DoesNotContain(hints._Hints, h => h.Object.Active);

        static Transform Attacker(float x, float z) =>
            SceneObject.Create("Attacker", o => o.Transform.Position = Player.Transform.Position + new Vector3(x, 1.6f, z)).Transform;
    }
}
