namespace Content;

/// <summary>Builds the circle that announces an attack on the ground.</summary>
public static class WarningCircle
{
    const float LiftMetres = 0.06f;

    static readonly Mesh Disc = new MeshBuilder().At(0, LiftMetres, 0, new Vector3(90, 0, 0)).Plate(2, 2).Build("WarningCircle");

    public static GroundWarningAreaEffect Build(SceneObject o, Color color) => Build(o, color, Disc);

    /// <summary>A circle that lies on uneven ground. Of the ground's shape, it covers what is within a radius of one metre.</summary>
    public static GroundWarningAreaEffect BuildOver(SceneObject o, Color color, Action<MeshBuilder> ground)
    {
        var mesh = new MeshBuilder().From(Vector3.UnitY * LiftMetres).With(ground).Build("WarningCircle");
        var vertices = Array.ConvertAll(mesh.Vertices,
            vertex => vertex with { Uv = (new Vector2(vertex.Position.X, vertex.Position.Z) + Vector2.One) / 2 });
        return Build(o, color, mesh.With(vertices, mesh.Parts));
    }

    static GroundWarningAreaEffect Build(SceneObject o, Color color, Mesh mesh)
    {
        o.AddShadowlessMesh(mesh, new Material("WarningCircle", color) { Shader = "WarningCircle", Blend = Blend.Transparent });
        return o.Add<GroundWarningAreaEffect>();
    }
}
