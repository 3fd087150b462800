namespace Game.Effect;

/// <summary>What is drawn over the player's whole view.</summary>
public sealed class PlayerEyeEffectManager : SingletonMonoBehaviour<PlayerEyeEffectManager>
{
    public Color ScreenFadeColor { get; private set; }

    public void SetScreenFade(float alpha, Color color) => ScreenFadeColor = color.WithAlpha(Maths.Clamp01(alpha));
}
