namespace Game;

/// <summary>A snapshot of a transform's parent and local pose.</summary>
public sealed class ParentInfo
{
    public Transform? Parent;
    public Vector3 Position, EulerAngles, Scale = Vector3.One;

    public static ParentInfo Create(Transform transform) => new()
    {
        Parent = transform.Parent,
        Position = transform.LocalPosition,
        EulerAngles = transform.LocalEuler,
        Scale = transform.LocalScale,
    };

    public void ApplyTo(Transform transform)
    {
        transform.SetParent(Parent);
        transform.LocalPosition = Position;
        transform.LocalEuler = EulerAngles;
        transform.LocalScale = Scale;
    }
}
