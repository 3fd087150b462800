/*
 * Supplies the appearing variant of the cover effect: Begin hides the target's renderer, and
 * ShowAt enables it from phase 1 on.
 */
using Game.Effect;

namespace Game;

public sealed class ObjectGenerateController : ObjectCoverEffectController
{
    /// <summary>A renderer that appears.</summary>
    public sealed class GenerateEffectData(Renderer targetRenderer, Renderer coverRenderer, ObjectCoverParticleSetup? particleSetup = null)
        : EffectData(targetRenderer, coverRenderer, particleSetup)
    {
        protected override bool Appears => true;
    }
}
