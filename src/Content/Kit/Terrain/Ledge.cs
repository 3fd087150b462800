using static Content.Kit;
using static Content.Stonework;

namespace Content;

public static class LedgePiece
{
    /// <summary>A raised platform of masonry. The position is the centre of its base.</summary>
    public static SceneObject Ledge(this Kit kit, Vector3 at, float width, float depth, float height, float yaw = 0) =>
        kit.PutStoneGround("Ledge", at, yaw, o =>
        {
            AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(width, height, depth));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.72f)
                    .At(0, height / 2, 0).Box(new Vector3(width, height, depth) - new Vector3(2 * JointWidth));
                AddPaving(m.From(new Vector3(0, height, 0)), kit.Palette, width, depth, size: 1.1f);
                for (var side = 0; side < 4; side++)
                {
                    var (faceWidth, thickness) = side % 2 == 0 ? (width, depth) : (depth, width);
                    var middle = Maths.Euler(0, side * 90, 0).Rotate(new Vector3(0, 0, -thickness / 2));
                    // A high wall has larger stones, which saves triangles.
                    AddPaving(m.From(middle with { Y = height / 2 }, new Vector3(-90, side * 90, 0)),
                        kit.Palette, faceWidth, height, size: Math.Clamp(height / 6, 0.55f, 0.9f));
                }
            });
        });
}
