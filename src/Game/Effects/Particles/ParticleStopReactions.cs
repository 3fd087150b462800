/*
 * Lets an object react when its particle system ends. The base class ties its handler to the
 * system's stop event from waking until destruction, and a subclass decides what happens:
 * deactivating or destroying a target, or invoking a delegate.
 */
namespace Game;

/// <summary>Reacts when the particle system on the same object has stopped and its last particle has died.</summary>
public abstract class ParticleStopReaction : Component
{
    protected abstract void OnParticleSystemStopped();

    /// <summary>
    /// Without a particle system on the object at this moment nothing is subscribed, so one added
    /// later goes unnoticed.
    /// </summary>
    protected override void Wake() => Get<ParticleSystem>()?.Stopped += OnParticleSystemStopped;
    protected override void OnDestroy() => Get<ParticleSystem>()?.Stopped -= OnParticleSystemStopped;
}

public sealed class InactiveOnParticleSystemStopped : ParticleStopReaction
{
    public SceneObject? _Target;

    protected override void OnParticleSystemStopped() => _Target.Alive()?.SetActive(false);
}

public sealed class DestroyOnParticleSystemStopped : ParticleStopReaction
{
    public SceneObject? _Target;

    protected override void OnParticleSystemStopped() => _Target.Alive()?.Destroy();
}

public sealed class InvokeOnParticleSystemStopped : ParticleStopReaction
{
    public Action? _Event;

    protected override void OnParticleSystemStopped() => _Event?.Invoke();
}
