namespace Content;

public static class LightShaftPiece
{
    static readonly Material Material = new("LightShaft", Color.White) { Shader = "LightShaft", Blend = Blend.Transparent };

    /// <summary>Daylight that falls straight down through a hole in the roof, and fades out at the position.</summary>
    public static void LightShaft(this Kit kit, Vector3 at, float radius, float height, Color color)
    {
        const int Bands = 14, Sides = 16;
        const float Density = 0.5f;
        var m = new MeshBuilder();
        Vector3 Corner(int band, int side) =>
            Masonry.Polar(side * 360f / Sides, radius * (1 - 0.3f * band / Bands)) with { Y = height * band / Bands };
        for (var band = 0; band < Bands; band++)
            for (var side = 0; side < Sides; side++)
                m.Paint(color.WithAlpha(Density * MathF.Sqrt((band + 0.5f) / Bands))).FaceTowards(Corner(0, side),
                    Corner(band, side), Corner(band, side + 1), Corner(band + 1, side + 1), Corner(band + 1, side));
        kit.Put("LightShaft", at).AddShadowlessMesh(m.Build("LightShaft"), Material);
    }
}
