using SkiaSharp;

namespace Engine;

/// <summary>An RGBA8 bitmap, stored in rows from the top.</summary>
public sealed class Image(int width, int height, byte[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public byte[] Pixels { get; } = pixels;

    public Color this[int x, int y]
    {
        get
        {
            var at = (y * Width + x) * 4;
            return new Color(Pixels[at] / 255f, Pixels[at + 1] / 255f, Pixels[at + 2] / 255f, Pixels[at + 3] / 255f);
        }
    }

    /// <summary>Generates an image from a function of UV coordinates, with (0, 0) at the top left.</summary>
    public static Image Generate(int width, int height, Func<Vector2, Color> color)
    {
        var pixels = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var c = Vector4.Clamp(color(new Vector2((x + 0.5f) / width, (y + 0.5f) / height)), Vector4.Zero, Vector4.One) * 255;
                var at = (y * width + x) * 4;
                pixels[at] = (byte)MathF.Round(c.X);
                pixels[at + 1] = (byte)MathF.Round(c.Y);
                pixels[at + 2] = (byte)MathF.Round(c.Z);
                pixels[at + 3] = (byte)MathF.Round(c.W);
            }
        return new Image(width, height, pixels);
    }

    /// <summary>Decodes a PNG or JPEG file.</summary>
    public static Image Load(Stream file)
    {
        using var decoded = SKBitmap.Decode(file);
        using var pixels = decoded.Copy(SKColorType.Rgba8888);
        return new Image(pixels.Width, pixels.Height, pixels.GetPixelSpan().ToArray());
    }

    public void SavePng(string path)
    {
        using var bitmap = SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), Pixels);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }
}
