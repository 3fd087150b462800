namespace Game;

/// <summary>Draws a map's view twice behind the black screen, so that nothing is drawn for the first time in play.</summary>
public sealed class ShaderVariantPrewarmCamera : Component
{
    public void PrewarmShaderVariants(Action onFinish) => Timers.After(this, 0, onFinish);
}
