namespace Tests;

public sealed class BowTests
{
    /// <summary>The fetters already lie on the stand; a shutter can block the line of fire.</summary>
    static TalkStage Range(bool isBlocked = false)
    {
        var stage = new TalkStage(kit =>
        {
            kit.BowStand(TalkStage.FettersAt, kit.ArrowTarget(new(1, 0, 25), yaw: 0, kit.Lamp(new(4, 0, 25))));
            if (isBlocked) kit.Shutter(new(1, 0, 20), width: 3, height: 3);
        });
        stage.Game.Machine("BowStand").Send(Kit.Activate);
        return stage;
    }

    static bool IsHit(TalkStage stage) => stage.Game.Machine("Lamp").ActiveState == "On";

    [Fact]
    public void She_waits_for_a_clear_line_and_her_arrow_sticks_in_the_bullseye()
    {
        using var stage = Range(isBlocked: true);
        stage.Game.Run(seconds: 10);
        Assert.Equal(["BowBlocked"], stage.Said);

        stage.Game.Machine("Shutter").Send(Kit.Activate);
        stage.Game.RunUntil(() => IsHit(stage), seconds: 15);
        stage.WaitUntilIdle();
        var arrow = stage.Partner._PartnerArrowManager!._PartnerArrows[0];
        Assert.InRange(Vector3.Distance(arrow.Tip.Position, stage.Game.Object("ArrowTarget").Transform.Position), 0, 0.1f);
        Assert.Null(stage.Partner.PartnerBow!.CurrentAttachedTransform);
        Assert.False(stage.Partner.IsGimmickOperating || stage.Partner.PartnerBow.IsCharged);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_a_spirit_hits_the_target_she_says_how_to_hit_it_unless_she_already_stands_there(bool isOnStand)
    {
        var stand = isOnStand ? TalkStage.FettersAt : new Vector3(-4, 0, 5);
        using var stage = new TalkStage(kit => kit.BowStand(stand, kit.ArrowTarget(new(1, 0, 25), yaw: 0)));
        stage.Game.Run(seconds: 1);
        ShootAtTarget(stage);
        stage.Game.Run(seconds: 4);
        Assert.Equal(isOnStand ? [] : ["HintBowStand"], stage.Said.Where(line => line.StartsWith("Hint")));
    }

    /// <summary>A hint waits while the player holds a spirit, so it often falls due with the shot that she answers.</summary>
    [Theory]
    [InlineData(4.8f)]
    [InlineData(5.8f)]
    public void A_hint_and_her_answer_to_a_shot_are_one_line_when_they_coincide(float shotAfterSeconds)
    {
        using var stage = new TalkStage(kit =>
        {
            kit.BowStand(new(-4, 0, 5), kit.ArrowTarget(new(1, 0, 25), yaw: 0));
            kit.Hint(default, size: new(100), "VO_P0001_HintBowStand", afterSeconds: 5, when: ScreenText.Always);
        });
        stage.Game.Run(shotAfterSeconds);
        ShootAtTarget(stage);
        stage.Game.Run(seconds: 4);
        Assert.Single(stage.Said, "HintBowStand");
    }

    static void ShootAtTarget(TalkStage stage)
    {
        var target = stage.Game.Object("ArrowTarget");
        var hit = new Collision { Own = target.Get<Collider>()!, Other = target.Get<Collider>()! };
        target.Get<SpiritCollisionController>()!.InvokeSpiritEvent(new(Spirit.SpiritType.Wind, false, Vector3.UnitZ, default, 0, hit));
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(1.5f)]
    [InlineData(3.1f)]
    public void An_interrupted_shot_costs_no_arrow_and_is_tried_again(float seconds)
    {
        using var stage = Range();
        stage.Game.RunUntil(() => stage.Partner.IsGimmickOperating, seconds: 15).Run(seconds);
        stage.Occupy(seconds: 0.5f);
        stage.Game.Run(seconds: 0.3f);
        Assert.Equal(("Busy", false), (stage.Partner.AI.CurrentChain?.Name, stage.Partner.IsGimmickOperating));

        stage.Game.RunUntil(() => IsHit(stage), seconds: 15);
        Assert.Equal(2, stage.Partner._PartnerArrowManager!.RemainingArrowsCount);
    }

    [Fact]
    public void Arrows_run_out_come_back_on_a_reset_and_survive_a_change_of_costume()
    {
        using var stage = new TalkStage();
        var (partner, arrows) = (stage.Partner, stage.Partner._PartnerArrowManager!);
        stage.Game.Expect("既に矢を手に持っています。").Expect("矢の残り本数がありません。");
        foreach (var costume in (int[])[1, 2, 0])
        {
            partner.SetCostume(costume, keepMasks: true);
            stage.Run(new ShowPartnerBowAndArrow { IsShow = true });
            Assert.All(arrows._PartnerArrows,
                a => Assert.True(a.Object.Active && a.Transform.IsSelfOrDescendantOf(partner.TorsoTransform)));
            for (var i = 0; i < 3; i++)
            {
                Assert.True(arrows.TakeArrow(partner.Transform));
                Assert.False(arrows.TakeArrow(partner.Transform));
                partner.RequestShootArrow(null, power: 10);
                stage.Game.Step(3);
                Assert.Equal(10, Vector3.Dot(arrows._PartnerArrows[i]._Rigidbody.Velocity, partner.Transform.Forward), tolerance: 0.5f);
            }
            Assert.False(arrows.TakeArrow(partner.Transform));
            Assert.Equal(-1, arrows.CurrentTakeArrowIndex);
        }
    }
}
