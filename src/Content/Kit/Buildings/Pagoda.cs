using static Content.Kit;

namespace Content;

public static class PagodaPiece
{
    /// <summary>A tiered tower that serves as a landmark. It cannot be entered.</summary>
    public static SceneObject Pagoda(this Kit kit, Vector3 at, float width = 5, int floors = 3, float yaw = 0) =>
        kit.Put("Pagoda", at, yaw, o =>
        {
            AddSolidBox(o, new Vector3(0, floors * width * 0.3f, 0), new Vector3(width, floors * width * 0.6f, width));
            kit.AddStaticMesh(o, m => AddPagoda(m, kit.Palette, width, floors));
        });

    /// <summary>Tiers that shrink towards the top, with a golden spire.</summary>
    internal static void AddPagoda(MeshBuilder m, Palette palette, float width, int floors)
    {
        m.Paper(palette.Stone * 0.8f).At(0, 0, 0).Box(new Vector3(width * 1.15f, width * 0.12f, width * 1.15f), 0.05f);
        var y = width * 0.06f;
        var size = width * 0.8f;
        for (var floor = 0; floor < floors; floor++)
        {
            var height = size * 0.5f;
            m.From(default).Paper(Color.Lerp(palette.Stone, Color.White, 0.4f))
                .At(0, y + height / 2, 0).Box(new Vector3(size * 0.9f, height, size * 0.9f));
            m.Lacquer(palette.Accent);
            foreach (var x in Sides)
                foreach (var z in Sides) m.At(x * size * 0.45f, y, z * size * 0.45f).Prism(6, size * 0.045f, height);
            y += height;
            Roofing.AddRoof(m.From(new Vector3(0, y, 0)), size * 1.6f, size * 1.6f);
            y += size * 0.26f;
            size *= 0.78f;
        }
        AddPorch(m.From(default), palette, width * 0.8f, width * 0.06f);
        m.Lacquer(Palette.Gold).At(0, y + size * 0.1f, 0)
            .Lathe(6, new(size * 0.03f, 0), new(size * 0.06f, size * 0.1f), new(size * 0.02f, size * 0.2f),
                new(size * 0.05f, size * 0.3f), new(0, size));
    }

    /// <summary>A door and two windows on the front of the ground floor.</summary>
    static void AddPorch(MeshBuilder m, Palette palette, float width, float floor)
    {
        var front = -width * 0.45f;
        var door = width * 0.36f;
        m.Lacquer(Palette.Ink).At(0, floor + door / 2, front).Box(new Vector3(width * 0.3f, door, 0.1f), 0.02f);
        m.Lacquer(palette.Accent).At(0, floor + door / 2 - 0.04f, front - 0.03f).Box(new Vector3(width * 0.24f, door - 0.1f, 0.1f), 0.02f);
        Emblem.AddEmblem(m, new Vector3(0, floor + door * 0.6f, front - 0.1f), width * 0.1f);
        foreach (var side in Sides)
        {
            m.Paper(palette.Light, 0.3f)
                .At(side * width * 0.29f, floor + width * 0.24f, front).Box(new Vector3(width * 0.16f, width * 0.16f, 0.06f))
                .Lacquer(Palette.Ink);
            for (var bar = -1; bar <= 1; bar++)
            {
                m.At(side * width * 0.29f + bar * width * 0.045f, floor + width * 0.24f, front - 0.04f)
                    .Box(new Vector3(0.03f, width * 0.17f, 0.03f));
                m.At(side * width * 0.29f, floor + width * 0.24f + bar * width * 0.045f, front - 0.04f)
                    .Box(new Vector3(width * 0.17f, 0.03f, 0.03f));
            }
        }
    }
}
