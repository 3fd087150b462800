using Game.Effect;
using static Game.ObjectCoverEffectController;

namespace Game;

/// <summary>Makes the renderers of a mob or of its gun appear and vanish under dissolve covers.</summary>
public sealed class MobCoverEffectController : Component
{
    public sealed record EffectData(Renderer TargetRenderer, Renderer CoverRenderer, ObjectCoverParticleSetup? RemoveParticleSetup);

    static readonly TimeSetting EffectTimeSetting = new(CoverDuration: 2, ParticleStartTime: 0.5f, ParticleDuration: 1.5f);

    /// <summary>Without a material the covers keep their own.</summary>
    public Material? _GenerateEffectCoverRendererMaterial, _RemoveEffectCoverRendererMaterial;
    public EffectData[] _EffectDataList = [];

    ObjectCoverEffectController.EffectData[] _generateEffects = [], _removeEffects = [];
    Routine? _running;

    /// <summary>Renderers that are switched off now take part in neither effect.</summary>
    public void SetupEffectDataList()
    {
        var shown = Array.FindAll(_EffectDataList, e => e.TargetRenderer.Object.ActiveSelf);
        _generateEffects = [.. shown.Select(e => new ObjectGenerateController.GenerateEffectData(e.TargetRenderer, e.CoverRenderer))];
        _removeEffects =
            [.. shown.Select(e => new ObjectRemoveController.RemoveEffectData(e.TargetRenderer, e.CoverRenderer, e.RemoveParticleSetup))];
    }

    public void ShowGenerateEffect(Action? callbackOnFinished) =>
        Show(_generateEffects, _GenerateEffectCoverRendererMaterial, callbackOnFinished);

    public void ShowRemoveEffect(Action? callbackOnFinished) =>
        Show(_removeEffects, _RemoveEffectCoverRendererMaterial, callbackOnFinished);

    public void RevertGenerateEffect() => Revert(_generateEffects);
    public void RevertRemoveEffect() => Revert(_removeEffects);

    public void RevertAllEffects()
    {
        RevertGenerateEffect();
        RevertRemoveEffect();
    }

    void Show(ObjectCoverEffectController.EffectData[] effects, Material? material, Action? onFinished)
    {
        _running?.Stop();
        if (material != null)
            foreach (var effect in effects) Array.Fill(effect.CoverRenderer.Materials, material);
        _running = Timers.Run(this, Animate(effects, EffectTimeSetting, onFinished));
    }

    void Revert(ObjectCoverEffectController.EffectData[] effects)
    {
        _running?.Stop();
        RevertObjectCoverEffect(effects);
    }
}
