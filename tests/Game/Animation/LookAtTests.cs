using static Game.LookAtSystem;

namespace Tests;

/// <summary>A figure stands at the origin, facing +z.</summary>
public sealed class LookAtTests : IDisposable
{
    readonly GameDriver _game = Gym.Play(scene => scene.Create("Yard", o =>
        new Kit(o, Palette.Of(1)).Keeper(Vector3.Zero, 0, PartnerAnimator.Controller)));

    LookAtSystem System => _game.The<LookAtSystem>("Keeper");
    IKManager IK => _game.The<IKManager>("Keeper/Model");
    float HeadYaw => IK.FBBIK!.Head.Rotation.Yaw();

    public void Dispose() => _game.Dispose();

    static Transform At(float yaw, float height = 1.4f) =>
        SceneObject.Create("Target", o => o.Transform.Position = Maths.Euler(0, yaw, 0).Rotate(new Vector3(0, height, 3))).Transform;

    [Fact]
    public void The_highest_layer_wins_and_a_stale_handle_changes_nothing()
    {
        var right = System.SetLookAt("Right", At(50), LayerName.Base);
        var replaced = System.SetLookAt("Old", At(0), LayerName.Action);
        var left = System.SetLookAt("Left", At(-50), LayerName.Action);
        Assert.False(System.SetTarget(replaced, null));
        System.ResetLayer(replaced);
        _game.Run(seconds: 2);
        Assert.InRange(HeadYaw, -55, -30);

        System.SetTarget(left, null);
        _game.Run(seconds: 3);
        Assert.InRange(HeadYaw, -8, 8);

        System.ResetLayer(left);
        _game.Run(seconds: 2);
        Assert.InRange(HeadYaw, 30, 55);

        System.CurrentLookAtTarget!.Object.Destroy();
        _game.Run(seconds: 3);
        Assert.False(System.IsTargetExists(right));
        Assert.InRange(HeadYaw, -8, 8);
    }

    [Fact]
    public void Bones_without_an_animator_reach_a_steady_pose_and_raise_the_post_update()
    {
        var updates = 0;
        var turret = SceneObject.Create("Turret", o =>
        {
            var lookAt = o.Add<AdvancedLookAtIK>();
            lookAt.solver.SetChain(spine: null, o.Child("Barrel").Transform, eyes: null, o.Transform);
            lookAt.PostUpdate += () => updates++;
            o.Add<IKManager>();
        });
        turret.Get<IKManager>()!.SetLookAtTarget(At(60, height: 0), continueTime: 0);
        _game.Run(seconds: 5);
        Assert.Equal(30, turret.Transform.Find("Barrel")!.Rotation.Yaw(), 0.5f);
        Assert.Equal(300, updates);
    }

    [Theory]
    [InlineData(100, true, 100)]
    [InlineData(100, false, -260)]
    [InlineData(-170, null, -170)]
    public void A_look_point_goes_round_the_commanded_side_at_a_distance(float toYaw, bool? isClockwise, float expectedTurn)
    {
        var path = new LookAtPointPath("Head");
        Vector3 point = At(0).Position, target = At(toYaw, height: 2).Position;
        path.CreatePath(System.Transform, point, target, angularMaxSpeed: 90, angularAccel: 90, yMaxSpeed: 0.6f, isClockwise);
        var turn = 0f;
        for (var time = 0f; time < path.TotalTime; time += Clock.Step)
        {
            var before = point;
            path.Update(ref point, speed: 0.6f, target);
            turn += MathUtils.SignedAngleY(before, point);
            Assert.Equal(3, point.Flat().Length(), 0.01f);
        }
        Assert.Equal(expectedTurn, turn, 1f);
        Assert.Equal(0, Vector3.Distance(point, target), 0.05f);
    }

    [Fact]
    public void She_glances_at_a_sub_target_and_back()
    {
        Transform main = At(0), sub = At(40);
        IK.SetLookAtTarget(main, continueTime: 0);
        IK.SetSubLookAtTarget(sub, Vector3.Zero, rate: 0.5f, continueTime: 0);
        _game.Run(seconds: 0.9f);
        Assert.Equal(main, IK.SmoothLookAt.Target);
        _game.RunUntil(() => IK.SmoothLookAt.Target == sub).RunUntil(() => IK.SmoothLookAt.Target == main);
    }

    [Fact]
    public void An_arm_aims_from_the_animation_event_on_and_is_released()
    {
        var target = At(-30, height: 2.5f);
        var arm = IK._AimIKLeft!;
        IK.SetAimTarget(left: true, target, Vector3.Zero, transitionTime: 0.3f, waitAnimEvent: true);
        _game.Run(seconds: 0.5f);
        Assert.False(arm.Enabled);

        IK.Get<Animator>()!.SetTrigger("Common_PointingStartL");
        _game.Run(seconds: 1);
        Assert.Equal(0, Maths.Angle(arm.Tip.Position - arm.Bone.Position, target.Position - arm.Bone.Position), 0.5f);
        IK.SetAimTarget(left: true, null, Vector3.Zero, transitionTime: 0.3f, waitAnimEvent: false);
        _game.Run(seconds: 0.4f);
        Assert.False(arm.Enabled);
    }

    [Fact]
    public void A_state_overrides_the_look_weights_until_it_is_left()
    {
        var animator = IK.Get<Animator>()!;
        var controller = new AnimatorController("Bowing").Bools("Bow");
        var layer = controller.Layer("Base Layer");
        layer.State("idle").To("bow").When("Bow");
        layer.State("bow").With(() => new LookAtIKWeight
        {
            _OverwriteData =
            [
                new()
                {
                    PartsFlag = LookAtIKWeightManager.OverwriteInfo.OverwritePartsFlag.All,
                    Operation = LookAtIKWeightManager.OverwriteInfo.OverwriteOperation.AlwaysZero,
                },
            ],
        }).To("idle").Unless("Bow");
        animator.Controller = controller;
        System.SetLookAt("Look", At(50), LayerName.Base);
        animator.SetBool("Bow", true);
        _game.Run(seconds: 2);
        Assert.Equal(0, HeadYaw, 0.1f);
        animator.SetBool("Bow", false);
        _game.Run(seconds: 1);
        Assert.InRange(HeadYaw, 30, 55);
    }
}
