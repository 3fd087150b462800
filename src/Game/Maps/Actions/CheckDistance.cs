namespace Game;

/// <summary>Compares how far two objects or points lie apart with a distance.</summary>
public sealed class CheckDistance : FsmAction
{
    public Var<SceneObject?> Target1, Target2;

    /// <summary>Each counts while there is no such object.</summary>
    public Var<Vector3> Vector1, Vector2;
    public Var<float> Distance;
    [Names(Named.Event)] public string? GreaterThanEvent, EqualsEvent, LessThanEvent;
    public Var<float> SqrMagnitude, Magnitude;
    public bool CheckOnce, EveryFrame;
    public Var<float> CheckInterval = 1;

    float _sqrDistance, _elapsed;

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
        var way = (Target1.Value.Alive()?.Transform.Position ?? Vector1.Value) - (Target2.Value.Alive()?.Transform.Position ?? Vector2.Value);
        var square = way.LengthSquared();
        SqrMagnitude.Value = square;
        Magnitude.Value = MathF.Sqrt(square);
        // Two that are the same thing, or not there yet, have no distance to tell.
        if (way != Vector3.Zero) Send(square > _sqrDistance ? GreaterThanEvent : square < _sqrDistance ? LessThanEvent : EqualsEvent);
    }
}
