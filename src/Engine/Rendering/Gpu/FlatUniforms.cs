using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Lets pixel shaders read uniforms as flat varyings, which the vertex shader writes. A software rasteriser fetches a uniform separately
/// for every pixel, which can take more time than all the arithmetic.
/// </summary>
static partial class FlatUniforms
{
    /// <summary>Moves the uniforms of a source that both stages share to its front, declared as one of the stages needs them.</summary>
    public static string Apply(string source, bool isVertexStage)
    {
        string declarations = "", assignments = "";
        foreach (Match match in Declaration().Matches(source))
        {
            var type = match.Groups["type"].Value;
            foreach (Capture declarator in match.Groups["declarator"].Captures)
            {
                var name = declarator.Value.Split('=')[0].Trim();
                declarations += isVertexStage
                    ? $"uniform {type} {declarator.Value}; flat out {type} pixel_{name};\n"
                    : $"flat in {type} pixel_{name};\n#define {name} pixel_{name}\n";
                assignments += $"    pixel_{name} = {name};\n";
            }
        }
        if (isVertexStage) declarations += $"#define FLAT_UNIFORMS\nvoid writeFlatUniforms()\n{{\n{assignments}}}\n";
        return declarations + Declaration().Replace(source, "");
    }

    [GeneratedRegex(@"uniform (?<type>float|vec[234]|mat4) (?<declarator>(\([^()]*\)|[^,;()])+)(,(?<declarator>(\([^()]*\)|[^,;()])+))*;")]
    private static partial Regex Declaration();
}
