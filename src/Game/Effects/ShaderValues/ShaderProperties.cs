namespace Game;

/// <summary>A named shader value.</summary>
public readonly record struct Property<T>(string Name, T Value);

/// <summary>A list of shader values that is applied in one call. Later entries overwrite earlier ones of the same name.</summary>
public sealed class ShaderProperties
{
    public Property<Color>[] ColorProperties = [];
    public Property<float>[] FloatProperties = [];
    public Property<int>[] IntProperties = [];
    public Property<Texture>[] TextureProperties = [];
    public Property<Vector4>[] Vector4Properties = [];

    public bool CanApply() =>
        ColorProperties.Length + FloatProperties.Length + IntProperties.Length + TextureProperties.Length + Vector4Properties.Length > 0;

    public void ApplyTo(ValueStore values)
    {
        foreach (var (name, value) in ColorProperties) values.Set(name, value);
        foreach (var (name, value) in FloatProperties) values.Set(name, value);
        foreach (var (name, value) in IntProperties) values.Set(name, value);
        foreach (var (name, value) in TextureProperties) values.Set(name, value);
        foreach (var (name, value) in Vector4Properties) values.Set(name, value);
    }
}

/// <summary>Holds a list of shader values on an object, so that actions and clips can refer to it.</summary>
public sealed class ShaderPropertiesObject : Component
{
    public ShaderProperties _ShaderProperties = new();

    public ShaderProperties ShaderProperties => _ShaderProperties;
}
