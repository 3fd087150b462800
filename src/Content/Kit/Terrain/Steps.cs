using static Content.Kit;
using static Content.Stonework;

namespace Content;

public static class StepsPiece
{
    /// <summary>The approximate height of one step, in metres.</summary>
    const float RiserHeight = 0.2f;

    /// <summary>A staircase that starts at the position and climbs in the direction of the yaw.</summary>
    public static SceneObject Steps(this Kit kit, Vector3 at, float width, float height, float yaw = 0, float tread = 0.36f) =>
        kit.PutStoneGround("Steps", at, yaw, o =>
        {
            var count = Math.Max((int)MathF.Round(height / RiserHeight), 1);
            var rise = height / count;
            var length = count * tread;
            for (var i = 0; i < count; i++)
                AddSolidBox(o, new Vector3(0, (i + 1) * rise / 2, (i * tread + length) / 2),
                    new Vector3(width, (i + 1) * rise, length - i * tread));
            kit.AddStaticMesh(o, m =>
            {
                for (var i = 0; i < count; i++)
                    m.Paper(kit.Palette.Stone)
                        .At(0, (i + 0.5f) * rise, (i * tread + length) / 2).Box(new Vector3(width, rise, length - i * tread), 0.025f);
                AddStringers(m, kit.Palette, width, height, length);
            });
        });
}
