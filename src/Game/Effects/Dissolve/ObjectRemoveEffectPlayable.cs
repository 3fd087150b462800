/*
 * Drives the vanishing effect from a cut-scene's clock instead of a coroutine: OnBuild resolves
 * the scene references, OnStart activates the cover, and OnFrame poses the effect for the clip's
 * time.
 */
using Game;
using Game.Effect;

namespace Game
{
    /// <summary>A cut-scene clip that dissolves a renderer with the default timing. Nothing is undone when it ends.</summary>
    public sealed class ObjectRemoveEffectPlayable : Clip<ObjectRemoveCoverEffectBehaviour>
    {
        /// <summary>
        /// Equals the default ParticleStartTime of 1.5 plus ParticleDuration of 3.
        /// </summary>
        public const float DefaultDuration = 4.5f;

        public Exposed<Renderer> _TargetRenderer, _CoverRenderer;
        public Exposed<ObjectCoverParticleSetup> _ParticleSetup;
    }

    public sealed class ObjectRemoveCoverEffectBehaviour : ClipBehaviour<ObjectRemoveEffectPlayable>
    {
        ObjectRemoveController.RemoveEffectData? _effect;

        public override void OnBuild(Director director)
        {
            // Without a target or cover _effect stays null and the clip does nothing; the
            // particles are optional.
            if (Clip._TargetRenderer.Resolve(director) is { } target && Clip._CoverRenderer.Resolve(director) is { } cover)
                _effect = new(target, cover, Clip._ParticleSetup.Resolve(director));
        }

        public override void OnStart(ClipFrame frame) => _effect?.Begin();
        /// <summary>
        /// At 1.5 the phase is 2 * 1.5 / 3 = 1, so the target is hidden from there on.
        /// </summary>
        public override void OnFrame(ClipFrame frame) => _effect?.ShowAt(frame.Time, ObjectCoverEffectController.TimeSetting.Default);
    }
}

namespace CommonTracks
{
    public sealed class ObjectRemoveEffectTrack : Track<ObjectRemoveEffectPlayable>;
}
