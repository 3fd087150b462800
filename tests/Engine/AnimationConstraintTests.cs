/*
 * Checks how a ParentConstraint places its object from weighted sources, offsets, its own weight
 * and its lock. At makes posts along the X axis, and Loop.Step or Steps lets the constraint act
 * before the pose is compared.
 */
namespace Tests;

public sealed class AnimationConstraintTests : EngineFixture
{
    static Transform At(float x, float yaw = 0)
    {
        var it = SceneObject.Create("Post").Transform;
        it.SetPose(new Vector3(x, 0, 0), Maths.Euler(0, yaw, 0));
        return it;
    }

    [Fact]
    public void A_constraint_follows_its_living_sources_by_weight_and_stays_put_without_any()
    {
        Transform near = At(0, 90), far = At(4, 90), lamp = At(9);
        var constraint = lamp.Object.Add<ParentConstraint>();
        Loop.Step();
        Assert.Equal(9, lamp.Position.X);

        constraint.AddSource(near);
        constraint.Sources[0].TranslationOffset = new Vector3(0, 2, 1);
        constraint.Sources[0].RotationOffset = new Vector3(0, 30, 0);
        Loop.Step();
        // The offset is turned with the source: at a yaw of 90 its Z of 1 becomes X, so (0, 2, 1)
        // lands at (1, 2, 0), and the yaw is 90 + 30 = 120.
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 2, 0), lamp.Position), 4);
        Assert.Equal(120, lamp.Euler.Y, 2);

        // A fresh source drops the offsets and has weight 1, so with far at weight 3 the mean is
        // (1 * 0 + 3 * 4) / 4 = 3.
        constraint.Sources[0] = new ConstraintSource(near);
        constraint.AddSource(far, 3);
        Loop.Step();
        Assert.Equal(3, lamp.Position.X, 4);

        near.Object.Destroy();
        far.Object.Destroy();
        Loop.Step();
        Assert.Equal(3, lamp.Position.X, 4);
    }

    [Fact]
    public void A_lower_weight_blends_towards_the_initial_pose_and_a_lock_freezes_the_object()
    {
        Transform source = At(4, 80), sign = At(2);
        var constraint = sign.Object.Add<ParentConstraint>(c => c.AddSource(source));
        constraint.Weight = 0.5f;
        // Several steps tell the initial pose from the current one: blending from the initial 2
        // towards 4 stays at 3, while blending from the last result would creep on to 3.5 and
        // 3.75.
        Steps(3);
        Assert.Equal((3, 40), (MathF.Round(sign.Position.X, 3), MathF.Round(sign.Euler.Y, 2)));

        constraint.Locked = true;
        source.Position = Vector3.Zero;
        Loop.Step();
        // Without the lock the object would now be at (2 + 0) / 2 = 1.
        Assert.Equal(3, sign.Position.X, 3);
    }
}
