namespace Content;

public static class RockPiece
{
    /// <summary>A boulder, half sunk into the ground. The size is its diameter.</summary>
    public static SceneObject Rock(this Kit kit, Vector3 at, float size = 1) => kit.Put("Rock", at, 0, o =>
    {
        o.Add(new SphereCollider { Radius = size * 0.45f, Center = new Vector3(0, size * 0.1f, 0) });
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
