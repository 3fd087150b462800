using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The GLSL files in the folder "Shaders" beside the program. Needs no GPU.</summary>
static partial class ShaderSources
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Shaders");

    static HashSet<string>? _uniforms;

    public static string Read(string name) => File.ReadAllText(Path.Combine(Folder, name + ".glsl"));

    /// <summary>Whether any shader declares a uniform of that name.</summary>
    public static bool DeclaresUniform(string name) => (_uniforms ??= FindUniforms()).Contains(name);

    static HashSet<string> FindUniforms() =>
    [
        .. Directory.EnumerateFiles(Folder, "*.glsl")
            .SelectMany(file => UniformDeclaration().Matches(File.ReadAllText(file)))
            .SelectMany(match => match.Groups[1].Value.Split(','))
            .Select(declarator => declarator.Split('[', '=')[0].Trim()),
    ];

    [GeneratedRegex(@"\buniform\s+\w+\s+([^;]+);")]
    private static partial Regex UniformDeclaration();
}
