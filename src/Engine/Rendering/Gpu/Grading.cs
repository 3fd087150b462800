namespace Engine;

/// <summary>Inspects one of the two colour gradings in the global shader values.</summary>
sealed class Grading(string suffix)
{
    public static readonly Grading Normal = new(""), Gimmick = new("Gimmick");

    readonly int _rate = ShaderValue.Id("ColorGradientRate"), _mixer = ShaderValue.Id("ColorGradientMixerMatrix" + suffix),
        _contrast = ShaderValue.Id("ColorGradientContrast" + suffix), _gamma = ShaderValue.Id("ColorGradientGamma" + suffix);

    /// <summary>The cheaper plain variant if the grading changes no colour.</summary>
    public ShaderVariant Variant => IsNeutral ? ShaderVariant.Plain : ShaderVariant.Graded;

    bool IsNeutral
    {
        get
        {
            var values = ValueStore.Global;
            if (!values.TryGet(_rate, out Vector4 rate) || rate.X == 0) return true;
            return (!values.TryGet(_mixer, out Matrix4x4 mixer) || mixer.IsIdentity) && IsOne(_contrast) && IsOne(_gamma);

            bool IsOne(int id) => !values.TryGet(id, out Vector4 value) || value is { X: 1, Y: 1, Z: 1 };
        }
    }
}
