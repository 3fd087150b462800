namespace Game;

/// <summary>
/// While enabled, draws the desktop hands onto a fast object near the centre of the view. A real hand can snatch at such an object;
/// a mouse would have to track it to within a degree.
/// </summary>
public sealed class AimAssist : Component
{
    static readonly PerGame<List<AimAssist>> Active = new(() => []);

    /// <summary>How far from the centre of the view the object may be, in degrees.</summary>
    public float _MaxAngle = 16;

    /// <summary>How far the object moves in the frame between aiming and pointing.</summary>
    public Vector3 Lead { get; set; }

    /// <summary>What to aim at instead of the view's centre, if there is one.</summary>
    internal static ViewTarget? Find(Vector3 eye, Vector3 direction)
    {
        ViewTarget? nearest = null;
        var nearestAngle = float.MaxValue;
        foreach (var assist in Active.Value)
        {
            if (assist.Object.GetInChildren<Collider>() is not { } collider) continue;
            var point = collider.Bounds.Center + assist.Lead;
            var angle = Maths.Angle(point - eye, direction);
            if (angle > assist._MaxAngle || angle >= nearestAngle) continue;
            nearest = new ViewTarget(point, collider);
            nearestAngle = angle;
        }
        return nearest;
    }

    protected override void OnEnable() => Active.Value.Add(this);
    protected override void OnDisable() => Active.Value.Remove(this);
}
