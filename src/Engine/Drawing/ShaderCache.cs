using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The shaders, from the files in the folder "Shaders" beside the program. Each goes on where "Common.glsl" ends.
/// </summary>
sealed class ShaderCache(GL gl) : IDisposable
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Shaders");

    readonly Dictionary<(string, bool), ShaderProgram?> _programs = [];
    readonly string _common = File.ReadAllText(Path.Combine(Folder, "Common.glsl"));

    public static IEnumerable<string> Names =>
        Directory.GetFiles(Folder, "*.glsl").Select(f => Path.GetFileNameWithoutExtension(f)!).Where(n => n != "Common").Order();

    /// <summary>None when it has a fault, which the log tells once. The one for shadows draws depth alone.</summary>
    public ShaderProgram? Find(string name, bool shadow = false)
    {
        if (!_programs.TryGetValue((name, shadow), out var program)) _programs[(name, shadow)] = program = Load(name, shadow);
        return program;
    }

    public void Dispose()
    {
        foreach (var program in _programs.Values) program?.Dispose();
    }

    ShaderProgram? Load(string name, bool shadow)
    {
        try
        {
            var source = File.ReadAllText(Path.Combine(Folder, name + ".glsl"));
            var places = source.Contains("vec4 place(");
            if (shadow && !places && name != "Shadow") return Find("Shadow", true);

            return new ShaderProgram(gl, Stage("VERTEX", source), Stage("PIXEL", shadow ? "void main() { }" : source));

            string Stage(string define, string text) =>
                $"#version 330 core\n#define {define}\n{(places ? "#define PLACES\n" : "")}#line 1\n{_common}\n#line 1\n{text}\n";
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Error($"The shader \"{name}\" can't be used. {error.Message}");
            return null;
        }
    }
}
