namespace Tests;

public sealed class ModelRootTests : EngineFixture
{
    [Fact]
    public void A_pose_reset_restores_and_stops_what_was_active_and_still_exists()
    {
        var chain = SceneObject.Create("Chain", o =>
        {
            o.Child("Link", link => link.Transform.LocalPosition = Vector3.UnitX).Add<Body>();
            o.Child("Broken");
            o.Child("Spare").SetActive(false);
            o.Add<PoseController>();
        });
        Transform link = chain.Transform.Find("Link")!, spare = chain.Transform.Find("Spare")!;
        chain.Transform.Find("Broken")!.Object.Destroy();
        spare.LocalPosition = Vector3.One;
        Run(seconds: 1);
        Assert.True(link.Position.Y < -1);

        chain.Get<PoseController>()!.ResetPose();
        Assert.Equal((Vector3.UnitX, Vector3.Zero, Vector3.One), (link.Position, BodyOf(link.Object).Velocity, spare.LocalPosition));
        Steps(1);
        AssertNear(Vector3.UnitX, link.Position, within: 0.01f);
    }

    [Fact]
    public void A_mesh_root_switches_added_renderers_and_not_removed_ones()
    {
        MeshRenderer hat = null!;
        var root = SceneObject.Create("Model", o =>
        {
            hat = o.Child("Hat").Add<MeshRenderer>();
            o.Add<MeshRoot>();
        }).Get<MeshRoot>()!;
        var cloak = SceneObject.Create("Cloak").Add<ModelRenderer>();
        var secondHat = SceneObject.Create("Hat").Add<MeshRenderer>();
        root.AddSkinnedMeshRenderer("Cloak", cloak);
        root.AddMeshRenderer("Hat", secondHat);
        Assert.Same(hat, Assert.Single(root.Meshes));

        root.RemoveMeshRenderer("Hat");
        root.SetRenderersVisible(false);
        Assert.Equal((true, false), (root.ContainsSkinnedMeshRenderer("Cloak"), root.ContainsMeshRenderer("Hat")));
        Assert.Equal((true, false, false), (cloak.ForcedOff, hat.ForcedOff, secondHat.ForcedOff));
    }

    [Fact]
    public void Bone_lookups_are_cached_including_misses()
    {
        var root = SceneObject.Create("Model").Add<SkeletonRoot>();
        var hand = root.Object.Child("Arm").Child("Hand");
        Assert.Equal(hand.Transform, root.FindBone("Hand"));
        Assert.Null(root.FindBone("Tail"));
        root.Object.Child("Tail");
        Assert.Null(root.FindBone("Tail"));
    }
}
