namespace Engine;

/// <summary>Ties the body of its object to another one or, with none, to the world.</summary>
public abstract class Joint : Component
{
    Vector3? _connectedAnchor;

    public Body? ConnectedBody { get; set; }

    /// <summary>The tied point in this object's space.</summary>
    public Vector3 Anchor { get; set; }

    /// <summary>The tied point in the other object's space. Unless it is set, it lies where the anchor was on connecting.</summary>
    public Vector3 ConnectedAnchor { get => _connectedAnchor ?? FoundAnchor; set => _connectedAnchor = value; }

    /// <summary>How much more readily each body gives way, within this joint alone.</summary>
    public float MassScale { get; set; } = 1;
    public float ConnectedMassScale { get; set; } = 1;

    /// <summary>Beyond these the joint breaks: it is gone, and then <see cref="Broke"/> is called.</summary>
    public float BreakForce { get; set; } = float.PositiveInfinity;
    public float BreakTorque { get; set; } = float.PositiveInfinity;

    /// <summary>Whether the two bodies touch each other.</summary>
    public bool EnableCollision { get; set; }

    public Action<Joint>? Broke { get; set; }

    internal Body? OwnBody { get; private set; }
    internal JointConstraint? Tie { get; private set; }
    internal Vector3 FoundAnchor { get; private set; }

    protected override void OnEnable()
    {
        OwnBody = Get<Body>();
        Solver.Here.Add(this);
    }

    protected override void OnDisable()
    {
        Solver.Here.Remove(this);
        Untie();
    }

    /// <summary>Says what it holds in the coming step. One that was destroyed holds nothing any more.</summary>
    internal void Push()
    {
        var (own, other) = (OwnBody?.Solid?.It, ConnectedBody == null ? Solver.Here.World.NullBody : ConnectedBody.Solid?.It);
        if (!Exists || own == null || other == null)
        {
            Untie();
            return;
        }
        if (Tie == null || Tie.Body1 != own || Tie.Body2 != other)
        {
            Untie();
            Tie = JointConstraint.Make(own, other);
            var anchor = Transform.PointToWorld(Anchor);
            FoundAnchor = ConnectedBody?.Transform.PointToLocal(anchor) ?? anchor;
            RestTurn = Transform.Rotation.Inverse() * ConnectedRotation;
        }
        OwnBody!.Awaken();
        ConnectedBody?.Awaken();
        Tie.Begin(Transform.PointToWorld(Anchor), ConnectedBody?.Transform.PointToWorld(ConnectedAnchor) ?? ConnectedAnchor, MassScale, ConnectedMassScale);
        Hold(Tie);
    }

    /// <summary>Whether the last step was too much for it.</summary>
    internal bool HasBroken()
    {
        Tie?.End();
        return Tie != null && (Tie.Force > BreakForce || Tie.Torque > BreakTorque);
    }

    void Untie()
    {
        Tie?.Leave();
        Tie = null;
    }

    /// <summary>How the other body was turned against this one on connecting.</summary>
    private protected Quaternion RestTurn { get; private set; }

    /// <summary>The turn of the other body from there, as an axis in the world with the angle for its length.</summary>
    private protected Vector3 Turned => Body.Turn(Transform.Rotation * RestTurn, ConnectedRotation);
    Quaternion ConnectedRotation => ConnectedBody?.Transform.Rotation ?? Quaternion.Identity;

    private protected abstract void Hold(JointConstraint tie);

    private protected static void HoldPoints(JointConstraint tie)
    {
        tie.Move(Vector3.UnitX, tie.Gap.X, JointDrive.Stiff);
        tie.Move(Vector3.UnitY, tie.Gap.Y, JointDrive.Stiff);
        tie.Move(Vector3.UnitZ, tie.Gap.Z, JointDrive.Stiff);
    }

    private protected void HoldTurn(JointConstraint tie)
    {
        var turned = Turned;
        tie.Turn(Vector3.UnitX, turned.X, JointDrive.Stiff);
        tie.Turn(Vector3.UnitY, turned.Y, JointDrive.Stiff);
        tie.Turn(Vector3.UnitZ, turned.Z, JointDrive.Stiff);
    }
}

