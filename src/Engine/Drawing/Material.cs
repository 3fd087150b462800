namespace Engine;

/// <summary>How a surface mixes with what lies behind it.</summary>
public enum Blend { Opaque, Transparent, Additive }

/// <summary>What a surface looks like.</summary>
public sealed class Material(string name, Color color)
{
    public string Name { get; } = name;
    public Color Color = color;
    public Color Emission = Color.Black;

    /// <summary>Which of the drawing's shaders is used.</summary>
    public string Shader = "Lit";
    public Blend Blend;
    public ValueStore Values { get; } = new();

    public Material Copy()
    {
        var copy = new Material(Name, Color) { Emission = Emission, Shader = Shader, Blend = Blend };
        foreach (var (id, value) in Values.Vectors) copy.Values.Set(id, value);
        return copy;
    }
}
