namespace Game;

/// <summary>
/// A weight that the player pulls back with the magnet and lets swing. A joint keeps its body on the arc; this component makes it strike
/// only while it is fast, and brings it to rest soon after.
/// </summary>
public sealed class Pendulum : Component
{
    /// <summary>Sent to the state machine of what the weight strikes.</summary>
    public const string StruckEventName = "STRUCK";

    /// <summary>Drag for the swing after a release, and for all later ones.</summary>
    const float SwingDrag = 0.02f, SettleDrag = 2;

    public Grabbable _Grabbable = null!;
    public Transform _Pivot = null!;

    /// <summary>Tilted to hang from the pivot; the body itself never rotates.</summary>
    public Transform _Model = null!;

    /// <summary>A trigger that is on only while the weight is fast enough to strike.</summary>
    public Collider _Striker = null!;

    /// <summary>Scales gravity while the weight swings freely: on a long chain the true period feels sluggish.</summary>
    public float _GravityScale = 2.5f;

    /// <summary>In m/s.</summary>
    public float _MinStrikeSpeed = 2;
    [Names(Named.Sound)] public string _StrikeSoundID = "";

    bool _isSwinging;

    /// <summary>How far the weight is pulled back against its forward axis, in degrees; negative on the far side.</summary>
    public float Angle
    {
        get
        {
            var offset = Transform.DirectionToLocal(Transform.Position - _Pivot.Position);
            return MathF.Atan2(-offset.Z, -offset.Y) * Maths.RadToDeg;
        }
    }

    Body Body => _Grabbable.Rigidbody;

    protected override void Wake() => _Grabbable.OnEndGrab += () => _isSwinging = true;

    protected override void PhysicsStep()
    {
        _Striker.Enabled = _Grabbable.IsEnabled && Body.Velocity.Length() >= _MinStrikeSpeed;
        if (_Grabbable.IsBeingGrabbed) return;

        // The swing is over once the weight falls back on the far side.
        if (Angle < 0 && Vector3.Dot(Body.Velocity, Transform.Forward) < 0) _isSwinging = false;
        Body.Drag = _isSwinging ? SwingDrag : SettleDrag;
        Body.AddForce(Physics.Gravity * (_GravityScale - 1), ForceMode.Acceleration);
    }

    protected override void LateStep() => _Model.LocalRotation = Maths.Euler(Angle, 0, 0);

    protected override void OnCollisionEnter(Collision collision)
    {
        if (collision.RelativeVelocity.Length() < _MinStrikeSpeed) return;
        _isSwinging = false;
        if (_StrikeSoundID != "") SoundManager.Instance.Play3D(_StrikeSoundID, Transform.Pose);
        collision.Other.Get<StateMachine>()?.Offer(StruckEventName);
    }
}
