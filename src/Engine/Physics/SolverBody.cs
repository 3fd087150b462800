using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>The solver's representation of a <see cref="Engine.Body"/> or of a static collider.</summary>
sealed class SolverBody
{
    /// <summary>The solver cannot handle smaller shapes.</summary>
    const float MinSizeMetres = 0.001f;

    /// <summary>An attached collider, with the shape and body-relative pose last given to the solver.</summary>
    sealed class Attachment(Collider collider)
    {
        public readonly Collider Collider = collider;
        public Shape Shape;
        public Vector3 Position;
        public Quaternion Rotation;
        public RigidBodyShape? SolverShape;

        public bool IsAt(Vector3 position, Quaternion rotation) =>
            Vector3.DistanceSquared(position, Position) < 1e-6f && MathF.Abs(Quaternion.Dot(rotation, Rotation)) > 1 - 1e-6f;
    }

    readonly Solver _solver;
    readonly Transform _origin;
    readonly List<Attachment> _attachments = [];
    int _version = -1;
    bool _shapesDirty = true;

    public SolverBody(Solver solver, Transform origin, Body? body = null)
    {
        _solver = solver;
        _origin = origin;
        Body = body;
        RigidBody = solver.World.CreateRigidBody();
        RigidBody.Tag = this;
        RigidBody.Friction = 0.5f;
        if (body == null) RigidBody.MotionType = MotionType.Static;
    }

    /// <summary>Null for a static collider.</summary>
    public Body? Body { get; }
    public RigidBody RigidBody { get; }

    /// <summary>The centre of mass in local axes, unscaled. Computed from the colliders unless overridden.</summary>
    public Vector3 Center { get; private set; }
    public Vector3? CenterOverride { get; set { field = value; _shapesDirty = true; } }

    public void Add(Collider collider)
    {
        _attachments.Add(new Attachment(collider));
        collider.SolverBody = this;
        _shapesDirty = true;
    }

    public void Remove(Collider collider)
    {
        _attachments.RemoveAll(p => p.Collider == collider);
        collider.SolverBody = null;
        _shapesDirty = true;
    }

    /// <summary>Removes the body from the solver and detaches its colliders.</summary>
    public void Destroy()
    {
        foreach (var attachment in _attachments) attachment.Collider.SolverBody = null;
        _solver.World.Remove(RigidBody);
    }

    public Collider OwnerOf(RigidBodyShape shape)
    {
        foreach (var attachment in _attachments)
            if (_attachments.Count == 1 || attachment.SolverShape == shape) return attachment.Collider;
        throw new KeyNotFoundException($"{_origin.Object} has no such shape.");
    }

    /// <summary>Copies the transform's pose to the solver, and rebuilds the shapes if they changed.</summary>
    public void ReadTransform()
    {
        var shapesDirty = _shapesDirty;
        if (!shapesDirty && _version == _origin.Version) return;
        if (shapesDirty) ClearShapes();
        _version = _origin.Version;
        RigidBody.Orientation = _origin.Rotation;
        RigidBody.Position = _origin.Position + _origin.Rotation.Rotate(Center);
        if (shapesDirty) AddShapes();
    }

    /// <summary>The object's pose according to the solver.</summary>
    public Pose Pose
    {
        get
        {
            Quaternion rotation = RigidBody.Orientation;
            return new Pose((Vector3)RigidBody.Position - rotation.Rotate(Center), rotation);
        }
    }

    /// <summary>Writes a pose to the transform without it counting as a teleport in the next step.</summary>
    public void WriteTransform(in Pose pose)
    {
        _origin.Pose = pose;
        _version = _origin.Version;
    }

    /// <summary>Handles a collider that was resized or moved relative to its body, such as one on a bone.</summary>
    public void SyncCollider(Collider collider)
    {
        if (_shapesDirty) return;
        ref var shape = ref collider.Parts[0].Shape;
        var (position, rotation) = LocalPose(shape);
        foreach (var attachment in _attachments)
        {
            if (attachment.Collider != collider || attachment.Shape.HasSameSize(shape) && attachment.IsAt(position, rotation)) continue;
            if (attachment.SolverShape is TransformedShape outer && (attachment.Shape.HasSameSize(shape) || TryResize(attachment, shape)))
                MoveShape(attachment, outer, position, rotation);
            else _shapesDirty = true;
        }
    }

    /// <summary>Resizes a box in place, which allocates nothing. A dynamic body is rebuilt instead, because its inertia changes.</summary>
    bool TryResize(Attachment attachment, in Shape shape)
    {
        if (Body is not { IsKinematic: true } || attachment.SolverShape is not TransformedShape { OriginalShape: BoxShape box })
            return false;
        if (IsTooSmall(shape)) return false;
        box.Size = BoxSize(shape);
        attachment.Shape = shape;
        // Cached contact points would still lie on the old surface.
        RigidBody.ClearContactCache();
        return true;
    }

