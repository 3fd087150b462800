namespace Engine;

/// <summary>How a surface is blended with the background.</summary>
public enum Blend { Opaque, Transparent, Additive }

/// <summary>A shader with its colours, render state and values.</summary>
public sealed class Material(string name, Color color)
{
    public string Name { get; } = name;
    public Color Color = color;

    /// <summary>Emissive colour. Reserved for objects that matter to gameplay.</summary>
    public Color Emission = Color.Black;

    /// <summary>The shader's file name, without extension.</summary>
    public string Shader = "Lit";
    public Blend Blend;

    /// <summary>Disables back-face culling.</summary>
    public bool TwoSided;

    /// <summary>Selects the second set of fog and colour grading values.</summary>
    public bool IsGimmick;
    public ValueStore Values { get; private set; } = new();

    /// <summary>Opaque, single-sided and using the standard shader.</summary>
    internal bool IsPlain => Shader == "Lit" && Blend == Blend.Opaque && !TwoSided;

    /// <summary>The same material in another colour. Both share their values, so one draw call can cover both.</summary>
    public Material Tinted(Color color)
    {
        var tinted = (Material)MemberwiseClone();
        tinted.Color = color;
        return tinted;
    }

    public Material Copy()
    {
        var copy = Tinted(Color);
        copy.Values = new ValueStore();
        copy.Values.Add(Values);
        return copy;
    }
}
