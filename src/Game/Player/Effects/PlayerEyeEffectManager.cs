namespace Game.Effect;

/// <summary>What is drawn over the player's whole view.</summary>
public sealed class PlayerEyeEffectManager : SingletonMonoBehaviour<PlayerEyeEffectManager>
{
    /// <summary>Less than this is not seen.</summary>
    const float LeastAlpha = 0.0001f;

    public MeshRenderer _EyeEffectMeshRenderer = null!;

    public void SetScreenFade(float alpha, Color color)
    {
        alpha = Maths.Clamp01(alpha);
        var isOn = alpha >= LeastAlpha;
        var values = _EyeEffectMeshRenderer.Values;
        values.Set("BLACK_OUT_FADE", isOn ? 1 : 0);
        values.Set("BlackOutFade", ToGamma(alpha));
        values.Set("_ScreenFadeColor", color);
        _EyeEffectMeshRenderer.Enabled = isOn;
    }

    static float ToGamma(float linear) => linear <= 0.0031308f ? linear * 12.92f : 1.055f * MathF.Pow(linear, 1 / 2.4f) - 0.055f;
}
