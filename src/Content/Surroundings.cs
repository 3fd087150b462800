using Game.Effect;

namespace Content;

/// <summary>
/// A scene's sky, light, wind, fog and colour grading. If several are enabled, as when the result room opens over a map,
/// the latest applies.
/// </summary>
public sealed class Surroundings : Component
{
    /// <summary>Fog starts this much later on gimmicks, so that they stand out at a distance.</summary>
    const float GimmickFogDelayMetres = 10;

    static readonly PerGame<List<Surroundings>> Stack = new(() => []);

    public Weather Weather = new();
    public ColorGradientSetting Grading = new();

    /// <summary>Add colour grading areas to it while the scene is being built.</summary>
    public PostEffectScript PostEffect { get; } = new() { Enabled = false };

    protected override void Wake() => Object.Add(PostEffect);

    protected override void OnEnable()
    {
        Stack.Value.LastOrDefault()?.PostEffect.Enabled = false;
        Stack.Value.Add(this);
        Apply();
    }

    protected override void OnDisable()
    {
        PostEffect.Enabled = false;
        Stack.Value.Remove(this);
        Stack.Value.LastOrDefault(s => s.IsActiveAndEnabled)?.Apply();
    }

    void Apply()
    {
        Weather.Apply();
        ApplyFog(PostEffect);
        PostEffect._GlobalColorGradient = PostEffect._GlobalColorGradientGimmick = Grading;
        PostEffect.Enabled = true;
        if (!WindController.IsExists) return;
        WindController.Instance.Transform.Rotation = Maths.Euler(0, Weather.WindYaw, 0);
        WindController.Instance._GlobalWindForce = Weather.WindForce;
    }

    void ApplyFog(PostEffectScript post)
    {
        post._GradientBaseNearColor = post._GradientBaseNearColorGimmick = Weather.Fog.WithAlpha(0);
        post._GradientBaseFarColor = post._GradientBaseFarColorGimmick = Weather.Fog;
        post._GradientBaseDistance = Weather.FogDistance;
        post._GradientBaseDistanceGimmick = Weather.FogDistance + GimmickFogDelayMetres;
        post._GradientBaseFadeLength = post._GradientBaseFadeLengthGimmick = Weather.FogLength;
        post._GradientUpColor = post._GradientUpColorGimmick = Color.Clear;
        post._GradientDownColor = post._GradientDownColorGimmick = Weather.Mist;
        post._BaseHeight = post._BaseHeightGimmick = Weather.MistHeight;
        post._HeightSpread = post._HeightSpreadGimmick = 0;
        post._GradientDownVScale = post._GradientDownVScaleGimmick = 1 / Weather.MistDepth;
    }
}
