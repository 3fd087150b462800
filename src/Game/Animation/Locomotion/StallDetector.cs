namespace Game;

/// <summary>Detects a walk that no longer gets anywhere, from a moving average of its velocity.</summary>
sealed class StallDetector
{
    /// <summary>The time a walk has to get going.</summary>
    public const float GraceSeconds = 0.5f;

    const int MoveHistorySampleCountLong = 10;
    const int MoveHistorySampleCountShort = 2;
    const float FastSpeedSqr = 0.5f;
    const float StallSpeedSqr = 0.0001f;

    readonly Queue<Vector3> _samples = new(MoveHistorySampleCountLong + 1);

    /// <summary>The number of samples averaged. It shrinks once the walk has been fast.</summary>
    public int Window { get; private set; } = MoveHistorySampleCountLong;

    public void Reset()
    {
        _samples.Clear();
        Window = MoveHistorySampleCountLong;
    }

    public bool IsStalled(Vector3 velocity, LocomotionAgent.NavigationRequest request)
    {
        if (velocity.LengthSquared() > FastSpeedSqr && _samples.Count > MoveHistorySampleCountShort) Window = MoveHistorySampleCountShort;
        _samples.Enqueue(velocity);
        if (_samples.Count <= Window) return false;

        while (_samples.Count > Window) _samples.Dequeue();
        var sum = Vector3.Zero;
        foreach (var sample in _samples) sum += sample;

        var precise = Math.Clamp(request.GoalRadius * request.GoalRadius * 2.25f, StallSpeedSqr / 100, StallSpeedSqr);
        return (sum / Window).LengthSquared() < (request.IsHighPrecisionMode ? precise : StallSpeedSqr);
    }
}
