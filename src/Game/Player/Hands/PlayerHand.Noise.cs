/*
 * Writes the value of each noise effect at the current map time to the hand's renderer, whenever
 * LateStep runs and time is advancing.
 */
namespace Game;

public sealed partial class PlayerHand
{
    /// <summary>A material property animated as a sawtooth wave.</summary>
    public sealed record NoiseEffect(
        string _PropertyName, float _Period = 60, float _Offset = 0, float _StartValue = 256, float _EndValue = 0)
    {
        public int PropertyId { get; } = ShaderValue.Id(_PropertyName);

        /// <summary>
        /// With the defaults, the value is 256 at 0 seconds, 128 at 30, and jumps back to 256 at
        /// 60.
        /// </summary>
        public float ValueAt(float time) => Maths.Lerp(_StartValue, _EndValue, Maths.Repeat(time - _Offset, _Period) / _Period);
    }

    public Renderer? _NoiseEffectRenderer;
    public NoiseEffect[] _NoiseEffects = [];

    void ShowNoise()
    {
        if (_NoiseEffectRenderer == null || Clock.Delta <= 0) return;
        foreach (var effect in _NoiseEffects)
            _NoiseEffectRenderer.Values.Set(effect.PropertyId, effect.ValueAt(GameManager.TimeSinceMapLoad));
    }
}
