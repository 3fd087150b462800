namespace Game;

// What a held object does about the things that it touches.
public sealed partial class Grabbable
{
    const string TagRotateWall = "GrabbableRotateWall";
    const float PressAngle = 45, RotateTime = 0.2f;

    /// <summary>What presses on it from above ends the hold, so that nobody flies on what he carries.</summary>
    public bool _IsHandleBreakOnCollision = true;

    /// <summary>It turns flat against walls that are made for it.</summary>
    public bool _IsRotateAlongWall;

    /// <summary>The speed at which it springs back from what it has touched for so many seconds; 0 for never.</summary>
    public float _ReboundFactor = 1.25f, _ReboundTimeInterval = 0.25f;

    readonly Dictionary<Collider, float> _touched = [];
    Routine? _wallTurn;

    protected override void OnCollisionEnter(Collision collision)
    {
        if (!_IsRotateAlongWall || !IsBeingGrabbed || _wallTurn is { IsDone: false } || !collision.Other.Object.AdvancedCompareTag(TagRotateWall)) return;
        if (FlatAgainst(collision.Points[0].Normal) is { } goal) _wallTurn = Run(TurnTo(goal));
    }

    protected override void OnCollisionStay(Collision collision)
    {
        if (!IsBeingGrabbed) return;
        if (_IsHandleBreakOnCollision && IsPressedBy(collision))
        {
            Player.Instance.ForcedEndGrab(this, playSE: true, vibrate: true, forceResetPointer: false);
            _Rigidbody.Velocity = Vector3.Zero;
            return;
        }
        Device!._ControlAction!.OnHeldObjectContact(collision.Points[0].Normal);
        if (_ReboundFactor > 0) Rebound(collision);
    }

    protected override void OnCollisionExit(Collision collision) => _touched.Remove(collision.Other);

    bool IsPressedBy(Collision collision) =>
        collision.OtherBody != null && _Rigidbody.WorldCenterOfMass.Y < collision.Points[0].Position.Y
        && Maths.Angle(collision.Points[0].Normal, -Vector3.UnitY) <= PressAngle;

    void Rebound(Collision collision)
    {
        if (!_touched.TryGetValue(collision.Other, out var time))
        {
            _touched.Add(collision.Other, 0);
            return;
        }
        time += Clock.Step;
        if (time > _ReboundTimeInterval)
        {
            _Rigidbody.AddForce(collision.Points[0].Normal * _ReboundFactor, ForceMode.VelocityChange);
            time = 0;
        }
        _touched[collision.Other] = time;
    }

    void EndContacts()
    {
        _wallTurn?.Stop();
        _touched.Clear();
    }

    /// <summary>The nearest of the 24 ways to stand square to a wall; none when it already does.</summary>
    Quaternion? FlatAgainst(Vector3 normal)
    {
        var side = Vector3.Cross(normal, Vector3.UnitY);
        if (side.Normal() == Vector3.Zero) side = Vector3.UnitX;
        var up = Vector3.Cross(side, normal);

        Quaternion? best = null;
        var least = float.PositiveInfinity;
        foreach (var (forward, above) in new[] { (normal, up), (normal, side), (side, up), (side, normal), (up, normal), (up, side) })
            foreach (var (a, b) in new[] { (1, 1), (-1, 1), (1, -1), (-1, -1) })
            {
                var rotation = Maths.LookRotation(forward * a, above * b);
                var angle = Maths.Angle(Transform.Rotation, rotation);
                if (angle == 0) return null;
                if (angle < least)
                {
                    best = rotation;
                    least = angle;
                }
            }
        return best;
    }

    IEnumerator<Wait> TurnTo(Quaternion goal)
    {
        var from = Transform.Rotation;
        for (var time = 0f; time < RotateTime;)
        {
            time += Clock.Delta;
            Transform.Rotation = Maths.Slerp(from, goal, time / RotateTime);
            yield return Wait.Frame;
        }
        Transform.Rotation = goal;
        _Rigidbody.Awaken();
    }
}
