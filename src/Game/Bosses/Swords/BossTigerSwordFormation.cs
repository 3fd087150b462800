namespace Game;

/// <summary>
/// Choreographs a group of swords for one attack. The boss calls <see cref="UpdateFormation"/> in its late step, and waits until
/// <see cref="IsPlaying"/> is false.
/// </summary>
public abstract class BossTigerSwordFormation : Component
{
    public abstract class Param;

    public Transform? BossTransform { get; private set; }
    public bool IsPlaying { get; private set; }

    protected SwordSquad Squad { get; } = new();

    /// <summary>Replaces the swords' own sound when an abort fades them out.</summary>
    protected virtual string? AbortSoundId => null;

    public virtual void Play(Transform bossTransform, Param param)
    {
        BossTransform = bossTransform;
        IsPlaying = true;
    }

    public abstract void UpdateFormation();

    /// <summary>An abort fades the swords out; otherwise they carry on with their last orders.</summary>
    public void Stop(bool abort)
    {
        BossTransform = null;
        IsPlaying = false;
        Squad.Disband(fadesOut: abort, AbortSoundId);
    }
}

/// <summary>A formation that runs through states, starting with the enum's first.</summary>
public abstract class BossTigerSwordFormation<TState> : BossTigerSwordFormation where TState : struct, Enum
{
    Action<TState, float>? _step;

    public SimpleStateMachine<TState> StateMachine { get; } = new();

    public override void Play(Transform bossTransform, Param param)
    {
        base.Play(bossTransform, param);
        StateMachine.ChangeState(default);
    }

    public sealed override void UpdateFormation()
    {
        if (Squad.Count > 0) StateMachine.Update(_step ??= StepState);
    }

    /// <summary>The time in the state is 0 in its first step.</summary>
    protected abstract void StepState(TState state, float time);
}
