namespace Tests;

public sealed class TransformTests : EngineFixture
{
    [Fact]
    public void Setting_one_axis_leaves_the_others()
    {
        var cart = SceneObject.Create("Cart").Transform;
        cart.Rotation = Maths.Euler(0, 90, 0);
        var crate = cart.Object.Child("Crate").Transform;
        crate.SetEulerAngles(0, 40, 20);
        crate.SetEulerAnglesX(30);
        Assert.Equal(0, Vector3.Distance(new(30, 40, 20), crate.Euler), 3);
        crate.AddLocalScaleY(0.5f);
        Assert.Equal(new Vector3(1, 1.5f, 1), crate.LocalScale);

        crate.SetPosition(4, 5, 6);
        crate.AddPositionZ(1);
        Assert.Equal(0, Vector3.Distance(new(4, 5, 7), crate.Position), 4);
        crate.SetParentAndReset(SceneObject.Create("Shelf", o => o.Transform.Position = new(9, 0, 0)).Transform);
        Assert.Equal((new Vector3(9, 0, 0), Vector3.One), (crate.Position, crate.Scale));
    }

    [Fact]
    public void CopyTransform_follows_or_drives_its_target_in_the_chosen_phase()
    {
        var leader = SceneObject.Create("Leader").Transform;
        var inStep = Copy<CopyTransform>(c => c._TargetTransform = leader);
        var late = Copy<LateCopyTransform>(c =>
        {
            c._TargetTransform = leader;
            c._Timing = CopyTransform.CopyTiming.Late;
        });
        var driven = SceneObject.Create("Driven").Transform;
        var driver = Copy<CopyTransform>(c =>
        {
            c._TargetTransform = driven;
            c._Operation = CopyTransform.CopyOperation.To;
        });
        driver.Position = new(0, 3, 0);

        leader.Object.Add<Mover>();
        Loop.Step();
        Loop.Step();
        Assert.Equal((1, 2, 3), (inStep.Position.X, late.Position.X, driven.Position.Y));
        leader.Object.Destroy();
        Loop.Step();
        Assert.Empty(Errors);

        Copy<CopyTransform>(c =>
        {
            c._TargetType = CopyTransform.TargetType.Player;
            c._BoneName = "Head";
        });
        Loop.Step();
        Assert.Contains("[CopyTransform](Copy) : 指定されたプレイヤーの骨がありません", Errors);
        Errors.Clear();

        static Transform Copy<T>(Action<T> set) where T : CopyTransform, new() => SceneObject.Create("Copy", o => o.Add(set)).Transform;
    }

    /// <summary>One metre a frame.</summary>
    sealed class Mover : Component
    {
        protected override void Step() => Transform.AddPositionX(1);
    }
}
