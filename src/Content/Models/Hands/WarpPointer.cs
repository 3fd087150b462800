namespace Content;

/// <summary>
/// The warp's aiming visuals. A valid arc is a bright scrolling line ending in a ring whose arrow shows the arrival direction; an invalid
/// one is dashed, static and ends in a no-entry sign.
/// </summary>
static class WarpPointer
{
    static readonly Color BlockedColor = Color.Hex("#E0452F");
    static readonly Material ArcMaterial = new("WarpLine", HandDeviceVisuals.Warp) { Shader = "WarpLine", Blend = Blend.Transparent };
    static readonly Material DestinationMaterial = new("WarpPlace", HandDeviceVisuals.Warp) { Shader = "Unlit", TwoSided = true };
    static readonly Material BlockedMaterial = new("WarpBar", BlockedColor) { Shader = "Unlit", TwoSided = true };

    static readonly Mesh DestinationMesh = new MeshBuilder()
        .Paint(Color.White).At(0, 0.02f, 0).Link(0.9f, 0.9f, 0.035f)
        .Paint(Color.White * 0.75f).At(0, 0.02f, 0).Link(0.62f, 0.62f, 0.018f)
        .Paint(Color.White).At(0, 0.03f, 0).Beam(new(-0.16f, 0, 0.52f), new(0, 0, 0.74f), new(0.05f, 0.03f))
        .Beam(new(0.16f, 0, 0.52f), new(0, 0, 0.74f), new(0.05f, 0.03f))
        .Build("WarpPlace");

    static readonly Mesh BlockedMesh = new MeshBuilder()
        .Paint(Color.White).At(0, 0.02f, 0).Link(0.5f, 0.5f, 0.045f)
        .At(0, 0.02f, 0, new Vector3(0, 45, 0)).Box(new Vector3(0.46f, 0.03f, 0.05f))
        .Build("WarpBar");

    public static void Build(HandDeviceWarpAction warp, float tipZ)
    {
        var o = warp.Object;
        // With mouse and keys the arc starts at the eyes, and needs more segments to reach lower ground.
        warp._PointNum = 52;
        warp._PointerLineRenderer = o.Child("Line", l => l.Transform.LocalPosition = Vector3.UnitZ * tipZ).Add(new LineRenderer
        {
            Width = 0.05f,
            MinWidthPerMetre = 0.007f,
            Materials = [ArcMaterial],
        });
        warp._WarpLocatorEffect = o.Child("Place", p =>
        {
            p.AddShadowlessMesh(DestinationMesh, DestinationMaterial);
            p.Child("Scraps").Add<ParticleSystem>(BuildScraps);
        });
        warp._PointerBlockEffect = o.Child("Bar", b => b.AddShadowlessMesh(BlockedMesh, BlockedMaterial));
        foreach (var part in (SceneObject[])[warp._PointerLineRenderer.Object, warp._WarpLocatorEffect, warp._PointerBlockEffect])
            part.SetActive(false);
    }

    /// <summary>Particles rising from the destination ring.</summary>
    static void BuildScraps(ParticleSystem p)
    {
        p.Materials = [new Material("WarpScrap", HandDeviceVisuals.Warp) { Shader = "Unlit", Blend = Blend.Transparent, TwoSided = true }];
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
