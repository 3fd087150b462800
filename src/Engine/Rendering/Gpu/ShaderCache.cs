using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// What a shader is compiled for. Each variant leaves out what a draw call doesn't need, because software runs both sides of every branch.
/// </summary>
[Flags]
enum ShaderVariant
{
    Plain = 0,

    /// <summary>For the shadow map.</summary>
    Depth = 1,
    Bones = 2,
    Graded = 4,

    /// <summary>Compiles the same code, but keeps the uniforms of the gimmicks' fog and grading apart from the others.</summary>
    Gimmick = 8,

    /// <summary>Dissolves near the camera.</summary>
    FadesNear = 16,

    /// <summary>Without the texture of paper.</summary>
    Grainless = 32,

    /// <summary>The lowest and the highest quality of light.</summary>
    PlainLight = 64, FineLight = 128,
    Shadows = 256,

    /// <summary>With point lights.</summary>
    Lamps = 512,
    Textured = 1024,

    /// <summary>With an exponent in the colour grading.</summary>
    Gamma = 2048,
    Fogged = 4096,

    /// <summary>Fog that also hangs near the eye or above a height.</summary>
    ThickFog = 8192,

    /// <summary>Without gloss.</summary>
    Matt = 16384,

    /// <summary>Too far away for soft edges of shadows.</summary>
    Distant = 32768,
    PostEffects = Graded | Gamma | Fogged | ThickFog,

    /// <summary>What reaches only some of the surfaces in a view.</summary>
    Local = Shadows | Lamps | Fogged | ThickFog,
}

/// <summary>Compiles and caches the shaders in the "Shaders" folder beside the program. "Common.glsl" is prepended to each.</summary>
sealed class ShaderCache(GL gl, bool isSoftware) : IDisposable
{
    const ShaderVariant Lighting =
        ShaderVariant.PlainLight | ShaderVariant.FineLight | ShaderVariant.Shadows | ShaderVariant.Lamps | ShaderVariant.Matt
        | ShaderVariant.Distant;

    readonly Dictionary<(string, ShaderVariant), ShaderProgram?> _programs = [];
    readonly string _common = ShaderSources.Read("Common");

    /// <summary>Null if the shader fails to load or compile; the error is logged once.</summary>
    public ShaderProgram? Find(string name, ShaderVariant variant)
    {
        if (!_programs.TryGetValue((name, variant), out var program)) _programs[(name, variant)] = program = Load(name, variant);
        return program;
    }

    /// <summary>The number of programs, each of which may serve several variants.</summary>
    public int Count => _programs.Values.Distinct().Count();

    public void Dispose()
    {
        foreach (var program in _programs.Values.Distinct()) program?.Dispose();
    }

    static string Define(string name, bool on) => on ? $"#define {name}\n" : "";

    static ShaderVariant UnusedBy(string source)
    {
        var unused = ShaderVariant.Plain;
        if (!source.Contains("lit(") && !source.Contains("litFace(") && !source.Contains("LAMPS")) unused |= Lighting;
        if (!source.Contains("MATT")) unused |= ShaderVariant.Matt;
        if (!source.Contains("TEXTURED")) unused |= ShaderVariant.Textured;
        return unused;
    }

    ShaderProgram? Load(string name, ShaderVariant variant)
    {
        try
        {
            var source = ShaderSources.Read(name);
            var movesVertices = source.Contains("vec4 projectVertex(");
            var pixelSource = source;
            // Don't compile a shader again for what it doesn't use.
            if ((variant & UnusedBy(source)) != 0) return Find(name, variant & ~UnusedBy(source));
            if (variant.HasFlag(ShaderVariant.Depth) && !source.Contains("discard"))
            {
                if (!movesVertices && name != "Depth") return Find("Depth", variant);
                pixelSource = "void main() { }";
            }
            return new ShaderProgram(gl, Stage("VERTEX", source), Stage("PIXEL", pixelSource));

            string Stage(string stage, string text) =>
                "#version 330 core\n"
                + Define(stage, true)
                + Define("SOFTWARE", isSoftware)
                + Define("CUSTOM_VERTEX", movesVertices)
                + Define("BONES", variant.HasFlag(ShaderVariant.Bones))
                + Define("GRADED", variant.HasFlag(ShaderVariant.Graded))
                + Define("FADES_NEAR", variant.HasFlag(ShaderVariant.FadesNear))
                + Define("GRAINLESS", variant.HasFlag(ShaderVariant.Grainless))
                + Define("DISTANT", variant.HasFlag(ShaderVariant.Distant))
                + Define("PLAIN_LIGHT", variant.HasFlag(ShaderVariant.PlainLight))
                + Define("FINE_LIGHT", variant.HasFlag(ShaderVariant.FineLight))
                + Define("SHADOWS", variant.HasFlag(ShaderVariant.Shadows))
                + Define("LAMPS", variant.HasFlag(ShaderVariant.Lamps))
                + Define("TEXTURED", variant.HasFlag(ShaderVariant.Textured))
                + Define("GAMMA", variant.HasFlag(ShaderVariant.Gamma))
                + Define("FOGGED", variant.HasFlag(ShaderVariant.Fogged))
                + Define("MATT", variant.HasFlag(ShaderVariant.Matt))
                + Define("THICK_FOG", variant.HasFlag(ShaderVariant.ThickFog))
                + $"#line 1\n{_common}\n#line 1\n{text}\n";
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Error($"The shader \"{name}\" can't be used. {error.Message}");
            return null;
        }
    }
}
