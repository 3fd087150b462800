/*
 * Makes a hollow collider from four walls and a floor, so that something can lie inside, and draws
 * it as a round bowl. AddBowl adds only the mesh, without colliders.
 */
using static Content.Kit;

namespace Content;

static class BasketPiece
{
    /// <summary>An open basket that holds one egg.</summary>
    public static SceneObject Basket(this Kit kit, Vector3 at) => kit.Put("Basket", at, 0, o =>
    {
        // The pair (1, 0) gives a wall at x 0.36 that is 0.08 thick along x and 0.8 long along z.
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            AddSolidBox(o, new Vector3(x * 0.36f, 0.2f, z * 0.36f), new Vector3(x == 0 ? 0.8f : 0.08f, 0.4f, z == 0 ? 0.8f : 0.08f));
        AddSolidBox(o, new Vector3(0, 0.08f, 0), new Vector3(0.7f, 0.16f, 0.7f));
        kit.AddStaticMesh(o, m => AddBowl(m, kit.Palette));
    });

    /// <summary>A round bowl of plaited straw.</summary>
    internal static void AddBowl(MeshBuilder m, Palette palette)
    {
        m.Paper(Palette.Wood * 1.25f)
            .Lathe(12, new(0.26f, 0), new(0.4f, 0.12f), new(0.48f, 0.36f), new(0.44f, 0.4f),
                new(0.38f, 0.34f), new(0.28f, 0.16f), new(0.1f, 0.12f));
        m.Paper(palette.Accent);
        SpiritShapes.AddRing(m.At(0, 0.24f, 0), 0.445f, 0.03f, 0.05f, 18);
    }
}
