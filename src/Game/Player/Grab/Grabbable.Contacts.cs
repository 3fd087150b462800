namespace Game;

// Collision responses while the object is held.
public sealed partial class Grabbable
{
    /// <summary>A contact within this angle of straight down counts as pressing from above.</summary>
    const float PressAngleDegrees = 45;

    /// <summary>Duration of the alignment with a wall.</summary>
    const float RotateSeconds = 0.2f;

    /// <summary>A body pressing from above breaks the grab, so that the player can't fly by standing on the object.</summary>
    public bool _IsHandleBreakOnCollision = true;

    /// <summary>Aligns the object with walls tagged "GrabbableRotateWall" on contact.</summary>
    public bool _IsRotateAlongWall;

    /// <summary>Rebound speed in m/s (0 disables it), applied after each interval of continuous contact, in seconds.</summary>
    public float _ReboundFactor = 1.25f, _ReboundTimeInterval = 0.25f;

    readonly Dictionary<Collider, float> _contactSeconds = [];
    Routine? _wallAlignment;

    protected override void OnCollisionEnter(Collision collision)
    {
        if (!_IsRotateAlongWall || !IsBeingGrabbed || _wallAlignment is { IsDone: false }) return;
        if (!collision.Other.Object.AdvancedCompareTag(Const.TagGrabbableRotateWall)) return;
        if (AlignedRotation(collision.Points[0].Normal) is { } goal) _wallAlignment = Run(RotateTo(goal));
    }

    protected override void OnCollisionStay(Collision collision)
    {
        if (!IsBeingGrabbed) return;
        if (_IsHandleBreakOnCollision && IsPressedBy(collision))
        {
            var device = Device;
            Player.Instance.ForcedEndGrab(this, playSE: true, vibrate: true, forceResetPointer: false);
            device!._ControlAction!.Refuse(ClickRefusal.PressedDown);
            _Rigidbody.Velocity = Vector3.Zero;
            return;
        }
        Device!.Magnet.OnHeldObjectContact(collision.Points[0].Normal);
        if (_ReboundFactor > 0) Rebound(collision);
    }

    protected override void OnCollisionExit(Collision collision) => _contactSeconds.Remove(collision.Other);

    bool IsPressedBy(Collision collision) =>
        collision.OtherBody != null && _Rigidbody.WorldCenterOfMass.Y < collision.Points[0].Position.Y
        && Maths.Angle(collision.Points[0].Normal, -Vector3.UnitY) <= PressAngleDegrees;

    void Rebound(Collision collision)
    {
        if (!_contactSeconds.TryGetValue(collision.Other, out var time))
        {
            _contactSeconds.Add(collision.Other, 0);
            return;
        }
        time += Clock.Step;
        if (time > _ReboundTimeInterval)
        {
            _Rigidbody.AddForce(collision.Points[0].Normal * _ReboundFactor, ForceMode.VelocityChange);
            time = 0;
        }
        _contactSeconds[collision.Other] = time;
    }

    void EndContacts()
    {
        _wallAlignment?.Stop();
        _contactSeconds.Clear();
    }

    /// <summary>Returns the nearest of the 24 rotations that are axis-aligned with a wall, or null when already aligned.</summary>
    Quaternion? AlignedRotation(Vector3 normal)
    {
        var side = Vector3.Cross(normal, Vector3.UnitY);
        if (side.Normalized() == Vector3.Zero) side = Vector3.UnitX;
        var up = Vector3.Cross(side, normal);

        Quaternion? best = null;
        var smallestAngle = float.PositiveInfinity;
        foreach (var (forward, above) in new[] { (normal, up), (normal, side), (side, up), (side, normal), (up, normal), (up, side) })
            foreach (var (a, b) in new[] { (1, 1), (-1, 1), (1, -1), (-1, -1) })
            {
                var rotation = Maths.LookRotation(forward * a, above * b);
                var angle = Maths.Angle(Transform.Rotation, rotation);
                if (angle == 0) return null;
                if (angle < smallestAngle)
                {
                    best = rotation;
                    smallestAngle = angle;
                }
            }
        return best;
    }

    IEnumerator<Wait> RotateTo(Quaternion goal)
    {
        var from = Transform.Rotation;
        for (var time = 0f; time < RotateSeconds;)
        {
            time += Clock.Delta;
            Transform.Rotation = Maths.Slerp(from, goal, time / RotateSeconds);
            yield return Wait.Frame;
        }
        Transform.Rotation = goal;
        _Rigidbody.WakeFromSleep();
    }
}
