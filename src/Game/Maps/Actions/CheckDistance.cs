namespace Game;

/// <summary>Compares the distance between two objects or points with a threshold.</summary>
public sealed class CheckDistance : FsmAction
{
    public Var<SceneObject?> Target1, Target2;

    /// <summary>Fallback positions, used while the matching target is missing.</summary>
    public Var<Vector3> Vector1, Vector2;
    public Var<float> Distance;
    [Names(Named.Event)] public string? GreaterThanEvent, EqualsEvent, LessThanEvent;
    public Var<float> SqrMagnitude, Magnitude;
    public bool CheckOnce, EveryFrame;
    public Var<float> CheckInterval = 1;

    float _sqrDistance, _elapsed;

    public override bool NeverFinishes => !CheckOnce;

    public override void Enter()
    {
        _sqrDistance = Distance.Value * Distance.Value;
        _elapsed = 0;
        Check();
        if (CheckOnce) Finish();
    }

    public override void Step()
    {
        _elapsed += Clock.Delta;
        if (!EveryFrame && _elapsed < CheckInterval.Value) return;
        _elapsed = 0;
        Check();
    }

    void Check()
    {
        var position1 = Target1.Value.Alive()?.Transform.Position ?? Vector1.Value;
        var position2 = Target2.Value.Alive()?.Transform.Position ?? Vector2.Value;
        var offset = position1 - position2;
        var sqrMagnitude = offset.LengthSquared();
        SqrMagnitude.Value = sqrMagnitude;
        Magnitude.Value = MathF.Sqrt(sqrMagnitude);
        // A zero offset means that the targets are identical or not set yet: send no event.
        if (offset == Vector3.Zero) return;
        Send(sqrMagnitude > _sqrDistance ? GreaterThanEvent : sqrMagnitude < _sqrDistance ? LessThanEvent : EqualsEvent);
    }
}
