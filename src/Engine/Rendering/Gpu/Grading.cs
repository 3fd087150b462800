namespace Engine;

/// <summary>Inspects the colour grading set in the global shader values.</summary>
static class Grading
{
    static readonly int Rate = ShaderValue.Id("ColorGradientRate"), Mixer = ShaderValue.Id("ColorGradientMixerMatrix"),
        Contrast = ShaderValue.Id("ColorGradientContrast"), Gamma = ShaderValue.Id("ColorGradientGamma");

    /// <summary>True if the grading changes no colour, so the cheaper shader variant can be used.</summary>
    public static bool IsNeutral
    {
        get
        {
            var values = ValueStore.Global;
            if (!values.TryGet(Rate, out Vector4 rate) || rate.X == 0) return true;
            return (!values.TryGet(Mixer, out Matrix4x4 mixer) || mixer.IsIdentity) && IsOne(Contrast) && IsOne(Gamma);

            bool IsOne(int id) => !values.TryGet(id, out Vector4 value) || value is { X: 1, Y: 1, Z: 1 };
        }
    }
}
