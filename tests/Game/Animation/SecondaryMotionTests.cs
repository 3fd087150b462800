namespace Tests;

public sealed class SecondaryMotionTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Scene(_ => { });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_spring_bone_trails_behind_settles_and_stays_out_of_a_collider()
    {
        Transform tip = null!;
        var ball = SceneObject.Create("Ball", o => o.Transform.Position = new Vector3(10, 0, 0))
            .Add(new SpringCapsuleCollider { Radius = 0.1f, Height = 0.1f });
        var model = SceneObject.Create("Model", o =>
        {
            var bone = o.Child("Bone");
            tip = bone.Child("Tip", t => t.Transform.LocalPosition = -Vector3.UnitY * 0.3f).Transform;
            o.Add(new SpringManager
            {
                SpringBones = [bone.Add(new SpringBone { Child = tip, BoneAxis = -Vector3.UnitY,
                Colliders = [ball] })]
            });
        }).Transform;
        _game.Step();
        model.Position = new Vector3(0.1f, 0, 0);
        _game.Step();
        Assert.InRange(tip.Position.X, 0, 0.02f);
        _game.Run(seconds: 3);
        Assert.Equal(0.1f, tip.Position.X, 0.001f);

        ball.Transform.Position = new Vector3(0.05f, -0.3f, 0);
        _game.Run(seconds: 1);
        Assert.Equal(0.15f, Vector3.Distance(tip.Position, ball.Transform.Position), 0.01f);
    }

    [Theory]
    [InlineData(SubBone.RotationAxis.Y, 0.5f, 30)]
    [InlineData(SubBone.RotationAxis.Y, -1, -60)]
    [InlineData(SubBone.RotationAxis.None, 1, 0)]
    public void A_sub_bone_takes_its_share_of_a_twist(SubBone.RotationAxis axis, float weight, float expected)
    {
        var target = SceneObject.Create("Target").Transform;
        var bone = SceneObject.Create("Sub").Add(new SubBone { TargetBone = target, RotateY = new(axis, weight) });
        target.LocalEuler = new Vector3(0, 60, 0);
        _game.Step();
        Assert.Equal(expected, bone.Transform.Rotation.Yaw(), 0.1f);
    }

    [Fact]
    public void Cloth_swings_at_a_steady_pace_but_drops_its_weight_on_a_jump()
    {
        var o = SceneObject.Create("Skirt");
        var panel = o.Child("Panel").Transform;
        var cloth = o.Add(new Cloth { Bones = [panel] });
        o.Add(new ClothController { _Cloth = cloth, _Bones = [new(o.Transform)] });
        Move(0.2f, frames: 20);
        Assert.Equal(1, cloth.BlendWeight);
        Assert.InRange(panel.PointToWorld(cloth.Hem).Z - o.Transform.Position.Z, -0.2f, -0.05f);

        Move(-0.2f, frames: 1);
        Assert.Equal(0, cloth.BlendWeight);
        Move(0, frames: 14);
        Assert.Equal(1, cloth.BlendWeight);

        void Move(float metres, int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                o.Transform.Position += Vector3.UnitZ * metres;
                _game.Step();
            }
        }
    }

    [Theory]
    [InlineData(4, 30)]
    [InlineData(5, 30)]
    [InlineData(12, 10)]
    [InlineData(40, 2)]
    public void An_animator_is_stepped_at_the_rate_of_its_distance_band(float metres, float fps) =>
        Assert.Equal(fps,
            new AnimatorFPSController { _FPSDistanceMap = [new(5, 30), new(15, 10), new(20, 2)] }.GetTargetFPS(metres * metres));

    [Fact]
    public void A_state_writes_its_parameter_only_from_a_listed_state_and_after_a_pending_reset()
    {
        var controller = new AnimatorController("Test").Ints("Go", "Value");
        var layer = controller.Layer("Base Layer");
        layer.State("listed").To("writer").When("Go", 2);
        layer.State("other").To("writer").When("Go", 2);
        layer.State("writer")
            .With(() => new SetAnimatorParameter { _ParameterName = "Value", _IntValue = 7, _ConditionalStateNameList = ["listed"] })
            .To("other").When("Go", 1);
        var animator = SceneObject.Create("Model").Add(new Animator { Controller = controller });
        var checker = animator.Object.Add<AnimatorParameterDelayChecker>();
        checker.AddParameter(new() { Parameter = AnimatorParameter.Int("Value", 1, 0) });
        Assert.Equal(0, ValueAfter(go: 2));
        checker.DelayParameters.Clear();
        Assert.Equal(7, ValueAfter(go: 2));

        animator.SetInt("Value", 0);
        ValueAfter(go: 1);
        Assert.Equal(0, ValueAfter(go: 2));

        int ValueAfter(int go)
        {
            animator.SetInt("Go", go);
            _game.Run(seconds: 0.5f);
            return animator.GetInt("Value");
        }
    }
}
