namespace Tests;

public sealed class PaperDissolveTests : EngineFixture
{
    readonly Body _crate;

    public PaperDissolveTests() => _crate = SceneObject
        .Create("Crate", o => o.Add(new MeshRenderer { Mesh = Cube(), Materials = [new("Box", Color.White)] }))
        .Add(new Body { UseGravity = false });

    [Fact]
    public void A_lost_object_is_back_at_once_while_its_look_dissolves_there_and_forms_here()
    {
        var home = new Pose(new(5, 0, 0), Quaternion.Identity);
        _crate.Velocity = Vector3.UnitY * -9;
        PaperDissolve.Return(_crate, home);
        Run(0.1f);
        Assert.Equal((home.Position, false), (_crate.Transform.Position, _crate.Get<Renderer>()!.IsShown));
        Assert.Equal([0, 0, 5], ShownAt());
        Run(3);
        Assert.Equal([5], ShownAt());
    }

    [Fact]
    public void A_removed_object_is_gone_at_once_and_leaves_nothing_behind_once_its_copy_has_dissolved()
    {
        PaperDissolve.Remove(_crate.Object);
        Run(0.1f);
        Assert.Equal((false, 2), (_crate.Object.Active, ShownAt().Length));
        Run(3);
        Assert.Empty(ShownAt());
        PaperDissolve.Add(_crate.Object);
        Run(3);
        Assert.Equal([0], ShownAt());
    }

    /// <summary>The x coordinates of all visible meshes, covers included.</summary>
    static float[] ShownAt() =>
        [.. Scenes.Active.GetAll<MeshRenderer>().Where(mesh => mesh.IsShown).Select(mesh => mesh.Transform.Position.X).Order()];
}
