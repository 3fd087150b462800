using static Content.FigureClips;

namespace Content;

/// <summary>The animator controller of NPCs that idle, walk and look around, and the layers that all figures share.</summary>
public static class FigureController
{
    /// <summary>The floats that lip sync writes, and the curves in which the lip layer passes them on to the face.</summary>
    internal static readonly string[] LipParameters = [.. "AIUEO".Select(v => $"Common_Lip_{v}")],
        VowelCurves = [.. "AIUEO".Select(v => $"Face.{v}")];

    public static readonly AnimatorController Walker = MakeWalker();

    static AnimatorController MakeWalker()
    {
        var controller = new AnimatorController("Walker")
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
            .To("lookRound").Over(0.4f);
        body.State("lookRound", LookAround)
            .To("Locomotion").When("Common_IsLocomotion").Over(0.2f)
            .To("idle").Over(0.4f);
        body.State("FixedTurnL", TurnLeft).To("idle");
        body.State("FixedTurnR", TurnRight).To("idle");
        body.State("death", Die).Tagged("Death");
        body.Group("Locomotion").State("Locomotion", Locomotion).WithSpeed(Cadence)
            .To("idle").Unless("Common_IsLocomotion").Over(0.25f);
        return controller.WithFaceAndBreath();
    }

    /// <summary>
    /// Adds the layers above the base layer: breathing, "Face Layer" with a trigger "Face_…" for each mood, and "Lip Layer".
    /// While the face layer is idle, the face is the one that the body's clip asks for.
    /// </summary>
    public static AnimatorController WithFaceAndBreath(this AnimatorController controller)
    {
        controller.Curves(FacePose.Curves).Curves(VowelCurves).Curves(FigureControls.Exertion)
            .Floats(LipParameters).Triggers("Common_ForceFacialIdle");
        controller.AdditiveLayer("Breath Layer").State("breathe", Breathe).WithSpeed(BreathRate);

        var face = controller.Layer("Face Layer");
        face.State("idle").Tagged("Idle").With(() => new ResetOnEnter("Common_ForceFacialIdle"));
        foreach (var (mood, pose) in FacePose.Moods)
        {
            face.TriggeredState($"Face_{mood}", mood.ToString(), new AnimationClip(6, pose.WriteTo), then: null, fade: 0.2f)
                .With(() => new ResetOnEnter("Common_ForceFacialIdle"))
                .To("idle").When("Common_ForceFacialIdle").Over(0.3f)
                .To("idle").Over(0.8f);
        }

        controller.Layer("Lip Layer").State("speak", new AnimationClip(1, p =>
        {
            for (var i = 0; i < VowelCurves.Length; i++) p.SetCurve(VowelCurves[i], p[LipParameters[i]]);
        }).Looping());
        return controller;
    }
}
