namespace Content;

public static class WaterfallPiece
{
    static readonly Material Material = new("Waterfall", Color.White) { Shader = "Waterfall" };

    /// <summary>Water that pours from a spout at the position, towards the piece's front, and foams where it lands.</summary>
    public static void Waterfall(this Kit kit, Vector3 at, float yaw, float width, float drop)
    {
        const float Reach = 2.6f;
        kit.AddShell(at, yaw, m => m.Paper(kit.Palette.Clay).At(0, -0.3f, 0.8f).Box(new Vector3(width + 0.7f, 0.7f, 2.2f), 0.12f));
        kit.Put("Waterfall", at, yaw).AddShadowlessMesh(kit.SharedMesh($"Waterfall {width} {drop}", m =>
        {
            m.Paint(Color.Hex("#6FB5C4")).Loft([.. Enumerable.Range(0, 7).Select(i => Section(1 - i / 6f))]);
            m.Paint(Color.Hex("#B9DDE2"));
            for (var i = 0; i < 7; i++)
                m.At(width * (i / 6f - 0.5f) * 1.5f, -drop, -Reach + m.RandomRange(-0.7f, 0.5f)).Dome(m.RandomRange(0.5f, 1.1f), 6);
        }), Material);

        // A cut through the jet, which follows a parabola from the spout (0) to the water (1).
        Vector3[] Section(float t)
        {
            var center = new Vector3(0, 0.1f - drop * t * t, -Reach * t);
            var x = width / 2 * (1 + 0.2f * t);
            return [center + new Vector3(-x, 0, -0.3f), center + new Vector3(x, 0, -0.3f), center + new Vector3(x, 0, 0.3f),
                center + new Vector3(-x, 0, 0.3f)];
        }
    }
}
