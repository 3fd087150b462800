/*
 * Starts the dissolve indirectly, by sending an event to the state machine if one is set, but
 * restores the entries directly.
 */
namespace Game;

/// <summary>Dissolves an object through its state machine, and restores it.</summary>
public sealed class ObjectRemoveController : ObjectCoverEffectController
{
    public const string RemoveEventName = "REMOVE_OBJECT";

    /// <summary>A renderer that vanishes.</summary>
    public sealed class RemoveEffectData(
        Renderer targetRenderer, Renderer coverRenderer, Effect.ObjectCoverParticleSetup? particleSetup = null)
        : EffectData(targetRenderer, coverRenderer, particleSetup)
    {
        /// <summary>
        /// Begin therefore leaves the target visible, and ShowAt disables it from phase 1 on,
        /// halfway through CoverDuration.
        /// </summary>
        protected override bool Appears => false;
    }

    public StateMachine? _Fsm;
    public RemoveEffectData[] _EffectData = [];

    public void ShowObjectRemoveEffect() => _Fsm?.Send(RemoveEventName);
    public void RevertObjectRemoveEffect() => RevertObjectCoverEffect(_EffectData);
}