    void MoveShape(Attachment attachment, TransformedShape shape, Vector3 position, Quaternion rotation)
    {
        attachment.Position = position;
        attachment.Rotation = rotation;
        shape.Translation = position - Center;
        shape.Transformation = JMatrix.CreateFromQuaternion(rotation);
        _solver.World.DynamicTree.Update(shape);
        RigidBody.SetActivationState(true);
    }

    void ClearShapes()
    {
        _shapesDirty = false;
        RigidBody.ClearShapes(MassInertiaUpdateMode.Preserve);
        Center = CenterOverride ?? (Body == null ? Vector3.Zero : ComputeCenterOfMass());
    }

    void AddShapes()
    {
        foreach (var attachment in _attachments)
        {
            attachment.SolverShape = null;
            attachment.Shape = attachment.Collider.Parts[0].Shape;
            (attachment.Position, attachment.Rotation) = LocalPose(attachment.Shape);
            if (attachment.Collider is MeshCollider) AddMesh(attachment);
            else if (CreateShape(attachment.Shape) is { } shape)
            {
                var isShifted = !attachment.IsAt(Center, Quaternion.Identity);
                attachment.SolverShape = isShifted
                    ? new TransformedShape(shape, attachment.Position - Center, JMatrix.CreateFromQuaternion(attachment.Rotation))
                    : shape;
                RigidBody.AddShape(attachment.SolverShape, MassInertiaUpdateMode.Preserve);
            }
        }
        UpdateMass();
    }

    /// <summary>Computes the inertia from the shapes. Triangle meshes have no volume and get a uniform inertia.</summary>
    public void UpdateMass()
    {
        if (Body == null || _shapesDirty) return;
        if (_attachments.Exists(p => p.Collider is MeshCollider))
            RigidBody.SetMassInertia(JSymmetricMatrix.Identity * Body.Mass, Body.Mass, false);
        else RigidBody.SetMassInertia(Body.Mass);
    }

    public void InvalidateShapes() => _shapesDirty = true;

    /// <summary>Uses a mesh with adjacency data, so that bodies do not catch on internal edges.</summary>
    void AddMesh(Attachment attachment)
    {
        var triangles = Array.ConvertAll(attachment.Collider.Parts, p => new JTriangle(Corner(p, 0), Corner(p, 1), Corner(p, 2)));
        foreach (var shape in TriangleShape.CreateAllShapes(new TriangleMesh(triangles, true)))
        {
            attachment.SolverShape = shape;
            RigidBody.AddShape(shape, MassInertiaUpdateMode.Preserve);
        }

        JVector Corner(ColliderPart part, int i) => attachment.Rotation.Rotate(part.Shape.Corners![i]) + attachment.Position - Center;
    }

    static bool IsTooSmall(in Shape shape) => Vector3.LessThanAll(shape.Bounds.Size, new Vector3(MinSizeMetres));

    static RigidBodyShape? CreateShape(in Shape shape)
    {
        if (IsTooSmall(shape)) return null;
        var size = shape.Bounds.Size;
        if (shape.Corners is { } corners)
        {
            if (MathF.Min(size.X, MathF.Min(size.Y, size.Z)) < MinSizeMetres) return null;
            var triangles = new JTriangle[corners.Length / 3];
            for (var i = 0; i < triangles.Length; i++) triangles[i] = new JTriangle(corners[i * 3], corners[i * 3 + 1], corners[i * 3 + 2]);
            return new ConvexHullShape(triangles);
        }
        if (shape.Radius == 0) return new BoxShape(BoxSize(shape));
        return shape.HalfSize.Y == 0 ? new SphereShape(shape.Radius) : new CapsuleShape(shape.Radius, shape.HalfSize.Y * 2);
    }

    static Vector3 BoxSize(in Shape shape) => Vector3.Max(shape.HalfSize * 2, new Vector3(MinSizeMetres));

    Vector3 ComputeCenterOfMass()
    {
        var sum = Vector3.Zero;
        var volume = 0f;
        foreach (var attachment in _attachments)
        {
            var shape = attachment.Collider.Parts[0].Shape;
            sum += LocalPose(shape).Position * shape.Volume;
            volume += shape.Volume;
        }
        return volume > 0 ? sum / volume : Vector3.Zero;
    }

    (Vector3 Position, Quaternion Rotation) LocalPose(in Shape shape)
    {
        var inverse = _origin.Rotation.Inverse();
        return (inverse.Rotate(shape.Center - _origin.Position), inverse * shape.Rotation);
    }
}
