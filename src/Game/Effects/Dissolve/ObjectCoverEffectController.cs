using Game.Effect;

namespace Game;

/// <summary>
/// Makes objects appear or vanish under a cover: a second renderer with a dissolve material, whose "_Phase" runs from 0 to 2. At phase 1
/// the cover hides the object completely, and the object's own renderer is switched.
/// </summary>
public class ObjectCoverEffectController : Component
{
    /// <summary>In seconds: the cover's whole animation, and the start and duration of the particles.</summary>
    public sealed record TimeSetting(float CoverDuration = 3, float ParticleStartTime = 1.5f, float ParticleDuration = 3)
    {
        public static readonly TimeSetting Default = new();
    }

    /// <summary>One renderer with its cover. Cover and particles stay active after the effect, until <see cref="Revert"/>.</summary>
    public abstract class EffectData(Renderer targetRenderer, Renderer coverRenderer, ObjectCoverParticleSetup? particleSetup)
    {
        static readonly int PropIdPhase = ShaderValue.Id("_Phase");

        public Renderer TargetRenderer { get; } = targetRenderer;
        public Renderer CoverRenderer { get; } = coverRenderer;
        public ObjectCoverParticleSetup? ParticleSetup { get; } = particleSetup;

        protected abstract bool Appears { get; }

        public void Revert()
        {
            TargetRenderer.Enabled = true;
            CoverRenderer.Object.SetActive(false);
            ParticleSetup?.Object.SetActive(false);
        }

        internal void Begin()
        {
            if (Appears) TargetRenderer.Enabled = false;
            CoverRenderer.Object.SetActive(true);
            ParticleSetup?.SetupWithRenderer(CoverRenderer);
        }

        internal float EndTime(TimeSetting setting, bool waitUntilParticleEnd)
        {
            var waits = waitUntilParticleEnd && (Appears || ParticleSetup != null);
            return MathF.Max(setting.CoverDuration, setting.ParticleStartTime + (waits ? setting.ParticleDuration : 0));
        }

        internal void ShowAt(float time, TimeSetting setting)
        {
            var phase = setting.CoverDuration > 0 ? 2 * Maths.Clamp01(time / setting.CoverDuration) : 2;
            CoverRenderer.Values.Set(PropIdPhase, phase);
            CoverRenderer.Transform.Pose = TargetRenderer.Transform.Pose;
            if (phase >= 1) TargetRenderer.Enabled = Appears;
            if (ParticleSetup == null) return;
            ParticleSetup.Transform.Rotation = Quaternion.Identity;
            if (time > setting.ParticleStartTime) ParticleSetup.Object.SetActive(true);
        }
    }

    /// <summary>
    /// Runs all entries together, the first step inside this call. Cancelling, or destroying a target, ends the effect where it is and
    /// without the callback. Cancel a running effect before starting another on the same entries.
    /// </summary>
    public static Routine? ShowObjectCoverEffect(
        EffectData[] effectDataArray, TimeSetting timeSetting, Action? onFinished, bool waitUntilParticleEnd, CancellationToken token) =>
        Routines.Start(Animate(effectDataArray, timeSetting, onFinished, waitUntilParticleEnd), token);

    /// <summary>The steps of <see cref="ShowObjectCoverEffect"/>, for callers that run them in a coroutine of their own.</summary>
    public static IEnumerator<Wait> Animate(
        EffectData[] effects, TimeSetting setting, Action? onFinished = null, bool waitUntilParticleEnd = true)
    {
        foreach (var effect in effects) effect.Begin();
        var endTime = effects.Max(e => (float?)e.EndTime(setting, waitUntilParticleEnd)) ?? 0;
        for (var time = Clock.Delta; ; time += Clock.Delta)
        {
            foreach (var effect in effects)
            {
                if (effect.TargetRenderer.Alive() == null) yield break;
                effect.ShowAt(time, setting);
            }
            if (time >= endTime) break;
            yield return Wait.Frame;
        }
        onFinished?.Invoke();
    }

    public static void RevertObjectCoverEffect(EffectData[] effectDataArray)
    {
        foreach (var effect in effectDataArray) effect.Revert();
    }
}
