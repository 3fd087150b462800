namespace Engine;

/// <summary>Connects this object's body to another body or, if there is none, to the world.</summary>
public abstract class Joint : Component
{
    Vector3? _connectedAnchor;

    public Body? ConnectedBody { get; set; }

    /// <summary>The attachment point in this object's local space.</summary>
    public Vector3 Anchor { get; set; }

    /// <summary>The attachment point in the connected body's local space. Defaults to where the anchor was on connecting.</summary>
    public Vector3 ConnectedAnchor { get => _connectedAnchor ?? AutoConnectedAnchor; set => _connectedAnchor = value; }

    /// <summary>Scales each body's inverse mass and inertia for this joint only; a larger value makes the body act lighter.</summary>
    public float MassScale { get; set; } = 1;
    public float ConnectedMassScale { get; set; } = 1;

    /// <summary>Above either limit the joint is destroyed, and then <see cref="Broke"/> is called.</summary>
    public float BreakForce { get; set; } = float.PositiveInfinity;
    public float BreakTorque { get; set; } = float.PositiveInfinity;

    /// <summary>Whether the two connected bodies collide with each other.</summary>
    public bool EnableCollision { get; set; }

    public Action<Joint>? Broke { get; set; }

    internal Body? OwnBody { get; private set; }
    internal JointConstraint? Constraint { get; private set; }
    internal Vector3 AutoConnectedAnchor { get; private set; }

    protected override void OnEnable()
    {
        OwnBody = Get<Body>();
        Solver.Instance.Add(this);
    }

    protected override void OnDisable()
    {
        Solver.Instance.Remove(this);
        Disconnect();
    }

    /// <summary>Sets up the constraint rows for the coming step, or disconnects if the joint or one of its bodies is gone.</summary>
    internal void WriteToSolver()
    {
        var own = OwnBody?.SolverBody?.RigidBody;
        var other = ConnectedBody == null ? Solver.Instance.World.NullBody : ConnectedBody.SolverBody?.RigidBody;
        if (!Exists || own == null || other == null)
        {
            Disconnect();
            return;
        }
        if (Constraint == null || Constraint.Body1 != own || Constraint.Body2 != other)
        {
            Disconnect();
            Constraint = JointConstraint.Connect(own, other);
            var anchor = Transform.PointToWorld(Anchor);
            AutoConnectedAnchor = ConnectedBody?.Transform.PointToLocal(anchor) ?? anchor;
            RestRotation = Transform.Rotation.Inverse() * ConnectedRotation;
        }
        OwnBody!.WakeFromSleep();
        ConnectedBody?.WakeFromSleep();
        var connectedAnchor = ConnectedBody?.Transform.PointToWorld(ConnectedAnchor) ?? ConnectedAnchor;
        Constraint.Begin(Transform.PointToWorld(Anchor), connectedAnchor, MassScale, ConnectedMassScale);
        AddRows(Constraint);
    }

    /// <summary>Whether the last step exceeded the break force or torque.</summary>
    internal bool HasBroken()
    {
        Constraint?.MeasureForces();
        return Constraint != null && (Constraint.Force > BreakForce || Constraint.Torque > BreakTorque);
    }

    void Disconnect()
    {
        Constraint?.Remove();
        Constraint = null;
    }

    /// <summary>The connected body's rotation relative to this one on connecting.</summary>
    private protected Quaternion RestRotation { get; private set; }

    /// <summary>The connected body's deviation from the rest rotation, as a world-space rotation vector.</summary>
    private protected Vector3 RotationError => Body.RotationVector(Transform.Rotation * RestRotation, ConnectedRotation);
    Quaternion ConnectedRotation => ConnectedBody?.Transform.Rotation ?? Quaternion.Identity;

    private protected abstract void AddRows(JointConstraint constraint);

    private protected static void LockPosition(JointConstraint constraint)
    {
        constraint.AddLinearRow(Vector3.UnitX, constraint.Separation.X, JointDrive.Stiff);
        constraint.AddLinearRow(Vector3.UnitY, constraint.Separation.Y, JointDrive.Stiff);
        constraint.AddLinearRow(Vector3.UnitZ, constraint.Separation.Z, JointDrive.Stiff);
    }

    private protected void LockRotation(JointConstraint constraint)
    {
        var error = RotationError;
        constraint.AddAngularRow(Vector3.UnitX, error.X, JointDrive.Stiff);
        constraint.AddAngularRow(Vector3.UnitY, error.Y, JointDrive.Stiff);
        constraint.AddAngularRow(Vector3.UnitZ, error.Z, JointDrive.Stiff);
    }
}
