using static Content.Kit;

namespace Content;

public static class CratePiece
{
    /// <summary>A box that the magnet can carry. The mass is in kilograms.</summary>
    public static SceneObject Crate(this Kit kit, Vector3 at, float size = 0.8f, float mass = 10, float yaw = 0) =>
        kit.Put("Crate", at, yaw, o =>
        {
            AddSolidBox(o, new Vector3(0, size / 2, 0), new Vector3(size));
            kit.MakeGrabbable(o, mass, $"Crate {size}", m => AddCrate(m, kit.Palette, size))._IsRotateAlongWall = true;
        });

    static void AddCrate(MeshBuilder m, Palette palette, float size)
    {
        var middle = size / 2;
        m.Paper(Palette.Wood).At(0, middle, 0).Box(new Vector3(size * 0.94f), 0.02f).Lacquer(palette.Accent);
        var bar = size * 0.13f;
        var barOffset = (size - size * 0.13f) / 2;
        foreach (var a in Sides)
            foreach (var b in Sides)
            {
                m.At(a * barOffset, middle, b * barOffset).Box(new Vector3(bar, size, bar), 0.015f);
                m.At(0, middle + a * barOffset, b * barOffset).Box(new Vector3(size, bar, bar), 0.015f);
                m.At(a * barOffset, middle + b * barOffset, 0).Box(new Vector3(bar, bar, size), 0.015f);
            }
        m.Lacquer(Palette.Gold)
            .At(0, middle, 0).Box(new Vector3(size * 0.3f, size * 0.3f, size * 0.98f), 0.02f)
            .Box(new Vector3(size * 0.98f, size * 0.3f, size * 0.3f), 0.02f);
    }
}
