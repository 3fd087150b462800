namespace Content;

/// <summary>
/// The last short step onto a goal. The game moves the root; this behaviour measures how far, so that the clip can place the feet.
/// </summary>
sealed class ShortStep : StateBehaviour
{
    public const float Seconds = 0.8f;
    public const string OffsetX = "ShortStep.X", OffsetZ = "ShortStep.Z";

    public static AnimationClip Clip(KeyPose stance) => new KeyClip(stance).Hold(Seconds)
        .With(static (p, c) => Footwork.Step(p, c, p.Phase, new Vector3(p[OffsetX], 0, p[OffsetZ]), p["Common_ShortLocoFaceAngle"],
            (FootPose)p["Common_ShortLocoFootPose"])).Once();

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        var toGoal = ShortLocomotionAgent.GetGoal(animator).Position - animator.Transform.Position;
        var offset = animator.Transform.DirectionToLocal(toGoal.Flat());
        animator.SetFloat(OffsetX, offset.X);
        animator.SetFloat(OffsetZ, offset.Z);
    }
}
