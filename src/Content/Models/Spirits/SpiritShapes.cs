namespace Content;

/// <summary>Meshes for the elements (flames, blocks and rings), centred on the origin with a radius of about 1 m.</summary>
static class SpiritShapes
{
    /// <summary>A core inside a crown of upward spikes.</summary>
    public static Mesh Flame(Color color, int spikes) => Make("Flame", m =>
    {
        m.Paint(Hot(color, 0.6f), glow: 0.6f).Lathe(6, new(0.2f, -0.62f), new(0.44f, -0.3f), new(0.36f, 0.2f), new(0, 1.05f));
        for (var i = 0; i < spikes; i++)
        {
            var angle = i * 360f / spikes;
            var isOuter = i % 2 == 1;
            var foot = Maths.Polar(angle, isOuter ? 0.34f : 0.26f, isOuter ? -0.5f : -0.36f);
            m.Paint(color * (isOuter ? 0.75f : 1), glow: 0.75f)
                .At(foot, new Vector3(isOuter ? 42 : 17, angle, 0))
                .Lathe(5, new(0.08f, -0.2f), new(0.22f, 0.1f), new(0, isOuter ? 0.85f : 1.15f));
        }
    });

    /// <summary>A cube standing on its corner, surrounded by slabs.</summary>
    public static Mesh Block(Color color, int slabs) => Make("Block", m =>
    {
        m.Paint(Hot(color, 0.5f), glow: 0.5f).At(0, 0, 0, new Vector3(35, 45, 0)).Box(new Vector3(0.72f), 0.07f);
        for (var i = 0; i < slabs; i++)
        {
            var angle = i * 360f / slabs;
            var height = i % 2 == 0 ? 0.3f : -0.3f;
            var position = Maths.Polar(angle, 0.68f, height);
            m.Paint(color * (i % 2 == 0 ? 0.95f : 0.8f), glow: 0.5f)
                .At(position, new Vector3(i % 2 == 0 ? -24 : 24, angle, 0))
                .Box(new Vector3(0.62f, 0.66f, 0.17f), 0.05f);
        }
    });

    /// <summary>Nested rings, like a gyroscope.</summary>
    public static Mesh Rings(Color color, int rings) => Make("Rings", m =>
    {
        m.Paint(Hot(color, 0.7f), glow: 0.6f).Sphere(0.24f, 8);
        for (var i = 0; i < rings; i++)
        {
            m.Paint(color * (1 - 0.1f * i), glow: 0.5f).At(0, 0, 0, new Vector3(78 - i * 50, i * 70, 0));
            AddRing(m, radius: 1 - 0.22f * i, width: 0.16f, thickness: 0.06f, sides: 24);
        }
    });

    public static readonly Mesh
        Spike = Make("Spike", m => m.Paint(Color.White, glow: 0.6f).At(0, -0.5f, 0).Lathe(4, new(0.05f, 0), new(0.2f, 0.25f), new(0, 1))),
        Cube = Make("Cube", m => m.Paint(Color.White, glow: 0.4f).Box(new Vector3(0.7f), 0.08f)),
        Hoop = Make("Hoop", m => AddRing(m.Paint(Color.White, glow: 0.4f), 0.5f, 0.12f, 0.05f));

    /// <summary>Adds a closed band around the y axis.</summary>
    public static MeshBuilder AddRing(MeshBuilder m, float radius, float width, float thickness, int sides = 20)
    {
        var sections = new Vector3[sides][];
        for (var i = 0; i < sides; i++)
        {
            var rotation = Maths.Euler(0, i * 360f / sides, 0);
            sections[i] = [Corner(0, 0), Corner(1, 0), Corner(1, 1), Corner(0, 1)];

            Vector3 Corner(int outwards, int up) =>
                rotation.Rotate(new Vector3(0, (up - 0.5f) * width, radius + (outwards - 0.5f) * thickness));
        }
        return m.Loft(sections, closed: true);
    }

    /// <summary>Adds a ring of upper faces only, for inlays: sides, however low, would show as dashes from afar.</summary>
    public static void AddFlatRing(MeshBuilder m, float radius, float width, int sides)
    {
        for (var i = 0; i < sides; i++)
        {
            Vector3 from = Maths.Euler(0, i * 360f / sides, 0).Forward(), to = Maths.Euler(0, (i + 1) * 360f / sides, 0).Forward();
            float inner = radius - width / 2, outer = radius + width / 2;
            m.Face(from * inner, from * outer, to * outer, to * inner);
        }
    }

    static Color Hot(Color color, float amount) => Color.Lerp(color, Color.Hex("#FFF0C2"), amount);

    static Mesh Make(string name, Action<MeshBuilder> shape) => new MeshBuilder().Vary(0.06f).With(shape).Build(name);
}
