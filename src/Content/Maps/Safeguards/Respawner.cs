namespace Content;

/// <summary>Respawns a carryable object that has left its area, or lies out of sight behind a closed gate.</summary>
sealed class Respawner : Component
{
    const float RespawnDelaySeconds = 1.5f;

    /// <summary>Without an <see cref="Area"/>, only a fall this deep counts as lost.</summary>
    const float MaxFallMetres = 5;

    /// <summary>This close to its spawn point the object is never lost, even outside the area's bounds.</summary>
    const float HomeRadiusMetres = 2;

    public AreaBuilder? Area;

    /// <summary>The object returns from wherever it is dropped, for puzzles that are solved from a fixed spot.</summary>
    public bool AlwaysReturns;

    readonly StuckTimer _stuck = new();
    Grabbable _grabbable = null!;
    Pose _home;
    float _lostSeconds;

    protected override void Wake()
    {
        _grabbable = Get<Grabbable>()!;
        _home = Transform.Pose;
    }

    protected override void Step()
    {
        var position = Transform.Position;
        var isSafe = _grabbable.IsBeingGrabbed || _grabbable.IsFitting
            || Vector3.Distance(position, _home.Position) < HomeRadiusMetres;
        var isInBounds = isSafe || !AlwaysReturns && IsWithinReach(position);
        _lostSeconds = isInBounds ? 0 : _lostSeconds + Clock.Delta;
        var isStuck = _stuck.IsCheckDue && _stuck.Report(!isSafe && IsHiddenBehindGate(position));
        if (_lostSeconds >= RespawnDelaySeconds || isStuck) Respawn();
    }

    /// <summary>Whether the object may lie at a world position for good.</summary>
    public bool IsWithinReach(Vector3 position) => Area?.Contains(position) ?? position.Y > _home.Position.Y - MaxFallMetres;

    bool IsHiddenBehindGate(Vector3 position) => Area?.IsBehindClosedGate(position) == true && !LineOfSight.PlayerSees(position);

    void Respawn()
    {
        _lostSeconds = 0;
        PaperDissolve.Return(_grabbable._Rigidbody, _home with { Position = _home.Position + Vector3.UnitY });
    }
}
