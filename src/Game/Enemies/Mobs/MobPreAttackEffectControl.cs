namespace Game;

/// <summary>Hides a mob's wind-up effect once the particle system on this object has played out.</summary>
public sealed class MobPreAttackEffectControl : ParticleStopReaction
{
    public SceneObject _PreAttackEffectRoot = null!;

    protected override void OnParticleSystemStopped() => _PreAttackEffectRoot.SetActive(false);
}
