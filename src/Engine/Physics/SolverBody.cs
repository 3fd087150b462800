using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>The solver's side of a body, or of a collider that stands by itself.</summary>
sealed class SolverBody
{
    /// <summary>The solver has no shapes of less than this.</summary>
    const float Thinnest = 0.001f;

    /// <summary>A collider on its body, and where the solver has it.</summary>
    sealed class Place(Collider collider)
    {
        public readonly Collider Collider = collider;
        public Shape Shape;
        public Vector3 Position;
        public Quaternion Rotation;
        public RigidBodyShape? Outer;

        public bool IsAt(Vector3 position, Quaternion rotation) =>
            Vector3.DistanceSquared(position, Position) < 1e-6f && MathF.Abs(Quaternion.Dot(rotation, Rotation)) > 1 - 1e-6f;
    }

    readonly Solver _solver;
    readonly Transform _origin;
    readonly List<Place> _places = [];
    int _version = -1;
    bool _unfit = true;

    public SolverBody(Solver solver, Transform origin, Body? body = null)
    {
        _solver = solver;
        _origin = origin;
        Body = body;
        It = solver.World.CreateRigidBody();
        It.Tag = this;
        It.Friction = 0.5f;
        if (body == null) It.MotionType = MotionType.Static;
    }

    /// <summary>None for what stands.</summary>
    public Body? Body { get; }
    public RigidBody It { get; }

    /// <summary>The centre of mass from the origin, in metres and in its turn. Unless it is given, it follows from the colliders.</summary>
    public Vector3 Center { get; private set; }
    public Vector3? GivenCenter { get; set { field = value; _unfit = true; } }

    public void Add(Collider it)
    {
        _places.Add(new Place(it));
        it.Solid = this;
        _unfit = true;
    }

    public void Remove(Collider it)
    {
        _places.RemoveAll(p => p.Collider == it);
        it.Solid = null;
        _unfit = true;
    }

    /// <summary>Ends it; its colliders must look for another one.</summary>
    public void Leave()
    {
        foreach (var place in _places) place.Collider.Solid = null;
        _solver.World.Remove(It);
    }

    public Collider OwnerOf(RigidBodyShape shape)
    {
        foreach (var place in _places)
            if (_places.Count == 1 || place.Outer == shape) return place.Collider;
        throw new KeyNotFoundException($"{_origin.Object} has no such shape.");
    }

    /// <summary>Takes over what the game has written: shapes and pose.</summary>
    public void Follow()
    {
        var unfit = _unfit;
        if (!unfit && _version == _origin.Version) return;
        if (unfit) Strip();
        _version = _origin.Version;
        It.Orientation = _origin.Rotation;
        It.Position = _origin.Position + _origin.Rotation.Rotate(Center);
        if (unfit) Dress();
    }

    /// <summary>Where the solver has the object.</summary>
    public Pose Pose
    {
        get
        {
            Quaternion rotation = It.Orientation;
            return new Pose((Vector3)It.Position - rotation.Rotate(Center), rotation);
        }
    }

    /// <summary>Moves the object; the solver follows no pose of its own.</summary>
    public void Lead(in Pose pose)
    {
        _origin.Pose = pose;
        _version = _origin.Version;
    }

    /// <summary>Looks whether a collider has another size or has moved on its body, as one on a bone does.</summary>
    public void Check(Collider it)
    {
        if (_unfit) return;
        ref var shape = ref it.Parts[0].Shape;
        var (position, rotation) = OnBody(shape);
        foreach (var place in _places)
        {
            if (place.Collider != it || place.Shape.IsLike(shape) && place.IsAt(position, rotation)) continue;
            if (place.Shape.IsLike(shape) && place.Outer is TransformedShape outer) Shift(place, outer, position, rotation);
            else _unfit = true;
        }
    }

    void Shift(Place place, TransformedShape shape, Vector3 position, Quaternion rotation)
    {
        place.Position = position;
        place.Rotation = rotation;
        shape.Translation = position - Center;
        shape.Transformation = JMatrix.CreateFromQuaternion(rotation);
        _solver.World.DynamicTree.Update(shape);
        It.SetActivationState(true);
    }

    void Strip()
    {
        _unfit = false;
        It.ClearShapes(MassInertiaUpdateMode.Preserve);
        Center = GivenCenter ?? (Body == null ? Vector3.Zero : Middle());
    }

    void Dress()
    {
        foreach (var place in _places)
        {
            place.Outer = null;
            place.Shape = place.Collider.Parts[0].Shape;
            (place.Position, place.Rotation) = OnBody(place.Shape);
            if (place.Collider is MeshCollider) AddMesh(place);
            else if (Make(place.Shape) is { } shape)
            {
                var isShifted = !place.IsAt(Center, Quaternion.Identity);
                place.Outer = isShifted ? new TransformedShape(shape, place.Position - Center, JMatrix.CreateFromQuaternion(place.Rotation)) : shape;
                It.AddShape(place.Outer, MassInertiaUpdateMode.Preserve);
            }
        }
        Weigh();
    }

    /// <summary>Spreads the mass of the body over its shapes. Triangles have no volume.</summary>
    public void Weigh()
    {
        if (Body == null || _unfit) return;
        if (_places.Exists(p => p.Collider is MeshCollider)) It.SetMassInertia(JSymmetricMatrix.Identity * Body.Mass, Body.Mass, false);
        else It.SetMassInertia(Body.Mass);
    }

    public void Refit() => _unfit = true;

    /// <summary>Triangles know their neighbours, so that nothing stumbles over the edges between them.</summary>
    void AddMesh(Place place)
    {
        var triangles = Array.ConvertAll(place.Collider.Parts, p => new JTriangle(Corner(p, 0), Corner(p, 1), Corner(p, 2)));
        foreach (var shape in TriangleShape.CreateAllShapes(new TriangleMesh(triangles, true)))
        {
            place.Outer = shape;
            It.AddShape(shape, MassInertiaUpdateMode.Preserve);
        }

        JVector Corner(Part part, int i) => place.Rotation.Rotate(part.Shape.Corners![i]) + place.Position - Center;
    }

    static RigidBodyShape? Make(in Shape shape)
    {
        var size = shape.Bounds.Size;
        if (MathF.Max(size.X, MathF.Max(size.Y, size.Z)) < Thinnest) return null;
        if (shape.Corners is { } corners)
        {
            if (MathF.Min(size.X, MathF.Min(size.Y, size.Z)) < Thinnest) return null;
            var triangles = new JTriangle[corners.Length / 3];
            for (var i = 0; i < triangles.Length; i++) triangles[i] = new JTriangle(corners[i * 3], corners[i * 3 + 1], corners[i * 3 + 2]);
            return new ConvexHullShape(triangles);
        }
        if (shape.Radius == 0) return new BoxShape(Vector3.Max(shape.Half * 2, new Vector3(Thinnest)));
        return shape.Half.Y == 0 ? new SphereShape(shape.Radius) : new CapsuleShape(shape.Radius, shape.Half.Y * 2);
    }

    Vector3 Middle()
    {
        var (sum, volume) = (Vector3.Zero, 0f);
        foreach (var place in _places)
        {
            var shape = place.Collider.Parts[0].Shape;
            sum += OnBody(shape).Position * shape.Volume;
            volume += shape.Volume;
        }
        return volume > 0 ? sum / volume : Vector3.Zero;
    }

    (Vector3 Position, Quaternion Rotation) OnBody(in Shape shape)
    {
        var back = _origin.Rotation.Inverse();
        return (back.Rotate(shape.Center - _origin.Position), back * shape.Rotation);
    }
}
