namespace Content;

public static class RockPiece
{
    /// <summary>A boulder, half sunk into the ground. The size is its diameter.</summary>
    public static SceneObject Rock(this Kit kit, Vector3 at, float size = 1) => kit.Put("Rock", at, 0, o =>
    {
        // Upright sides and a steep tip, so that nobody can walk up onto it and be stranded there.
        var radius = size * 0.45f;
        var hull = new MeshBuilder().Lathe(8, new(radius, -0.1f), new(radius, size * 0.3f), new(0, size * 0.9f)).Build("Rock");
        o.Add(new HullCollider { Mesh = hull });
        o.Add(new NavObstacle { Radius = radius, Height = size });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.75f)
                .At(0, size * 0.1f, 0, new Vector3(m.RandomRange(-20, 20), m.RandomRange(0, 360), m.RandomRange(-20, 20)))
                .Sphere(size / 2, 7, 0.16f);
            m.At(size * m.RandomRange(0.3f, 0.5f), 0, size * m.RandomRange(-0.3f, 0.3f), new Vector3(0, m.RandomRange(0, 360), 0))
                .Sphere(size * 0.22f, 6, 0.16f);
        });
    });
}
