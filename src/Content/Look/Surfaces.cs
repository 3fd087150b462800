using System.Runtime.CompilerServices;

namespace Content;

/// <summary>The shared materials: matt paper, glossy lacquer, and cloth that sways in the wind. Colours come from the vertices.</summary>
static class Surfaces
{
    const int PaperPart = 0;
    const int LacquerPart = 1;
    const int ClothPart = 2;
    const float LacquerGloss = 0.35f;

    /// <summary>Indexed by mesh part.</summary>
    public static readonly Material[] All =
    [
        new("Paper", Color.White),
        MakeLacquer(),
        new("Cloth", Color.White) { Shader = "Cloth", TwoSided = true },
    ];

    /// <summary>The same for things that move or can be used, with the gimmicks' fog and grading.</summary>
    public static readonly Material[] Gimmicks = Array.ConvertAll(All, material =>
    {
        var copy = material.Copy();
        copy.IsGimmick = true;
        return copy;
    });

    public static Material Glossy => Gimmicks[LacquerPart];

    /// <summary>The material for particles (paper, dust, petals, steam); each emitter supplies the colours.</summary>
    public static readonly Material Particles = new("Scraps", Color.White) { Shader = "Unlit", Blend = Blend.Transparent, TwoSided = true };

    /// <summary>For particles that must be seen from afar: diamonds with an ink edge.</summary>
    public static readonly Material InkedScraps =
        new("InkedScraps", Color.White) { Shader = "InkedScrap", Blend = Blend.Transparent, TwoSided = true };

    static readonly ConditionalWeakTable<Mesh, Mesh> MergedCache = [];
    static readonly Dictionary<Color, Material[]> GlowingCache = [];

    /// <summary>
    /// A copy in which the lacquer has joined the paper part, with its gloss in the vertices, which saves a draw call. The lacquer part
    /// is left empty, or dropped if it was the last.
    /// </summary>
    public static Mesh MergeLacquer(Mesh mesh) => mesh.Parts.Length <= LacquerPart ? mesh : MergedCache.GetValue(mesh, static source =>
    {
        var vertices = source.Vertices.ToArray();
        var lacquer = source.Parts[LacquerPart];
        foreach (var i in source.Indices.AsSpan(lacquer.First, lacquer.Count)) vertices[i] = vertices[i] with { Gloss = LacquerGloss };
        var solid = new MeshPart(0, lacquer.First + lacquer.Count);
        MeshPart[] parts = source.Parts.Length > ClothPart ? [solid, default, source.Parts[ClothPart]] : [solid];
        return source.With(vertices, parts);
    });

    /// <summary>Cached copies of <see cref="All"/> with an emission colour.</summary>
    public static Material[] Emissive(Color light)
    {
        if (GlowingCache.TryGetValue(light, out var cached)) return cached;
        var materials = Array.ConvertAll(All, m => m.Copy());
        foreach (var material in materials) material.Emission = light;
        return GlowingCache[light] = materials;
    }

    /// <summary>An unlit, alpha-blended material.</summary>
    public static Material UnlitTransparent(Color color) => new("Film", color) { Shader = "Unlit", Blend = Blend.Transparent };

    /// <summary>Adds a renderer that casts no shadow, for lights and menu parts.</summary>
    public static MeshRenderer AddShadowlessMesh(this SceneObject o, Mesh mesh, Material material, Pass pass = Pass.World) =>
        o.Add(new MeshRenderer { Mesh = mesh, Materials = [material], Pass = pass, CastsShadow = false });

    public static MeshBuilder Paper(this MeshBuilder m, Color color, float glow = 0) => m.UseSlot(PaperPart).Paint(color, glow);
    public static MeshBuilder Lacquer(this MeshBuilder m, Color color, float glow = 0) => m.UseSlot(LacquerPart).Paint(color, glow);

    /// <summary>The background for text: matt and partly emissive, so that highlights and shadows leave it readable.</summary>
    public static MeshBuilder Slate(this MeshBuilder m) => m.Paper(Color.Hex("#211F2A"), 0.5f);

    /// <summary>
    /// A strip of cloth along the z axis, pinned at the origin and swaying more towards its end. Its width tapers linearly.
    /// </summary>
    public static MeshBuilder Cloth(this MeshBuilder m, Color color, float length, float startWidth, float endWidth, int segments = 1)
    {
        m.UseSlot(ClothPart).Paint(color);
        for (var i = 0; i < segments; i++)
        {
            var near = (float)i / segments;
            var far = (i + 1f) / segments;
            var a = Maths.Lerp(startWidth, endWidth, near) / 2;
            var b = Maths.Lerp(startWidth, endWidth, far) / 2;
            m.Face(new(-a, 0, near * length), new(-b, 0, far * length), new(b, 0, far * length), new(a, 0, near * length));
        }
        return m;
    }

    static Material MakeLacquer()
    {
        var lacquer = new Material("Lacquer", Color.White);
        lacquer.Values.Set("_Gloss", LacquerGloss);
        return lacquer;
    }
}
