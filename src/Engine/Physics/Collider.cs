namespace Engine;

/// <summary>A collision shape or trigger volume. It follows its object's pose and scale.</summary>
public abstract class Collider : Component
{
    bool _isDirty = true, _isSubscribed;
    Body? _body;
    Bounds _bounds;

    /// <summary>Colliders that it doesn't collide with. Each of them lists it too.</summary>
    HashSet<Collider>? _ignored;

    private protected Collider() { }

    public bool IsTrigger { get; set => Set(ref field, value); }

    /// <summary>The attached body: the nearest one on this object or an ancestor.</summary>
    public Body? Body
    {
        get
        {
            UpdateIfDirty();
            return _body.Alive();
        }
    }

    /// <summary>The world-space axis-aligned bounding box.</summary>
    public Bounds Bounds
    {
        get
        {
            UpdateIfDirty();
            return _bounds;
        }
    }

    /// <summary>Returns the point itself if it is inside the collider.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        UpdateIfDirty();
        var best = new Vector3(float.PositiveInfinity);
        foreach (var part in Parts)
        {
            var near = part.Shape.ClosestPoint(point);
            if (Vector3.DistanceSquared(near, point) < Vector3.DistanceSquared(best, point)) best = near;
        }
        return Parts.Length == 0 ? Transform.Position : best;
    }

    /// <summary>The collider's convex pieces, in world space.</summary>
    internal ColliderPart[] Parts { get; private protected set; } = [];

    /// <summary>The solver body that holds this collider; null unless it is active and solid.</summary>
    internal SolverBody? SolverBody;

    /// <summary>Queued for an update of the <see cref="CollisionWorld"/>'s trees.</summary>
    internal bool IsQueued;

    /// <summary>Changed in any way since the last physics step.</summary>
    internal bool HasChanged;

    /// <summary>Enabled or disabled since the last physics step.</summary>
    internal bool WasToggled;

    /// <summary>Whether it takes part in contacts and queries. A new collider does so even before it wakes.</summary>
    internal bool IsInWorld => Exists && Enabled && Object.IsActiveInHierarchy && Body is not { DetectCollisions: false };
    internal bool IsSolid => !IsTrigger && this is not PlateCollider;
    internal bool IsDynamic => Body is { IsKinematic: false };

    /// <summary>Call when the shape, pose or active state may have changed.</summary>
    internal void MarkDirty()
    {
        _isDirty = true;
        if (Object != null) CollisionWorld.Instance.MarkChanged(this);
    }

    internal void UpdateIfDirty()
    {
        if (!_isDirty) return;
        if (!_isSubscribed) Transform.Moved += MarkDirty;
        _isSubscribed = true;
        _isDirty = false;
        _body = Object.GetInParents<Body>();
        UpdateParts();
        _bounds = Bounds.Empty;
        foreach (var part in Parts) _bounds = _bounds.With(part.Bounds = part.Shape.Bounds);
        if (_bounds.IsEmpty) _bounds = new Bounds(Transform.Position, Transform.Position);
    }

    /// <summary>Updates the parts from the current pose and size.</summary>
    private protected abstract void UpdateParts();

    private protected void UpdateParts(in Shape shape)
    {
        if (Parts.Length == 0) Parts = [new ColliderPart(this)];
        Parts[0].Shape = shape;
    }

    /// <summary>Removes all parts, for when their number changes.</summary>
    private protected void ClearParts()
    {
        foreach (var part in Parts) part.SetTree(null);
        Parts = [];
    }

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkDirty();
    }

    internal bool Ignores(Collider other) => _ignored?.Contains(other) == true;

    internal void Ignore(Collider other, bool ignore)
    {
        if (ignore == Ignores(other) || !Exists || !other.Exists) return;
        SetIgnored(other, ignore);
        other.SetIgnored(this, ignore);
    }

    void SetIgnored(Collider other, bool ignore)
    {
        _ignored ??= [];
        if (ignore) _ignored.Add(other);
        else _ignored.Remove(other);
        MarkDirty();
        // Otherwise a cached contact would keep one body resting on the other.
        SolverBody?.RigidBody.ClearContactCache();
    }

    internal override void OnAttached() => MarkDirty();

    internal override void OnDetached()
    {
        Transform.Moved -= MarkDirty;
        MarkDirty();
        if (_ignored == null) return;
        foreach (var other in _ignored) other._ignored!.Remove(this);
        _ignored = null;
    }

    protected override void Wake() => MarkDirty();
    protected override void OnEnable() => OnToggled();
    protected override void OnDisable() => OnToggled();

    void OnToggled()
    {
        WasToggled = true;
        MarkDirty();
    }
}
