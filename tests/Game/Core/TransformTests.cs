/*
 * Checks the helpers that change a transform one axis at a time, the components that copy one
 * transform to another, and the lookup of extra tags. Objects are built directly in the engine
 * that EngineFixture provides, and Loop.Step moves it one frame where components have to run.
 * Parents are turned or moved away from the origin, so that a mix-up of world and local values
 * shows in the result.
 */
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
        // Compares by distance, since angles read back from a rotation carry rounding errors.
        Assert.Equal(0, Vector3.Distance(new(30, 40, 20), crate.Euler), 3);
        crate.AddLocalScaleY(0.5f);
        // Add works on top of the present value: 1 + 0.5 gives 1.5, and the other axes stay at 1.
        Assert.Equal(new Vector3(1, 1.5f, 1), crate.LocalScale);

        crate.SetPosition(4, 5, 6);
        crate.AddPositionZ(1);
        Assert.Equal(0, Vector3.Distance(new(4, 5, 7), crate.Position), 4);
        // The crate had a scale of 1.5 and a place of its own. After the reset it must sit exactly
        // on its new parent, at 9, 0, 0 with scale 1.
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

        // The mover is added after the copies. In the second frame the leader goes from 1 to 2:
        // the copy in step has read 1 before the move, while the late one reads 2 after it. The
        // driven object takes its height of 3 from the driver.
        leader.Object.Add<Mover>();
        Loop.Step();
        Loop.Step();
        Assert.Equal((1, 2, 3), (inStep.Position.X, late.Position.X, driven.Position.Y));
        // Copies whose target is gone must get through a frame without logging an error.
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

        // Each copy sits on an object of its own, whose name also appears in brackets in the
        // expected error.
        static Transform Copy<T>(Action<T> set) where T : CopyTransform, new() => SceneObject.Create("Copy", o => o.Add(set)).Transform;
    }

    /// <summary>One metre a frame.</summary>
    sealed class Mover : Component
    {
        protected override void Step() => Transform.AddPositionX(1);
    }

    [Fact]
    public void Every_axis_setter_changes_what_its_name_says()
    {
        var cart = SceneObject.Create("Cart", o => o.Transform.SetPose(new Vector3(7, 8, 9), Maths.Euler(0, 40, 0)));
        var crate = cart.Child("Crate").Transform;
        (string Name, Func<Vector3> Read)[] properties =
        [
            ("Position", () => crate.Position), ("LocalPosition", () => crate.LocalPosition), ("LocalScale", () => crate.LocalScale),
            ("EulerAngles", () => crate.Euler), ("LocalEulerAngles", () => crate.LocalEuler),
        ];
        foreach (var (name, read) in properties)
            foreach (var verb in new[] { "Set", "Add" })
                for (var axis = 0; axis < 3; axis++)
                {
                    // Starts every round from the same local values, so that earlier changes don't
                    // add up.
                    crate.LocalPosition = crate.LocalEuler = crate.LocalScale = new Vector3(1, 2, 3);
                    var expected = read();
                    // The other two axes keep the value just read, so a setter that disturbs them
                    // fails as well. With LocalPosition and Y, Set expects 1, 20, 3 and Add
                    // expects 1, 22, 3.
                    expected[axis] = verb == "Set" ? 20 : expected[axis] + 20;
                    // Builds names such as SetLocalScaleY, 30 in all from five properties, two
                    // verbs and three axes. The methods are static extensions, so the crate is
                    // passed as the first argument. A renamed method makes GetMethod return null
                    // and the test fail.
                    typeof(TransformExtension).GetMethod($"{verb}{name}{"XYZ"[axis]}")!.Invoke(null, [crate, 20f]);
                    AssertNear(expected, read());
                }
    }

    [Fact]
    public void An_object_answers_to_its_own_tag_and_to_its_extra_ones()
    {
        var crate = SceneObject.Create("Crate", o => o.Tag = "Crate");
        Assert.False(crate.AdvancedCompareTag("Heavy"));
        crate.Add(new AdvancedTag { _Tags = ["Wood", "Heavy"] });
        Assert.True(crate.AdvancedCompareTag("Heavy") && crate.AdvancedCompareTag("Crate") && !crate.AdvancedCompareTag("Stone"));
    }
}
