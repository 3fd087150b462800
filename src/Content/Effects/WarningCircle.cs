namespace Content;

/// <summary>Builds the circle that announces an attack on the ground.</summary>
public static class WarningCircle
{
    static readonly Mesh Disc = new MeshBuilder().At(0, 0.06f, 0, new Vector3(90, 0, 0)).Plate(2, 2).Build("WarningCircle");

    public static GroundWarningAreaEffect Build(SceneObject o, Color color)
    {
        o.AddShadowlessMesh(Disc, new Material("WarningCircle", color) { Shader = "WarningCircle", Blend = Blend.Transparent });
        return o.Add<GroundWarningAreaEffect>();
    }
}
