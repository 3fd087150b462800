using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Numbers for shader values, by their names.</summary>
public static class ShaderValue
{
    static readonly Dictionary<string, int> Ids = [];

    public static int Id(string name)
    {
        if (!Ids.TryGetValue(name, out var id)) Ids[name] = id = Ids.Count + 1;
        return id;
    }
}

/// <summary>Values for shaders: numbers, vectors and colours as a <see cref="Vector4"/>, matrices and textures as they are.</summary>
public sealed class ValueStore
{
    static readonly PerGame<ValueStore> Shared = new(() => new ValueStore());

    readonly Dictionary<int, Vector4> _vectors = [];
    readonly Dictionary<int, object> _others = [];

    /// <summary>The values that every shader of the scene sees.</summary>
    public static ValueStore Global => Shared.Value;

    public int Count => _vectors.Count + _others.Count;
    public IReadOnlyDictionary<int, Vector4> Vectors => _vectors;

    public void Set(int id, float value) => _vectors[id] = new Vector4(value, 0, 0, 0);
    public void Set(int id, Vector4 value) => _vectors[id] = value;
    public void Set(string name, float value) => Set(ShaderValue.Id(name), value);
    public void Set(string name, Vector4 value) => Set(ShaderValue.Id(name), value);

    /// <summary>A matrix or a texture.</summary>
    public void SetOther(int id, object value) => _others[id] = value;

    public bool TryGet(int id, out Vector4 value) => _vectors.TryGetValue(id, out value);
    public bool TryGetOther<T>(int id, [NotNullWhen(true)] out T? value)
    {
        value = _others.GetValueOrDefault(id) is T found ? found : default;
        return value != null;
    }

    public float Float(string name) => TryGet(ShaderValue.Id(name), out var value) ? value.X : 0;

    public void Clear()
    {
        _vectors.Clear();
        _others.Clear();
    }
}
