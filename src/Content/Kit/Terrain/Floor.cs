using static Content.Kit;
using static Content.Stonework;

namespace Content;

public static class FloorPiece
{
    /// <summary>A rectangle of uneven paving stones. The position is the centre of its top surface.</summary>
    public static SceneObject Floor(this Kit kit, Vector3 at, float width, float depth, float yaw = 0) =>
        kit.PutStoneGround("Floor", at, yaw, o =>
        {
            AddSolidBox(o, new Vector3(0, -0.15f, 0), new Vector3(width, 0.3f, depth));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.72f).UnderJoints(kit.Palette.Stone * 0.97f, JointWidth)
                    .At(0, -0.15f - JointWidth, 0).Box(new Vector3(width, 0.3f - 2 * JointWidth, depth), 0.02f);
                kit.Palette.Style.AddPaving(m, kit.Palette, width, depth);
            });
        });
}
