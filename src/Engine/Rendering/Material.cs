namespace Engine;

/// <summary>How a surface mixes with what lies behind it.</summary>
public enum Blend { Opaque, Transparent, Additive }

/// <summary>What a surface looks like.</summary>
public sealed class Material(string name, Color color)
{
    public string Name { get; } = name;
    public Color Color = color;

    /// <summary>Light of its own. Reserved for what matters in play.</summary>
    public Color Emission = Color.Black;

    /// <summary>Which shader draws it, by the name of its file.</summary>
    public string Shader = "Lit";
    public Blend Blend;

    /// <summary>Both sides of its triangles are seen.</summary>
    public bool TwoSided;
    public ValueStore Values { get; } = new();

    /// <summary>Solid, and nothing but the light plays on it.</summary>
    internal bool IsPlain => Shader == "Lit" && Blend == Blend.Opaque && !TwoSided;

    public Material Copy()
    {
        var copy = new Material(Name, Color) { Emission = Emission, Shader = Shader, Blend = Blend, TwoSided = TwoSided };
        copy.Values.Add(Values);
        return copy;
    }
}
