using static Content.Kit;

namespace Content;

public static class BlockPiece
{
    /// <summary>A stone so heavy that the magnet lifts it only while the partner helps.</summary>
    public static SceneObject Block(this Kit kit, Vector3 at, float size = 1.3f, float yaw = 0) => kit.Put("Block", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, size / 2, 0), new Vector3(size));
        var grabbable = kit.MakeGrabbable(o, mass: 60, $"Block {size}", m => AddBlock(m, kit.Palette, size));
        grabbable.IsLv2Grabbable = true;
        grabbable._IsRotateAlongWall = true;
    });

    static void AddBlock(MeshBuilder m, Palette palette, float size)
    {
        m.Paper(palette.Stone * 0.85f).At(0, size / 2, 0).Box(new Vector3(size), size * 0.1f);
        foreach (var yaw in (ReadOnlySpan<int>)[0, 90, 180, 270])
        {
            m.From(default, new Vector3(0, yaw, 0)).Lacquer(Palette.Ink);
            foreach (var y in (ReadOnlySpan<float>)[0.2f, 0.8f])
                m.At(0, size * y, -size / 2).Box(new Vector3(size * 0.82f, size * 0.1f, 0.05f), 0.015f);
            m.Lacquer(Palette.Gold).At(0, size / 2, -size / 2).Box(new Vector3(size * 0.34f, size * 0.34f, 0.06f), 0.02f);
        }
    }
}
