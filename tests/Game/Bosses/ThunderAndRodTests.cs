namespace Tests;

/// <summary>Thunder strikes, rods and posts without a boss.</summary>
public sealed class ThunderAndRodTests
{
    [Fact]
    public void A_strike_hurts_once_whoever_stands_in_its_warning_and_a_restart_ends_the_running_one()
    {
        var beside = Vector3.UnitX * 1.9f;
        BossTigerThunder thunder = null!;
        SceneObject place = null!;
        using var game = Battlefield.Open(kit =>
        {
            place = kit.Put("Place", default);
            thunder = ThunderStrike.Build(kit.Put("Strike", default));
        });
        var events = new List<string>();
        game.Health.OnHitPlayer += (damage, _, _) => events.Add($"{damage}");
        thunder.ImpactThunderEvent += _ => events.Add("impact");
        thunder.EndThunderEvent += _ => events.Add("end");

        for (var i = 0; i < 2; i++)
        {
            thunder.StartThunder(null, i == 0 ? place.Transform : null, beside, noticeTime: 1, blankTime: 0.5f, strikeDamage: 9, null);
            Assert.InRange(beside.X, 0, thunder._GroundWarningAreaEffect.Get<MeshRenderer>()!.WorldBounds.Size.X / 2);
            game.Run(seconds: 1.4f);
            Assert.Equal((i == 0, i == 1), (thunder._LongNoticeEffect.Active, thunder._ShortNoticeEffect.Active));
        }
        Assert.Equal(["end"], events);
        while (!thunder._GroundAttackTriggerDispatcher.Object.Active)
        {
            Assert.True(thunder.IsActiveNotice);
            game.Step();
        }
        Assert.False(thunder.IsActiveNotice);
        game.RunUntil(() => !thunder.Object.ActiveSelf);
        Assert.Equal(["9", "end", "end", "impact"], events.Order());
    }

    [Fact]
    public void A_rod_drains_its_post_which_switches_its_targets_off_until_it_has_recharged()
    {
        using var game = Battlefield.Open(kit =>
            kit.LightningRod(new(0, 0, 6), kit.LightningPost(new(4, 0, 8), rechargeSeconds: 6, kit.Lamp(new(6, 0, 8)))));
        Assert.Equal("On", game.Run(seconds: 0.5f).Machine("Lamp").ActiveState);
        Assert.NotNull(game.Object("Lamp").GetInChildren<PointLight>());

        game.RightHand.Hold(Button.Grip).AimAt("LightningRod").Press(Button.Trigger);
        Assert.Equal("Off", game.Run(seconds: 0.5f).Machine("Lamp").ActiveState);
        Assert.Null(game.Object("Lamp").GetInChildren<PointLight>());
        Assert.False(game.Run(seconds: 3).The<LightningReflector>().Object.Active);
        Assert.Equal("On", game.Run(seconds: 3).Machine("Lamp").ActiveState);
    }
}
