/*
 * Keeps the character on the visible floor while the agent follows the navigation mesh. Begin
 * takes over the present height without a jump, Step eases it towards the measured offset and
 * measures again after enough horizontal movement, and PlaceOnGround ends the walk by moving the
 * root itself to the floor.
 */
namespace Game;

/// <summary>Measures how far the visible floor lies from the navigation mesh, and eases the agent's base offset to that.</summary>
sealed class GroundOffset(LocomotionAgent owner)
{
    const float SampleRangeMetres = 3;
    const float MaxSampleErrorMetres = 0.1f;

    Vector3 _measuredAt;
    float _offset, _floorHeight;
    int? _floorMask;

    NavAgent Agent => owner.Agent;
    int FloorMask => _floorMask ??= LocomotionAgent.FloorMask;

    public void Begin()
    {
        Measure();
        // With the mesh at 1.00, the floor at 0.96 and the root at 0.98, the offset starts at
        // -0.04 + 0.02 = -0.02, and Step then eases it to -0.04.
        Agent.BaseOffset = _offset + (owner.Root.Position.Y - _floorHeight);
    }

    public void Step()
    {
        if ((owner.Root.Position - _measuredAt).Flat().Length() > owner._BaseOffsetRecalcDist) Measure();
        Agent.BaseOffset = Maths.MoveTowards(Agent.BaseOffset, _offset, owner._MaxBaseOffsetStepValue);
    }

    public void PlaceOnGround()
    {
        Measure();
        Agent.BaseOffset = _offset = 0;
        // Has to be worked out before the root moves; afterwards the difference would be zero.
        owner.IK?.GrounderFBBIK?.Absorb(_floorHeight - owner.Root.Position.Y);
        owner.Root.SetPositionY(_floorHeight);
    }

    /// <summary>A failed measurement keeps the present height.</summary>
    void Measure()
    {
        var position = _measuredAt = owner.Root.Position;
        _floorHeight = position.Y;
        if (!NavMesh.Sample(position, SampleRangeMetres, new NavFilter(owner.AreaMask, Agent.AgentType), out var sample))
            owner.Logger.Warning?.Invoke($"No navigation mesh near {position}");
        else if (MathF.Max(MathF.Abs(sample.Position.X - position.X), MathF.Abs(sample.Position.Z - position.Z)) > MaxSampleErrorMetres)
            owner.Logger.Warning?.Invoke($"{position.Flat()} is off the navigation mesh, which is nearest at {sample.Position.Flat()}");
        else if (Physics.Ray(sample.Position + Vector3.UnitY, -Vector3.UnitY, out var hit, 2, FloorMask, QueryTriggers.Ignore))
        {
            _floorHeight = hit.Point.Y;
            _offset = _floorHeight - sample.Position.Y;
        }
        else
        {
            owner.Logger.Warning?.Invoke($"No floor at {sample.Position}");
            // Aiming at the present offset stops the easing.
            _offset = Agent.BaseOffset;
        }
    }
}
