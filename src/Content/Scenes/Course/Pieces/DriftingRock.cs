/*
 * Draws a rock with a cap of ground from a mesh shared under one name, so the size has to come
 * from the object's scale and not from the mesh.
 */
namespace Content;

static class DriftingRockPiece
{
    /// <summary>A hovering rock that drifts slightly.</summary>
    public static SceneObject DriftingRock(this Kit kit, Vector3 at, float size) => kit.Put("DriftingRock", at, 0, o =>
    {
        kit.AddSharedMesh(o, "DriftingRock", m => m.Paper(kit.Palette.Clay).Sphere(0.5f, 7, 0.16f).Paper(kit.Palette.Ground).At(0, 0.3f, 0)
            .Lathe(7, new(0.3f, 0), new(0.36f, 0.08f), new(0.2f, 0.16f)));
        o.Transform.LocalScale = new Vector3(size);
        o.Add<FloatingRock>();
    });
}
