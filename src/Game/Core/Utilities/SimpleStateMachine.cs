namespace Game;

/// <summary>A minimal code-driven state machine: the current state and the time spent in it.</summary>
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

    /// <summary>Call once a frame. The callback is skipped while the game is paused.</summary>
    public void Update(Action<TState, float>? onUpdate)
    {
        var before = CurrentState;
        if (Clock.Delta > 0) onUpdate?.Invoke(CurrentState, StateTime);
        if (EqualityComparer<TState>.Default.Equals(before, CurrentState)) StateTime += Clock.Delta;
    }
}
