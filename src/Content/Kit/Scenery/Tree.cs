namespace Content;

public static class TreePiece
{
    /// <summary>A bent trunk with flat clumps of foliage.</summary>
    public static SceneObject Tree(this Kit kit, Vector3 at, float height = 4) => kit.Put("Tree", at, 0, o =>
    {
        o.Add(new CapsuleCollider { Radius = height * 0.06f, Height = height * 0.8f, Center = new Vector3(0, height * 0.4f, 0) });
        kit.AddStaticMesh(o, m => kit.Palette.Style.AddTree(m, kit.Palette, height));
    });

    internal static void AddTree(MeshBuilder m, Palette palette, float height)
    {
        var lean = Maths.Euler(0, m.RandomRange(0, 360), 0);
        Vector3 At(float up, float sideways) => lean.Rotate(new Vector3(sideways, up, 0) * height);
        m.Paper(Palette.Wood * 0.75f)
            .Tube([At(-0.02f, 0), At(0.2f, 0.05f), At(0.42f, -0.02f), At(0.62f, 0.07f), At(0.8f, 0.03f)], height * 0.045f, 6);
        m.Tube([At(0.4f, -0.02f), At(0.55f, -0.16f)], height * 0.024f, 5).Tube([At(0.3f, 0.02f), At(0.45f, 0.22f)], height * 0.024f, 5);
        ReadOnlySpan<(float, float, float)> clumps =
            [(0.5f, 0.26f, 0.17f), (0.6f, -0.2f, 0.2f), (0.74f, 0.14f, 0.19f), (0.86f, 0.02f, 0.22f)];
        foreach (var (along, side, size) in clumps)
        {
            var p = At(along, side);
            m.Paper(palette.Leaf * m.RandomRange(0.88f, 1.15f)).At(p, new Vector3(0, m.RandomRange(0, 360), 0));
            var r = size * height;
            m.Lathe(9, new(r * 0.55f, -r * 0.12f), new(r, 0), new(r * 0.8f, r * 0.28f), new(r * 0.3f, r * 0.46f));
        }
    }
}
