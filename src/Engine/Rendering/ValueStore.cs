using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Maps shader value names to integer IDs.</summary>
public static class ShaderValue
{
    static readonly Dictionary<string, int> Ids = new()
    {
        ["_Color"] = Color,
        ["_EmissionScale"] = EmissionScale,
        ["_Phase"] = Phase,
        ["_Flash"] = Flash,
    };

    // These values are stored per instance, so setting them does not break a batch.
    internal const int Color = 1;
    internal const int EmissionScale = 2;
    internal const int Phase = 3;
    internal const int Flash = 4;

    /// <summary>The names of values that nothing reads, by ID.</summary>
    static readonly Dictionary<int, string> Undeclared = [];
    static readonly PerGame<HashSet<int>> Reported = new(() => []);

    public static int Id(string name)
    {
        if (Ids.TryGetValue(name, out var id)) return id;
        Ids[name] = id = Ids.Count + 1;
        if (!ShaderSources.DeclaresUniform(name) && !FogAndGrading.Reads(name)) Undeclared[id] = name;
        return id;
    }

    /// <summary>Logs an error, once a game, for a value that would have no effect, such as a misspelt one.</summary>
    internal static void CheckDeclared(int id)
    {
        if (Undeclared.TryGetValue(id, out var name) && Reported.Value.Add(id)) Log.Error($"No shader declares the value \"{name}\".");
    }
}

/// <summary>A set of shader values: floats, vectors and colours (all stored as <see cref="Vector4"/>), matrices and textures.</summary>
public sealed class ValueStore
{
    static readonly PerGame<ValueStore> Shared = new(() => new ValueStore());

    Dictionary<int, Vector4>? _vectors;
    Dictionary<int, Matrix4x4>? _matrices;
    Dictionary<int, Texture>? _textures;

    /// <summary>Values visible to every shader.</summary>
    public static ValueStore Global => Shared.Value;

    public int Count => (_vectors?.Count ?? 0) + (_matrices?.Count ?? 0) + (_textures?.Count ?? 0);

    /// <summary>Whether it holds a value that is not instanced, so that its renderer needs its own draw call.</summary>
    internal bool BreaksBatch { get; private set; }

    public void Set(int id, float value) => Set(id, new Vector4(value, 0, 0, 0));
    public void Set(int id, Vector4 value) => Put(ref _vectors, id, value);
    public void Set(int id, in Matrix4x4 value) => Put(ref _matrices, id, value);
    public void Set(int id, Texture value) => Put(ref _textures, id, value);
    public void Set(string name, float value) => Set(ShaderValue.Id(name), value);
    public void Set(string name, Vector4 value) => Set(ShaderValue.Id(name), value);
    public void Set(string name, in Matrix4x4 value) => Set(ShaderValue.Id(name), value);
    public void Set(string name, Texture value) => Set(ShaderValue.Id(name), value);

    /// <summary>Turns a shader keyword on or off by setting the value of that name to 1 or 0.</summary>
    public void SetKeyword(string keyword, bool on) => Set(keyword, on ? 1 : 0);
    public bool IsKeywordOn(string keyword) => Float(keyword) != 0;

    public bool TryGet(int id, out Vector4 value) => TryRead(_vectors, id, out value);
    public bool TryGet(int id, out Matrix4x4 value) => TryRead(_matrices, id, out value);
    public bool TryGet(int id, [NotNullWhen(true)] out Texture? value) => TryRead(_textures, id, out value);

    public float Float(string name) => TryGet(ShaderValue.Id(name), out Vector4 value) ? value.X : 0;

    public void Clear()
    {
        _vectors?.Clear();
        _matrices?.Clear();
        _textures?.Clear();
        BreaksBatch = false;
    }

    /// <summary>Copies all values of another store into this one, overwriting those with the same name.</summary>
    public void Add(ValueStore other)
    {
        foreach (var (id, value) in other._vectors ?? []) Set(id, value);
        foreach (var (id, value) in other._matrices ?? []) Set(id, value);
        foreach (var (id, value) in other._textures ?? []) Set(id, value);
    }

    internal void WriteTo(ref Instance instance)
    {
        if (_vectors == null) return;
        if (TryGet(ShaderValue.Color, out Vector4 color)) instance.Color = color;
        if (TryGet(ShaderValue.EmissionScale, out Vector4 scale)) instance.Glow *= new Vector4(scale.X, scale.X, scale.X, 1);
        if (TryGet(ShaderValue.Phase, out Vector4 phase)) instance.Phase = phase.X;
        if (TryGet(ShaderValue.Flash, out Vector4 flash)) instance.Glow.W = flash.X;
    }

    void Put<T>(ref Dictionary<int, T>? values, int id, in T value)
    {
        ShaderValue.CheckDeclared(id);
        (values ??= [])[id] = value;
        BreaksBatch |= id > ShaderValue.Flash;
    }

    static bool TryRead<T>(Dictionary<int, T>? values, int id, [MaybeNullWhen(false)] out T value)
    {
        if (values != null) return values.TryGetValue(id, out value);
        value = default;
        return false;
    }
}
