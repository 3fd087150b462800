namespace Game;

/// <summary>The current state of something that runs its own steps, and for how long it has been in it.</summary>
public sealed class SimpleStateMachine<TState>
{
    public TState CurrentState { get; set; } = default!;
    public float StateTime { get; set; }

    public event Action<TState>? OnStateChanged;

    public void ChangeState(TState state)
    {
        CurrentState = state;
        StateTime = 0;
        OnStateChanged?.Invoke(state);
    }

    /// <summary>One frame of the caller's step; none in a pause.</summary>
    public void Update(Action<TState, float>? onUpdate)
    {
        var before = CurrentState;
        if (Clock.Delta > 0) onUpdate?.Invoke(CurrentState, StateTime);
        if (EqualityComparer<TState>.Default.Equals(before, CurrentState)) StateTime += Clock.Delta;
    }
}
