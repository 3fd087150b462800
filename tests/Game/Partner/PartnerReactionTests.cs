namespace Tests;

public sealed class PartnerReactionTests
{
    static Partner Partner => Partner.Instance;

    static PartnerThreatObject Threat(float x, float z, int value = 1) => SceneObject.Create("Threat", o =>
    {
        o.Transform.Position = new Vector3(x, 1.35f, z);
        o.Add(new PartnerThreatObject { ThreatValue = value, _ReactionDistance = 20, UseTurn = true });
    }).Get<PartnerThreatObject>()!;

    [Fact]
    public void She_turns_to_a_threat_grows_nervous_then_guards_and_calms_down_when_it_is_gone()
    {
        using var yard = new GoalYard();
        var threat = Threat(0, 13);
        yard.Game.RunUntil(() => GoalYard.IsIn("Nervous"), seconds: 3);
        Assert.Equal(0, Maths.Angle(Partner.Transform.Forward, Vector3.UnitZ), 1f);

        threat.Transform.Position = new Vector3(0, 1.35f, 7.9f);
        yard.Game.RunUntil(() => GoalYard.IsIn("Guard"), seconds: 2);
        threat.Transform.Position = new Vector3(0, 1.35f, 8.05f);
        yard.Game.Run(seconds: 1);
        Assert.True(GoalYard.IsIn("Guard"));

        threat.Object.Destroy();
        yard.Game.RunUntil(Partner.IsIdle, seconds: 2);
        Assert.Null(Partner.ThreatController.TopThreatObject);
    }

    [Fact]
    public void She_looks_at_the_strongest_threat_in_sight_also_after_a_reset()
    {
        using var yard = new GoalYard(build: kit => kit.Wall(new(4, 0, 3), 3, 3, yaw: 90));
        Threat(6, 3, value: 10);
        Threat(-2, 3);
        var strong = Threat(-6, 0, value: 3);
        yard.Game.Step(2);
        Assert.Equal(strong.Transform, Partner.LookAtSystem.CurrentLookAtTarget);

        Partner.SetCostume(1, keepMasks: true);
        yard.Game.RunUntil(() => GoalYard.IsIn("Guard"), seconds: 3);
        Assert.Equal(strong.Transform, Partner.IK.SmoothLookAt.Target);

        yard.Wound(80);
        yard.Game.Step(2);
        Assert.NotEqual(strong.Transform, Partner.LookAtSystem.CurrentLookAtTarget);
    }

    [Fact]
    public void Shot_with_spirits_she_flinches_turns_to_the_player_and_protests()
    {
        using var yard = new GoalYard(build: kit => kit.Charger(new(-2, 0, 3), Spirit.SpiritType.Fire));
        Partner.ForceResetTurnToPlayer(false);
        Partner.SetLookAtPlayerEnabled(true);
        Partner.Transform.Rotation = Quaternion.Identity;
        for (var shot = 0; shot < 2; shot++)
        {
            yard.Bot.Use("Charger");
            yard.Bot.Wait(0.3f);
            yard.Bot.Use(Partner.Name);
            yard.Bot.Wait(() => Partner.Animator.Current().IsNamed("spiritReactionStart"), 2);
        }
        yard.Bot.Wait(() => Partner.AI.CurrentCommand?.Name == "Reaction", 6);
        yard.Bot.Wait(Partner.IsIdle, 6);
        Assert.Equal(0, Maths.Angle(Partner.Transform.Forward, -Vector3.UnitZ), 2f);
        Assert.Equal(0, Vector3.Distance(Partner.Transform.Position, new Vector3(0, 0, 3)), 0.05f);
        Assert.Single(yard.Game.Sounds, id => id.StartsWith("VO_P0001_Spirit", StringComparison.Ordinal));
    }

    [Fact]
    public void A_flinch_that_cannot_start_in_time_is_dropped()
    {
        using var yard = new GoalYard();
        Partner.SetLookAtPlayerEnabled(true);
        yard.Bot.PullIn("Fetters");
        Partner.Get<PartnerSpiritReaction>()!.RequestPartnerReaction();
        Assert.Single(Partner.AI.CommandQueue);
        yard.Bot.Wait(0.6f);
        Assert.Empty(Partner.AI.CommandQueue);
    }

    [Fact]
    public void While_she_watches_the_player_her_eyes_wander_to_things_around_her()
    {
        using var yard = new PartnerYard(kit => kit.Gong(new(-4, 0, 2), yaw: 0, Spirit.SpiritType.Fire));
        Partner.SetLookAtPlayerEnabled(true);
        var looks = new Dictionary<Transform, int>();
        for (var frame = 0; frame < 1800; frame++, yard.Game.Step())
            if (Partner.IK.SmoothLookAt.Target is { } target) looks[target] = looks.GetValueOrDefault(target) + 1;
        var atPlayer = looks[Player.Instance.LookTransform!];
        Assert.InRange(atPlayer, 1000, 1750);
        Assert.True(looks.Count > 1);
    }
}
