namespace Engine;

/// <summary>
/// Packs the global shader values for fog and colour grading into what a pixel needs of them. There are two sets of both: one for gimmicks.
/// </summary>
sealed class FogAndGrading(string fogSuffix, string suffix)
{
    public static readonly FogAndGrading Normal = new("", ""), Gimmick = new("_Gimmick", "Gimmick");

    static readonly int
        Off = ShaderValue.Id("No_Post_Effect"), Rate = ShaderValue.Id("ColorGradientRate"), FogColors = ShaderValue.Id("FogColors"),
        FogScale = ShaderValue.Id("FogScale"), FogOffset = ShaderValue.Id("FogOffset"), GradingMatrix = ShaderValue.Id("GradingMatrix"),
        GradingExponent = ShaderValue.Id("GradingExponent");

    readonly int
        _nearColor = ShaderValue.Id("Gradient_Base_NearColor" + fogSuffix),
        _farColor = ShaderValue.Id("Gradient_Base_FarColor" + fogSuffix),
        _upColor = ShaderValue.Id("Gradient_Up_Color" + fogSuffix), _downColor = ShaderValue.Id("Gradient_Down_Color" + fogSuffix),
        _distance = ShaderValue.Id("Gradient_Base_Distance" + fogSuffix), _length = ShaderValue.Id("Gradient_Base_FadeLength" + fogSuffix),
        _height = ShaderValue.Id("BaseHeight" + fogSuffix), _spread = ShaderValue.Id("HeightSpread" + fogSuffix),
        _upScale = ShaderValue.Id("Gradient_Up_VScale" + fogSuffix), _downScale = ShaderValue.Id("Gradient_Down_VScale" + fogSuffix),
        _mixer = ShaderValue.Id("ColorGradientMixerMatrix" + suffix), _contrast = ShaderValue.Id("ColorGradientContrast" + suffix),
        _gamma = ShaderValue.Id("ColorGradientGamma" + suffix);

    public ValueStore Values { get; } = new();

    /// <summary>Updates the values and returns the cheapest shader variant that they allow.</summary>
    public ShaderVariant Update()
    {
        if (Value(Off, Vector4.One).X != 0) return ShaderVariant.Plain;
        return ShaderVariant.Fogged | UpdateFog() | UpdateGrading();
    }

    ShaderVariant UpdateFog()
    {
        Vector4 near = Value(_nearColor), far = Value(_farColor), up = Value(_upColor), down = Value(_downColor);
        Values.Set(FogColors, Columns(Premultiplied(near), Premultiplied(far), up, down));

        float perMetre = 1 / MathF.Max(Value(_length).X, 0.001f), upScale = Value(_upScale).X, downScale = Value(_downScale).X;
        float height = Value(_height).X, spread = Value(_spread).X;
        Values.Set(FogScale, new Vector4(perMetre, upScale, -downScale, 0));
        Values.Set(FogOffset,
            new Vector4(-Value(_distance).X * perMetre, -(height + spread) * upScale, (height - spread) * downScale, 0));
        return up.W > 0 ? ShaderVariant.FogAbove : ShaderVariant.Plain;
    }

    ShaderVariant UpdateGrading()
    {
        var mixer = ValueStore.Global.TryGet(_mixer, out Matrix4x4 found) ? found : Matrix4x4.Identity;
        Vector4 contrast = Value(_contrast, Vector4.One), gamma = Value(_gamma, Vector4.One);
        var hasGamma = gamma.AsVector3() != Vector3.One;
        var rate = Value(Rate).X;
        if (rate == 0 || (mixer.IsIdentity && contrast.AsVector3() == Vector3.One && !hasGamma)) return ShaderVariant.Plain;

        var matrix = Columns(Contrasted(0), Contrasted(1), Contrasted(2), Vector4.UnitW);
        // With a gamma, the shader applies the rate after it.
        Values.Set(GradingMatrix, hasGamma ? matrix : Matrix4x4.Lerp(Matrix4x4.Identity, matrix, rate));
        Values.Set(GradingExponent, new Vector4(Vector3.One / Vector3.Max(gamma.AsVector3(), new Vector3(0.01f)), 0));
        return hasGamma ? ShaderVariant.Graded | ShaderVariant.Gamma : ShaderVariant.Graded;

        // Contrast scales the distance to its pivot.
        Vector4 Contrasted(int channel) => (mixer[channel] - Vector4.UnitW * contrast.W) * contrast[channel] + Vector4.UnitW * contrast.W;
    }

    static Vector4 Premultiplied(Vector4 color) => new(color.AsVector3() * color.W, color.W);

    /// <summary>OpenGL takes the rows for columns.</summary>
    static Matrix4x4 Columns(Vector4 a, Vector4 b, Vector4 c, Vector4 d) =>
        new(a.X, a.Y, a.Z, a.W, b.X, b.Y, b.Z, b.W, c.X, c.Y, c.Z, c.W, d.X, d.Y, d.Z, d.W);

    static Vector4 Value(int id, Vector4 byDefault = default) => ValueStore.Global.TryGet(id, out Vector4 value) ? value : byDefault;
}
