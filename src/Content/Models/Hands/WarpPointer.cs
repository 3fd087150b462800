namespace Content;

/// <summary>
/// What aims a warp. A way that leads on is a bright thread that runs ahead, to a ring with an arrow for how the player will face;
/// one that doesn't is broken into pieces that stand still, and ends at a barred disc.
/// </summary>
static class WarpPointer
{
    static readonly Color Barred = Color.Hex("#E0452F");
    static readonly Material Thread = new("WarpLine", HandDeviceLook.Warp) { Shader = "WarpLine", Blend = Blend.Transparent };
    static readonly Material Light = new("WarpPlace", HandDeviceLook.Warp) { Shader = "Unlit", TwoSided = true };
    static readonly Material BarredLight = new("WarpBar", Barred) { Shader = "Unlit", TwoSided = true };

    static readonly Mesh Place = new MeshBuilder()
        .Paint(Color.White).At(0, 0.02f, 0).Link(0.9f, 0.9f, 0.035f)
        .Paint(Color.White * 0.75f).At(0, 0.02f, 0).Link(0.62f, 0.62f, 0.018f)
        .Paint(Color.White).At(0, 0.03f, 0).Beam(new(-0.16f, 0, 0.52f), new(0, 0, 0.74f), new(0.05f, 0.03f)).Beam(new(0.16f, 0, 0.52f), new(0, 0, 0.74f), new(0.05f, 0.03f))
        .Build("WarpPlace");

    static readonly Mesh Bar = new MeshBuilder()
        .Paint(Color.White).At(0, 0.02f, 0).Link(0.5f, 0.5f, 0.045f)
        .At(0, 0.02f, 0, new Vector3(0, 45, 0)).Box(new Vector3(0.46f, 0.03f, 0.05f))
        .Build("WarpBar");

    public static void Build(HandDeviceWarpAction warp, float tip)
    {
        var o = warp.Object;
        warp._PointerLineRenderer = o.Child("Line", l => l.Transform.LocalPosition = Vector3.UnitZ * tip).Add(new LineRenderer
        {
            Width = 0.05f,
            LeastShare = 0.007f,
            Materials = [Thread],
        });
        warp._WarpLocatorEffect = o.Child("Place", p =>
        {
            p.Show(Place, Light);
            p.Child("Scraps").Add<ParticleSystem>(BuildScraps);
        });
        warp._PointerBlockEffect = o.Child("Bar", b => b.Show(Bar, BarredLight));
        foreach (var part in (SceneObject[])[warp._PointerLineRenderer.Object, warp._WarpLocatorEffect, warp._PointerBlockEffect]) part.SetActive(false);
    }

    /// <summary>Scraps of light that rise from the ring.</summary>
    static void BuildScraps(ParticleSystem p)
    {
        p.Materials = [new Material("WarpScrap", HandDeviceLook.Warp) { Shader = "Unlit", Blend = Blend.Transparent, TwoSided = true }];
        p.Rate = 26;
        p.Capacity = 40;
        p.Shape = EmitterShape.Ring;
        p.Extent = new Vector3(0.44f);
        p.Force = Vector3.UnitY * 1.2f;
        p.Life = new(0.4f, 0.9f);
        p.Speed = new(0, 0.1f);
        p.Size = new(0.015f, 0.035f);
        p.Spin = new(-300, 300);
        p.SizeOverLife = Curve.Linear(0, 1, 1, 0);
    }
}
