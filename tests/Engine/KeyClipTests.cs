namespace Tests;

public sealed class KeyClipTests : EngineFixture
{
    const string Left = "Arm_L_1", Right = "Arm_R_1";

    readonly ControlRig _rig = new((p, c) =>
    {
        p.Translate(Left, c[0].X, 0, 0);
        p.Translate(Right, c[1].X, 0, 0);
    });

    public KeyClipTests()
    {
        _rig.Add(new RigControl(Left) { LagSeconds = 0.1f });
        _rig.Add(new RigControl(Right) { IsExact = true, MirrorSigns = -Vector3.One });
    }

    [Fact]
    public void A_misspelt_control_is_an_error() => Assert.Throws<ArgumentException>(() => _rig.Rest.With("Arm_L_2", 1));

    [Theory]
    [InlineData(KeyEase.Smooth, false, false)]
    [InlineData(KeyEase.Anticipate, true, false)]
    [InlineData(KeyEase.Overshoot, false, true)]
    public void Only_inexact_controls_draw_back_or_overshoot(KeyEase ease, bool drawsBack, bool overshoots)
    {
        var frames = Play(new KeyClip(_rig.Rest).To(_rig.Rest.With(Left, 1).With(Right, 1), 1, ease).Once());
        Assert.Equal((drawsBack, overshoots), (frames.Min(f => f.Left) < -0.02f, frames.Max(f => f.Left) > 1.02f));
        Assert.All(frames, frame => Assert.InRange(frame.Right, 0, 1));
        Assert.Equal((1, 1), frames[^1]);
    }

    [Fact]
    public void An_additive_layer_moves_a_mirrored_pose_further()
    {
        var mirrored = new KeyClip(_rig.Rest).To(_rig.Rest.With(Left, 2), 1).Mirrored().Once();
        Assert.Equal((0, -1.5f), Play(mirrored, additive: new AnimationClip(1, p => p.Translate(Right, 0.5f, 0, 0)))[^1]);
    }

    static List<(float Left, float Right)> Play(AnimationClip clip, AnimationClip? additive = null)
    {
        var controller = new AnimatorController("Arms");
        controller.Layer("Base Layer").State("clip", clip);
        controller.AdditiveLayer("Additive").State("clip", additive);
        var animator = SceneObject.Create("Arms").Add<Animator>();
        Transform left = animator.Bone(Left), right = animator.Bone(Right);
        animator.Controller = controller;
        return [.. Enumerable.Range(0, 70).Select(_ =>
        {
            Loop.Step();
            return (left.LocalPosition.X, right.LocalPosition.X);
        })];
    }
}
