using static Game.PartnerModelBinding.RecoverParts;

namespace Tests;

public sealed class PartsRecoverTests
{
    static PartsKindFlag Deprived => Partner.Instance.CurrentModelBinding.DeprivedPartsCache;

    [Theory]
    [InlineData("Prize", PartsKindFlag.Arm, PartsKindFlag.Foot | PartsKindFlag.Arm | PartsKindFlag.Eye)]
    [InlineData("Unknown", PartsKindFlag.Arm, PartsKindFlag.Foot | PartsKindFlag.Heart | PartsKindFlag.Eye)]
    [InlineData("", (PartsKindFlag)0, (PartsKindFlag)15)]
    public void A_clip_returns_the_parts_of_its_variable_or_else_its_own(string variable, PartsKindFlag own, PartsKindFlag stillLost)
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var o = SceneObject.Create("Scene");
        var table =
            o.Add(new PartsRecoverTimelineVariables { _PartsInfos = [new("", PartsKindFlag.Eye), new("Prize", PartsKindFlag.Heart)] });
        var sequence = new Sequence("Return");
        sequence.Track<PartnerPartsRecoverPlayableTrack>()
            .At(0, 0.1f, new PartnerPartsRecoverPlayable { _Parts = own, TimelineVariable = table, VariableID = variable });
        o.Add(new Director { Sequence = sequence }).Play();
        game.Run(seconds: 0.2f);
        Assert.Equal(stillLost, Deprived);
    }

    [Fact]
    public void At_the_mending_station_her_parts_turn_grey_and_are_painted_in_one_by_one()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        var paint = Partner.Instance.CurrentModelBinding.Get<PartnerPaint>()!;
        Player.Instance.Transform.Pose = game.Object("MendingStation").Transform.Pose;
        game.RightHand.Hold(Button.Grip).AimAt("MendingStation/Lever");
        game.Run(seconds: 0.6f).RightHand.Press(Button.Trigger);
        game.RunUntil(() => paint.PaintOf(PartsKind.Foot) == 0, seconds: 3);

        game.RunUntil(() => paint.PaintOf(PartsKind.Arm) > 0.5f, seconds: 12);
        Assert.Equal([1, 0], new[] { paint.PaintOf(PartsKind.Foot), paint.PaintOf(PartsKind.Heart) });

        var chain = Partner.Instance.Fetters.ChainAnimator!;
        game.RunUntil(() => chain.GetFloat("Faded") > 0.99f, seconds: 20);
        game.RunUntil(() => game.Machine("MendingStation/Flag").ActiveState == "Up", seconds: 10);
        Assert.Equal(((PartsKindFlag)0, 0), (Deprived, chain.GetFloat("Faded")));
    }
}
