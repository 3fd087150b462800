namespace Game;

/// <summary>Where something hangs.</summary>
public sealed class ParentInfo
{
    public Transform? Parent;
    public Vector3 Position, EulerAngles, Scale = Vector3.One;

    public static ParentInfo Create(Transform it) =>
        new() { Parent = it.Parent, Position = it.LocalPosition, EulerAngles = it.LocalEuler, Scale = it.LocalScale };

    public void ApplyTo(Transform it)
    {
        it.SetParent(Parent);
        it.LocalPosition = Position;
        it.LocalEuler = EulerAngles;
        it.LocalScale = Scale;
    }
}
