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
            var spring = bone.Add(new SpringBone { Child = tip, BoneAxis = -Vector3.UnitY, Colliders = [ball] });
            o.Add(new SpringManager { SpringBones = [spring] });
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
}
