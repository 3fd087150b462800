/*
 * Checks that objects which have been inactive since their creation cost no new shader when they
 * are finally shown. The test draws an empty scene for a baseline, adds a hidden object with
 * several kinds of renderer, and lets the engine step and draw. It then reads the screen's
 * counters, shows the object at several distances and render scales, and compares the counters
 * again.
 */
namespace Tests;

public sealed class PrewarmTests : EngineFixture
{
    readonly Screen _screen = Screen.OffScreen(60, 36, isPrewarmed: true);

    public override void Dispose()
    {
        _screen.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void What_a_scene_hides_is_compiled_and_uploaded_before_it_is_seen(int samples)
    {
        RenderSettings.Current.AntiAliasing = samples;
        new Weather().Apply();
        SceneObject.Create("Eye", o => o.Add(new Camera { FadeDistance = 2 }));
        _screen.Draw();
        var resources = _screen.GpuResourceCount;
        var hidden = SceneObject.Create("Hidden", o =>
        {
            // Comes before the children are added, so that none of them is ever active before the
            // test shows them.
            o.SetActive(false);
            var merged = new StaticMeshBuilder();
            merged.Add(Box(), 0, Matrix4x4.Identity);
            AddPart<MeshRenderer>(o, x: -3, r => r.Mesh = merged.Build("Merged", (m, _) => m));
            AddPart<MeshRenderer>(o, x: 0, r => (r.Mesh, r.FadesNearCamera) = (Box(), true));
            AddPart<MeshRenderer>(o, x: 3, r => r.Mesh = Box(), new("Glass", Color.White) { Shader = "Unlit", Blend = Blend.Transparent });
            AddPart<ModelRenderer>(o, x: -6, r => r.Parts.Add(new ModelPart(Box(), r.Transform)));
            o.Child("Lamp").Add<PointLight>();
            o.Child("Sign", s => s.Transform.LocalPosition = Vector3.UnitY * 3).Add(new TextMesh { Text = "This way", Size = 20 });
            o.Child("Menu").Add(new TextMesh { Text = "Back", Size = 20, Pass = Pass.Menus });
        });

        // A second camera lives for one step, and the baselines below are read after it has gone,
        // while the hidden object is still inactive.
        var prewarming = SceneObject.Create("Prewarming", o => o.Add(new Camera { IsMain = false }));
        Loop.Step();
        prewarming.Destroy();
        Loop.Step();
        _screen.Draw();
        var (shaders, drawCalls) = (_screen.ShaderCount, _screen.DrawCalls);

        // The five meshes stay on the GPU, which evicts others long before.
        for (var i = 0; i < 1300; i++) _screen.Draw();
        Assert.Equal(resources + 5, _screen.GpuResourceCount);

        hidden.SetActive(true);
        // The boxes are 2 deep, so at 2.5 their front is 1.5 from the camera, within its
        // FadeDistance of 2. The farther distances and both scales cover the other ways of drawing
        // them.
        foreach (var distance in (ReadOnlySpan<float>)[2.5f, 12, 40])
            foreach (var scale in (ReadOnlySpan<float>)[1, 0.5f])
            {
                RenderSettings.Current.RenderScale = scale;
                hidden.Transform.Position = new Vector3(0, 0, distance);
                Loop.Step();
                _screen.Draw();
            }
        // The four parts and two texts make six more draw calls. The counter covers one picture:
        // many were drawn between the two readings.
        Assert.Equal(drawCalls + 6, _screen.DrawCalls);
        Assert.Equal(shaders, _screen.ShaderCount);
    }

    /// <summary>
    /// Builds a new mesh on each call, so the parts don't share one upload.
    /// </summary>
    static Mesh Box() => new MeshBuilder().Box(new(2, 2, 2)).Build("Box");

    static void AddPart<T>(SceneObject o, float x, Action<T> set, Material? material = null) where T : Renderer, new() =>
        o.Child("Part", part => part.Transform.LocalPosition = Vector3.UnitX * x).Add<T>(r =>
        {
            // Set before the callback runs, which may therefore still replace the materials.
            r.Materials = [material ?? new("Paper", Color.White)];
            set(r);
        });
}
