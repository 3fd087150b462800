using static Content.Stonework;

namespace Content;

public static class RampPiece
{
    /// <summary>A slope that starts at the position and climbs in the direction of the yaw.</summary>
    public static SceneObject Ramp(this Kit kit, Vector3 at, float width, float length, float height, float yaw = 0) =>
        kit.PutGround("Ramp", at, yaw, o =>
        {
            Vector3[] Side(float x) => [new(x, 0, 0), new(x, 0, length), new(x, height, length)];
            var slope = new MeshBuilder().Loft([Side(-width / 2), Side(width / 2)]).Build("Slope");
            o.Add(new HullCollider { Mesh = slope });
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.9f).UnderJoints(kit.Palette.Stone, JointWidth).Loft([Side(-width / 2), Side(width / 2)]);
                var incline = new Vector3(0, height, length);
                var planks = Math.Max((int)(length / 0.5f), 2);
                for (var i = 0; i < planks; i++)
                {
                    var middle = incline * ((i + 0.5f) / planks);
                    m.Paper(kit.Palette.Stone)
                        .At(0, middle.Y + 0.005f, middle.Z, new Vector3(-MathF.Atan2(height, length) * Maths.RadToDeg, 0, 0));
                    AddSlab(m, width - 2 * JointWidth, incline.Length() / planks - JointWidth);
                }
                AddStringers(m, kit.Palette, width, height, length);
            });
        });
}
