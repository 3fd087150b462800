using static Content.FigureClips;

namespace Content;

/// <summary>Animator controller for NPCs that idle, walk and look around.</summary>
public static class FigureController
{
    public static readonly AnimatorController Walker = MakeWalker("Walker");

    /// <summary>Builds a fresh copy that the caller can extend with more states.</summary>
    internal static AnimatorController MakeWalker(string name)
    {
        var controller = new AnimatorController(name)
            .Floats(Speed, StrafeSpeed, Direction)
            .Ints("Common_FixedTurn")
            .Bools("Common_IsLocomotion")
            .Triggers("Common_Death")
            .Curves(FootContact);

        var body = controller.Layer("Base Layer");
        body.AnyState.To("death").When("Common_Death").Over(0.2f);
        body.State("idle", Idle).Tagged("Idle")
            .To("Locomotion").When("Common_IsLocomotion").Over(0.2f)
            .To("FixedTurnL").When("Common_FixedTurn", -1)
            .To("FixedTurnR").When("Common_FixedTurn", 1)
            .To("lookRound").After(2.5f).Over(0.4f);
        body.State("lookRound", LookAround)
            .To("Locomotion").When("Common_IsLocomotion").Over(0.2f)
            .To("idle").Over(0.4f);
        body.State("FixedTurnL", TurnLeft).To("idle");
        body.State("FixedTurnR", TurnRight).To("idle");
        body.State("death", Die).Tagged("Death");
        body.Group("Locomotion").State("Locomotion", Locomotion).WithSpeed(Cadence)
            .To("idle").Unless("Common_IsLocomotion").Over(0.25f);
        return controller;
    }
}
