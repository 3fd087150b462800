namespace Content;

public static class BlackWaterPiece
{
    static readonly Material Material = new("BlackWater", Color.White) { Shader = "BlackWater" };

    /// <summary>A still lake that mirrors the nearest lights. It has no collider: what falls in sinks.</summary>
    public static SceneObject BlackWater(this Kit kit, Vector3 at, string color = "#0B1322") =>
        kit.Put("BlackWater", at, 0, o =>
        o.AddShadowlessMesh(new MeshBuilder().Paint(Color.Hex(color)).At(0, -0.1f, 0).Prism(16, 400, 0.1f).Build("Lake"), Material));

    /// <summary>
    /// Dripstone in a ring around a position on the water: stalactites that come no lower than <paramref name="clearance"/>, and from
    /// <paramref name="nearest"/> metres on stalagmites and columns. A <paramref name="stretch"/> lengthens the ring along z.
    /// </summary>
    public static void Dripstones(this Kit kit, Vector3 center, float nearest, float clearance, float stretch = 0) =>
        kit.AddShell(center, 0, m =>
        {
            const int Count = 44;
            var roof = clearance + 70;
            for (var i = 0; i < Count; i++)
            {
                var direction = Maths.Euler(0, i * 137.5f, 0).Forward();
                var along = Vector3.UnitZ * (direction.Z * stretch);
                var above = direction * m.RandomRange(8, nearest + 45) + along;
                var tip = clearance + m.RandomRange(0, 16);
                m.Paper(kit.Palette.Stone * m.RandomRange(0.45f, 0.7f)).At(above.X, tip, above.Z)
                    .Lathe(6, new(0, 0), new(0.7f, 4), new(1.5f, 11), new(3.6f, 22), new(9, roof - tip));

                var foot = direction * (nearest * m.RandomRange(1, 1.9f)) + along;
                var size = m.RandomRange(2, 4.5f);
                m.At(foot.X, -1, foot.Z);
                if (i % 4 == 0)
                    m.Lathe(7, new(size * 2, 0), new(size, 7), new(size * 0.55f, 20), new(size * 1.2f, 36), new(size * 3, roof));
                else m.Lathe(6, new(size, 0), new(size * 0.5f, size * 1.4f), new(0, size * 4));
                if (i % 3 == 0)
                {
                    kit.Palette.Style.AddTree(m.From(foot - direction * size * 1.6f), kit.Palette, size * 2);
                    m.From(default);
                }
            }
        });
}
