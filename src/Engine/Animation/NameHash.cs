namespace Engine;

/// <summary>FNV-1a hash of a state, parameter or bone name. Converts implicitly from string and int; 0 means no name.</summary>
public readonly record struct NameHash(int Value)
{
    public static NameHash Of(string? name)
    {
        if (string.IsNullOrEmpty(name)) return default;
        var hash = 2166136261u;
        foreach (var c in name) hash = (hash ^ c) * 16777619;
        return new NameHash(hash == 0 ? 1 : (int)hash);
    }

    public static implicit operator NameHash(string? name) => Of(name);
    public static implicit operator NameHash(int value) => new(value);
    public static implicit operator int(NameHash name) => name.Value;
}
