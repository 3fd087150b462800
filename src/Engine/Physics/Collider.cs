namespace Engine;

/// <summary>A shape that can be touched, hit by casts or, as a trigger, entered. It follows pose and scale of its object.</summary>
public abstract class Collider : Component
{
    bool _stale = true, _follows;
    Body? _body;
    Bounds _bounds;

    private protected Collider() { }

    public bool IsTrigger { get; set => Set(ref field, value); }

    /// <summary>The body it moves with: the nearest one on its object or above.</summary>
    public Body? Body
    {
        get
        {
            Measure();
            return _body.Alive();
        }
    }

    /// <summary>The box around it along the world's axes.</summary>
    public Bounds Bounds
    {
        get
        {
            Measure();
            return _bounds;
        }
    }

    /// <summary>The point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        Measure();
        var best = new Vector3(float.PositiveInfinity);
        foreach (var part in Parts)
        {
            var near = part.Shape.ClosestPoint(point);
            if (Vector3.DistanceSquared(near, point) < Vector3.DistanceSquared(best, point)) best = near;
        }
        return Parts.Length == 0 ? Transform.Position : best;
    }

    /// <summary>The convex pieces that stand for it in the world.</summary>
    internal Part[] Parts { get; private protected set; } = [];

    /// <summary>What the solver moves it with, while it is solid.</summary>
    internal SolverBody? Solid;

    /// <summary>The marks of <see cref="CollisionWorld"/>: waiting for its place there, changed since the last physics step, switched on or off since then.</summary>
    internal bool IsWaiting, HasChanged, HasSwitched;

    /// <summary>Whether the world sees it now. What was just made counts before it wakes.</summary>
    internal bool IsOn => Exists && Enabled && Object.IsSwitchedOn && Body is not { DetectCollisions: false };
    internal bool IsSolid => !IsTrigger && this is not PlateCollider;
    internal bool IsMovedBySolver => Body is { IsKinematic: false };

    /// <summary>Notes that its shape, place or switch may be another one now.</summary>
    internal void Change()
    {
        _stale = true;
        if (Object != null) CollisionWorld.Here.Note(this);
    }

    internal void Measure()
    {
        if (!_stale) return;
        if (!_follows) Transform.Moved += Change;
        _follows = true;
        _stale = false;
        _body = Object.GetAbove<Body>();
        Fit();
        _bounds = Bounds.Empty;
        foreach (var part in Parts) _bounds = _bounds.With(part.Bounds = part.Shape.Bounds);
        if (_bounds.IsEmpty) _bounds = new Bounds(Transform.Position, Transform.Position);
    }

    /// <summary>Brings the parts in line with pose and size.</summary>
    private protected abstract void Fit();

    private protected void Fit(in Shape shape)
    {
        if (Parts.Length == 0) Parts = [new Part(this)];
        Parts[0].Shape = shape;
    }

    /// <summary>Takes all parts away, for others in another number.</summary>
    private protected void Drop()
    {
        foreach (var part in Parts) part.PutInto(null);
        Parts = [];
    }

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Change();
    }

    internal override void OnAttached() => Change();

    protected override void Wake() => Change();
    protected override void OnEnable() => Switch();
    protected override void OnDisable() => Switch();

    protected override void OnDestroy()
    {
        Transform.Moved -= Change;
        Change();
    }

    void Switch()
    {
        HasSwitched = true;
        Change();
    }
}

/// <summary>One convex piece of a collider.</summary>
sealed class Part(Collider owner)
{
    public readonly Collider Owner = owner;
    public Shape Shape;
    public Bounds Bounds;

    BoxTree<Part>? _tree;
    int _leaf;

    public void PutInto(BoxTree<Part>? tree)
    {
        if (_tree == tree)
        {
            tree?.Move(_leaf, Bounds);
            return;
        }
        _tree?.Remove(_leaf);
        _tree = tree;
        if (tree != null) _leaf = tree.Add(this, Bounds);
    }
}
