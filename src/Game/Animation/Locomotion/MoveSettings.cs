namespace Game;

/// <summary>The speed profile of a walk. Metres and seconds.</summary>
public sealed class MoveSettingSO
{
    public static readonly MoveSettingSO Default = new();

    public float AgentSpeed { get; init; } = 0.5f;
    public float AgentAcceleration { get; init; } = 8;
    public float StrafeSpeed { get; init; } = 0.5f;
    public float StrafeAcceleration { get; init; } = 8;

    /// <summary>The path distance outside the goal radius at which braking starts.</summary>
    public float ApproachSlowDownRadius { get; init; } = 0.5f;

    /// <summary>Per-frame factor on the speed while braking.</summary>
    public float ApproachSlowDownRate { get; init; } = 0.95f;
    public float ApproachSlowDownMinSpeed { get; init; } = 0.2f;

    /// <summary>Per-frame factor on the animator parameters while settling to idle.</summary>
    public float GoalSlowDownRate { get; init; } = 0.9f;

    /// <summary>The path distance at which the body starts turning to the goal facing.</summary>
    public float FaceGoalDirectionDist { get; init; } = 1;

    /// <summary>Degrees per frame.</summary>
    public float FaceGoalRotateSpeed { get; init; } = 30;
}

/// <summary>Picks a move setting by the mover's condition and the requested pace.</summary>
public sealed class MoveSettingMatrixSO
{
    public readonly record struct DataTuple(int OwnerCondition, int TargetCondition, MoveSettingSO? MoveSetting);

    public MoveSettingSO? Default;

    /// <summary>Of two entries for one cell, the later wins.</summary>
    public DataTuple[] Matrix = [];

    public MoveSettingSO? GetMoveSetting(int ownerCondition, int targetCondition) =>
        Array.FindLast(Matrix, cell => cell.OwnerCondition == ownerCondition && cell.TargetCondition == targetCondition).MoveSetting
        ?? Default;
}
