namespace Tests;

public sealed class TalkSubjectTests
{
    static Partner Partner => Partner.Instance;

    [Fact]
    public void A_hint_about_a_thing_comes_with_a_turn_and_a_pointing_arm()
    {
        SceneObject hint = null!, plate = null!;
        using var yard = new PartnerYard(kit =>
        {
            plate = kit.Plate(new(5, 0, 9), mass: 5);
            plate.Name = "FirstPlate";
            hint = kit.Graph(m =>
            {
                m.State("Say", PartnerLines.Say("VO_P0001_HintFirstPlate", ScreenText.Always, about: "FirstPlate")).Then("Said");
                m.State("Said");
            });
            hint.SetActive(false);
        });
        yard.Game.Run(seconds: 1);
        hint.SetActive(true);
        yard.Game.RunUntil(() => GoalYard.IsIn("pointingLoop"), seconds: 5).Run(seconds: 1);
        var toPlate = plate.Transform.Position - Partner.Transform.Position;
        Assert.InRange(Maths.Angle(Partner.Transform.Forward, toPlate.Flat()), 0, 70);
        string[] hands = [Partner.LeftHandBone, Partner.RightHandBone];
        var arms = hands.Select(hand => Partner.SkeletonRoot.FindBone(hand)!.Position - Partner.NeckTransform.Position);
        Assert.InRange(arms.Min(arm => Maths.Angle(arm, toPlate)), 0, 35);
        yard.WaitUntilAtEase();
        Assert.Single(yard.Game.Sounds, id => id.StartsWith("VO_P0001_HintFirstPlate"));
    }
}
