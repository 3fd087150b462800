namespace Engine;

/// <summary>A 2-D texture or a cube map.</summary>
public sealed class Texture
{
    public static readonly Texture White = new("White", Image.Generate(1, 1, _ => Color.White));

    /// <summary>Tiling paper grain.</summary>
    internal static readonly Texture Paper = new("Paper", Fibres()) { Repeats = true };
    public static readonly Texture BlackCube = Cube("Black", 1, _ => Color.Black);

    public Texture(string name, Image image)
    {
        Name = name;
        Faces = [image];
    }

    Texture(string name, Image[] faces)
    {
        Name = name;
        Faces = faces;
    }

    /// <summary>Generates a cube map from a function of direction.</summary>
    public static Texture Cube(string name, int size, Func<Vector3, Color> color)
    {
        var faces = Enumerable.Range(0, 6).Select(face => Image.Generate(size, size, p => color(Direction(face, p * 2 - Vector2.One))));
        return new Texture(name, [.. faces]);

        static Vector3 Direction(int face, Vector2 p) => Vector3.Normalize(face switch
        {
            0 => new Vector3(1, -p.Y, -p.X),
            1 => new Vector3(-1, -p.Y, p.X),
            2 => new Vector3(p.X, 1, p.Y),
            3 => new Vector3(p.X, -1, -p.Y),
            4 => new Vector3(p.X, -p.Y, 1),
            _ => new Vector3(-p.X, -p.Y, -1),
        });
    }

    public string Name { get; }

    /// <summary>Wrap mode: repeat if true, otherwise clamp to edge.</summary>
    public bool Repeats { get; init; }
    public int Width => Faces[0].Width;
    public int Height => Faces[0].Height;
    public bool IsCube => Faces.Length == 6;

    /// <summary>Incremented on every change, which triggers a GPU upload.</summary>
    public int Version { get; private set; }
    internal Image[] Faces { get; private set; }

    public void Set(Image image)
    {
        Faces = [image];
        Version++;
    }

    static Image Fibres()
    {
        const int Size = 256;
        var random = new Random(7);
        var tones = new float[Size * Size];
        for (var i = 0; i < tones.Length; i++) tones[i] = 0.5f + (random.NextSingle() - 0.5f) * 0.3f;
        for (var i = 0; i < 1400; i++)
        {
            var x = random.NextSingle() * Size;
            var y = random.NextSingle() * Size;
            var angle = random.NextSingle() * MathF.Tau;
            var tone = random.NextSingle() - 0.5f;
            for (var step = 0; step < 34; step++)
            {
                angle += (random.NextSingle() - 0.5f) * 0.25f;
                x = x + MathF.Cos(angle);
                y = y + MathF.Sin(angle);
                tones[((int)MathF.Floor(y) & Size - 1) * Size + ((int)MathF.Floor(x) & Size - 1)] += tone * 0.35f;
            }
        }
        return Image.Generate(Size, Size, p => new Color(1, 1, 1) * tones[(int)(p.Y * Size) * Size + (int)(p.X * Size)]);
    }
}
