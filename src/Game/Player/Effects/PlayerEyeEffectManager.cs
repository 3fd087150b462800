namespace Game.Effect;

/// <summary>What is drawn over the player's whole view.</summary>
public sealed class PlayerEyeEffectManager : SingletonMonoBehaviour<PlayerEyeEffectManager>
{
    /// <summary>Less than this is not seen.</summary>
    const float LeastAlpha = 0.0001f;

    public MeshRenderer? _EyeEffectMeshRenderer;

    public Color ScreenFadeColor { get; private set; }

    public void SetScreenFade(float alpha, Color color)
    {
        ScreenFadeColor = color.WithAlpha(Maths.Clamp01(alpha));
        if (_EyeEffectMeshRenderer == null) return;
        _EyeEffectMeshRenderer.Values.Set("_Color", ScreenFadeColor);
        _EyeEffectMeshRenderer.Enabled = alpha >= LeastAlpha;
    }
}
