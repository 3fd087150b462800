using SkiaSharp;

namespace Engine;

static class TextLayout
{
    public static Vector2 Measure(TextMesh mesh, string text)
    {
        using var font = new SKFont(SKTypeface.FromFamilyName(mesh.Font.Family), mesh.Size / 10);
        return new Vector2(font.MeasureText(text), font.Spacing);
    }
}
