using static Content.FigureClips;

namespace Content;

/// <summary>The states of people who stand about, walk and look round.</summary>
public static class FigureController
{
    public static readonly AnimatorController Walker = MakeWalker("Walker");

    /// <summary>The same states again, for somebody who can do more.</summary>
    internal static AnimatorController MakeWalker(string name)
    {
        var it = new AnimatorController(name)
            .Floats(Speed, StrafeSpeed, Direction)
            .Ints("Common_FixedTurn")
            .Bools("Common_IsLocomotion")
            .Triggers("Common_Death")
            .Curves(FootContact);

        var body = it.Layer("Base Layer");
        body.AnyState.To("death").When("Common_Death").Over(0.2f);
        body.State("idle", Idle).Tagged("Idle")
            .To("Locomotion").When("Common_IsLocomotion").Over(0.2f)
            .To("FixedTurnL").When("Common_FixedTurn", -1)
            .To("FixedTurnR").When("Common_FixedTurn", 1)
            .To("lookRound").After(2.5f).Over(0.4f);
        body.State("lookRound", LookRound)
            .To("Locomotion").When("Common_IsLocomotion").Over(0.2f)
            .To("idle").Over(0.4f);
        body.State("FixedTurnL", TurnLeft).To("idle");
        body.State("FixedTurnR", TurnRight).To("idle");
        body.State("death", Die).Tagged("Death");
        body.Group("Locomotion").State("Locomotion", Locomotion).Paced(Cadence)
            .To("idle").Unless("Common_IsLocomotion").Over(0.25f);
        return it;
    }
}
