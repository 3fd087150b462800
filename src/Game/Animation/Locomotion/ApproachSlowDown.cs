namespace Game;

/// <summary>Brakes a walk in three stages as it nears the goal. Distances are along the path.</summary>
sealed class ApproachSlowDown
{
    const float SpeedKeptPerLevel = 0.66f;

    MoveSettingSO _setting = MoveSettingSO.Default;
    float _goalRadius, _radius;

    /// <summary>0 before braking starts, then 1 to 3.</summary>
    public int Level { get; private set; }
    public float TargetSpeed { get; private set; }

    /// <summary>A short walk gets a shorter braking distance, or none.</summary>
    public void Begin(MoveSettingSO setting, float goalRadius, float distance)
    {
        _setting = setting;
        _goalRadius = goalRadius;
        _radius = distance < goalRadius + 0.1f ? 0 : MathF.Min(setting.ApproachSlowDownRadius, (distance - goalRadius) / 2);
        Level = 0;
        TargetSpeed = 0;
    }

    /// <summary>Returns the navigation agent's new speed.</summary>
    public float Step(float distance, float agentSpeed, float actualSpeed)
    {
        var outside = distance - _goalRadius;
        if (outside > _radius) return agentSpeed;

        var level = outside <= MathF.Min(_radius / 4, 0.4f) ? 3 : outside <= MathF.Min(_radius / 2, 0.8f) ? 2 : 1;
        if (level > Level)
        {
            Level = level;
            agentSpeed = MathF.Min(agentSpeed, actualSpeed);
            TargetSpeed = SpeedForLevel(distance, agentSpeed);
        }
        return agentSpeed > TargetSpeed ? MathF.Max(TargetSpeed, agentSpeed * _setting.ApproachSlowDownRate) : agentSpeed;
    }

    float SpeedForLevel(float distance, float speed)
    {
        var min = _setting.ApproachSlowDownMinSpeed;
        if (Level == 3) return min;

        var reduced = speed * SpeedKeptPerLevel;
        var floor = Level == 2 ? (reduced > 1 || distance < 0.3f ? 1.5f : 2) : (reduced > 1 || distance < 0.6f ? 2 : 3);
        // A walk that is already slow isn't sped up.
        return speed > min && speed < 1.5f * min ? speed : MathF.Max(reduced, min * floor);
    }
}
