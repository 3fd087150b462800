/*
 * Turns the global fog and grading settings into scale and offset vectors, colours and matrix rows
 * in Values, and picks the matching shader variant. Update reads the globals anew on each call;
 * UpdateFog also keeps the scale and offset that Reaches uses to test a box on the CPU, so Reaches
 * reflects the last Update that got as far as the fog. The two instances differ only in the names
 * they read, while the off switch and the grading rate are shared.
 */
namespace Engine;

/// <summary>
/// Packs the global shader values for fog and colour grading into what a pixel needs of them. There are two sets of both: one for gimmicks.
/// </summary>
sealed class FogAndGrading(string fogSuffix, string suffix)
{
    /// <summary>
    /// Must stay above Normal and Gimmick: static initialisers run in textual order, and
    /// constructing those two already adds names here.
    /// </summary>
    static readonly HashSet<string> Inputs = [];

    public static readonly FogAndGrading Normal = new("", ""), Gimmick = new("_Gimmick", "Gimmick");

    /// <summary>
    /// Names that go through Input are read from the globals and reported by Reads; those that use
    /// ShaderValue.Id directly are results written to Values.
    /// </summary>
    static readonly int
        Off = Input("No_Post_Effect"), Rate = Input("ColorGradientRate"), FogNear = ShaderValue.Id("FogNear"),
        FogFar = ShaderValue.Id("FogFar"), FogAbove = ShaderValue.Id("FogAbove"), FogBelow = ShaderValue.Id("FogBelow"),
        FogScale = ShaderValue.Id("FogScale"), FogOffset = ShaderValue.Id("FogOffset"), GradingRed = ShaderValue.Id("GradingRed"),
        GradingGreen = ShaderValue.Id("GradingGreen"), GradingBlue = ShaderValue.Id("GradingBlue"),
        GradingExponent = ShaderValue.Id("GradingExponent");

    readonly int
        _nearColor = Input("Gradient_Base_NearColor" + fogSuffix), _farColor = Input("Gradient_Base_FarColor" + fogSuffix),
        _upColor = Input("Gradient_Up_Color" + fogSuffix), _downColor = Input("Gradient_Down_Color" + fogSuffix),
        _distance = Input("Gradient_Base_Distance" + fogSuffix), _length = Input("Gradient_Base_FadeLength" + fogSuffix),
        _height = Input("BaseHeight" + fogSuffix), _spread = Input("HeightSpread" + fogSuffix),
        _upScale = Input("Gradient_Up_VScale" + fogSuffix), _downScale = Input("Gradient_Down_VScale" + fogSuffix),
        _mixer = Input("ColorGradientMixerMatrix" + suffix), _contrast = Input("ColorGradientContrast" + suffix),
        _gamma = Input("ColorGradientGamma" + suffix);

    Vector4 _scale, _offset;
    bool _isThick;

    public ValueStore Values { get; } = new();

    /// <summary>Whether a global value is packed here, so that it has an effect although no shader declares it.</summary>
    public static bool Reads(string name) => Inputs.Contains(name);

    /// <summary>Whether there is any fog between the eye and a box.</summary>
    public bool Reaches(in Bounds bounds, Vector3 eye)
    {
        // The distance from the eye to the box's farthest corner, as the larger offset is taken on
        // each axis.
        var farthest = Vector3.Max(Vector3.Abs(bounds.Min - eye), Vector3.Abs(bounds.Max - eye)).Length();
        // The tests are the distance ramp and the lower height ramp, taken at the box's farthest
        // and lowest points. Upper fog needs no test, because its alpha already sets _isThick.
        return _isThick || farthest * _scale.X + _offset.X > 0 || bounds.Min.Y * _scale.Z + _offset.Z > 0;
    }

    /// <summary>Updates the values and returns the cheapest shader variant that they allow.</summary>
    public ShaderVariant Update()
    {
        // The default of one means that effects stay off until the global is set to zero.
        if (Value(Off, Vector4.One).X != 0) return ShaderVariant.Plain;
        return ShaderVariant.Fogged | UpdateFog() | UpdateGrading();
    }

    ShaderVariant UpdateFog()
    {
        Vector4 near = Value(_nearColor), far = Value(_farColor), up = Value(_upColor), down = Value(_downColor);
        Values.Set(FogNear, Premultiplied(near));
        Values.Set(FogFar, Premultiplied(far));
        Values.Set(FogAbove, up);
        Values.Set(FogBelow, down);

        // The floor keeps a zero or unset fade length from dividing by zero.
        float perMetre = 1 / MathF.Max(Value(_length).X, 0.001f), upScale = Value(_upScale).X, downScale = Value(_downScale).X;
        float height = Value(_height).X, spread = Value(_spread).X;
        _scale = new Vector4(perMetre, upScale, -downScale, 0);
        // Each ramp is value * scale + offset. Distance 20 and length 50 give 0.02 and -0.4, so 0
        // at 20 m and 1 at 70 m. With height 10 and spread 2, the upper ramp starts at Y 12 and
        // the lower one at Y 8, growing downwards.
        _offset = new Vector4(-Value(_distance).X * perMetre, -(height + spread) * upScale, (height - spread) * downScale, 0);
        _isThick = near.W > 0 || up.W > 0;
        Values.Set(FogScale, _scale);
        Values.Set(FogOffset, _offset);
        return _isThick ? ShaderVariant.ThickFog : ShaderVariant.Plain;
    }

    ShaderVariant UpdateGrading()
    {
        var mixer = ValueStore.Global.TryGet(_mixer, out Matrix4x4 matrix) ? matrix : Matrix4x4.Identity;
        Vector4 contrast = Value(_contrast, Vector4.One), gamma = Value(_gamma, Vector4.One);
        var hasGamma = gamma.AsVector3() != Vector3.One;
        var rate = Value(Rate).X;
        // The pivot in contrast.W is not compared, since it cancels out at a contrast of one. An
        // unset rate reads as zero and also ends here.
        if (rate == 0 || (mixer.IsIdentity && contrast.AsVector3() == Vector3.One && !hasGamma)) return ShaderVariant.Plain;

        // With a gamma, the shader applies the rate after it.
        var linearRate = hasGamma ? 1 : rate;
        // Blends from the identity row to the graded one, so a rate of 0.5 goes half way.
        Values.Set(GradingRed, Vector4.Lerp(Vector4.UnitX, Contrasted(0), linearRate));
        Values.Set(GradingGreen, Vector4.Lerp(Vector4.UnitY, Contrasted(1), linearRate));
        Values.Set(GradingBlue, Vector4.Lerp(Vector4.UnitZ, Contrasted(2), linearRate));
        // A gamma of 2 gives the exponent 0.5; the floor caps exponents at 100.
        Values.Set(GradingExponent, new Vector4(Vector3.One / Vector3.Max(gamma.AsVector3(), new Vector3(0.01f)), 0));
        return hasGamma ? ShaderVariant.Graded | ShaderVariant.Gamma : ShaderVariant.Graded;

        // Contrast scales the distance to its pivot.
        Vector4 Contrasted(int channel) => (mixer[channel] - Vector4.UnitW * contrast.W) * contrast[channel] + Vector4.UnitW * contrast.W;
    }

    static int Input(string name)
    {
        Inputs.Add(name);
        return ShaderValue.Id(name);
    }

    static Vector4 Premultiplied(Vector4 color) => new(color.AsVector3() * color.W, color.W);

    static Vector4 Value(int id, Vector4 byDefault = default) => ValueStore.Global.TryGet(id, out Vector4 value) ? value : byDefault;
}
