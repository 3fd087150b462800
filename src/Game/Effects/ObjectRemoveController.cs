namespace Game.Effect;

/// <summary>Dissolves an object through its state machine, and restores it.</summary>
public sealed class ObjectRemoveController : Component
{
    /// <summary>In seconds: the cover's whole animation, and the start and duration of the particles.</summary>
    public sealed record TimeSetting(float CoverDuration = 3, float ParticleStartTime = 1.5f, float ParticleDuration = 3);

    /// <summary>A renderer to remove and the cover drawn over it, whose "_Phase" shader value runs from 0 to 2.</summary>
    public sealed record RemoveEffectData(Renderer TargetRenderer, Renderer CoverRenderer, ParticleSystem? Particles = null)
    {
        public void Revert()
        {
            TargetRenderer.Enabled = true;
            CoverRenderer.Object.SetActive(false);
            Particles?.Object.SetActive(false);
        }

        internal void Show(float time, TimeSetting setting)
        {
            var phase = setting.CoverDuration > 0 ? 2 * Maths.Clamp01(time / setting.CoverDuration) : 2;
            CoverRenderer.Object.SetActive(true);
            CoverRenderer.Transform.Pose = TargetRenderer.Transform.Pose;
            CoverRenderer.Values.Set("_Phase", phase);
            if (phase >= 1) TargetRenderer.Enabled = false;
            if (time > setting.ParticleStartTime) Particles?.Object.SetActive(true);
        }
    }

    public StateMachine? _Fsm;
    public RemoveEffectData[] _EffectData = [];

    /// <summary>Animates all covers together; the target renderers are hidden at the halfway point.</summary>
    public static IEnumerator<Wait> Vanish(RemoveEffectData[] effects, TimeSetting setting)
    {
        var settled = setting.ParticleStartTime + (Array.Exists(effects, static e => e.Particles != null) ? setting.ParticleDuration : 0);
        for (var time = Clock.Delta; ; time += Clock.Delta)
        {
            foreach (var effect in effects) effect.Show(time, setting);
            if (time >= MathF.Max(setting.CoverDuration, settled)) yield break;
            yield return Wait.Frame;
        }
    }

    public void ShowObjectRemoveEffect() => _Fsm?.Send("REMOVE_OBJECT");

    public void RevertObjectRemoveEffect()
    {
        foreach (var effect in _EffectData) effect.Revert();
    }
}
