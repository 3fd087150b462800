namespace Engine;

/// <summary>An object's position, rotation and scale. World values are cached and recomputed on demand.</summary>
public sealed class Transform : IDestroyable
{
    Vector3 _localPosition, _localScale = Vector3.One;
    Quaternion _localRotation = Quaternion.Identity;
    bool _dirty = true;
    int _version;
    Vector3 _position, _scale;
    Quaternion _rotation;
    Matrix4x4 _matrix;

    internal Transform(SceneObject owner) => Object = owner;

    public SceneObject Object { get; }
    public bool IsAlive => Object.IsAlive;
    public Transform? Parent { get; private set; }
    public IReadOnlyList<Transform> Children => ChildList;

    /// <summary><see cref="Children"/> as a concrete list, for per-frame iteration without allocation.</summary>
    internal List<Transform> ChildList { get; } = [];

    /// <summary>Increases whenever the world pose or scale may have changed.</summary>
    public int Version { get { Refresh(); return _version; } }

    /// <summary>Raised when the transform becomes dirty, and not again until the world pose has been read.</summary>
    internal Action? Moved;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value || !ValueGuard.IsFinite(value, Object)) return;
            _localPosition = value;
            MarkDirty();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value || !ValueGuard.IsFinite(value, Object)) return;
            _localRotation = value.Normalized();
            MarkDirty();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value || !ValueGuard.IsFinite(value, Object)) return;
            _localScale = value;
            MarkDirty();
        }
    }

    public Vector3 LocalEuler { get => LocalRotation.ToEuler(); set => LocalRotation = Maths.Euler(value); }

    public Vector3 Position
    {
        get { Refresh(); return _position; }
        set => LocalPosition = Parent?.PointToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get { Refresh(); return _rotation; }
        set => LocalRotation = Parent == null ? value : Parent.Rotation.Inverse() * value;
    }

    /// <summary>The world scale, ignoring the skew from rotated and non-uniformly scaled parents.</summary>
    public Vector3 Scale { get { Refresh(); return _scale; } }
    public Vector3 Euler { get => Rotation.ToEuler(); set => Rotation = Maths.Euler(value); }
    public Pose Pose { get => new(Position, Rotation); set => SetPose(value.Position, value.Rotation); }

    public Pose LocalPose
    {
        get => new(LocalPosition, LocalRotation);
        set
        {
            LocalPosition = value.Position;
            LocalRotation = value.Rotation;
        }
    }

    public Matrix4x4 Matrix { get { Refresh(); return _matrix; } }

    /// <summary>World to local; all zeros while a scale is 0.</summary>
    public Matrix4x4 InverseMatrix => Matrix4x4.Invert(Matrix, out var inverse) ? inverse : default;

    public Vector3 Forward { get => Rotation.Forward(); set => Rotation = Maths.LookRotation(value); }
    public Vector3 Right => Rotation.Rotate(Vector3.UnitX);
    public Vector3 Up => Rotation.Rotate(Vector3.UnitY);

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    /// <summary>Faces a point. Keeps the rotation if the point is the object's own position.</summary>
    public void LookAt(Vector3 point, Vector3? up = null)
    {
        var direction = point - Position;
        if (direction.Normalized() != Vector3.Zero) Rotation = Maths.LookRotation(direction, up);
    }

    public Vector3 PointToWorld(Vector3 p) => Vector3.Transform(p, Matrix);
    public Vector3 VectorToWorld(Vector3 v) => Vector3.TransformNormal(v, Matrix);
    public Vector3 DirectionToWorld(Vector3 d) => Rotation.Rotate(d);
    public Vector3 DirectionToLocal(Vector3 d) => Rotation.Inverse().Rotate(d);
    public Pose PoseToWorld(Pose p) => new(PointToWorld(p.Position), Rotation * p.Rotation);
    public Pose PoseToLocal(Pose p) => new(PointToLocal(p.Position), Rotation.Inverse() * p.Rotation);

    public Vector3 PointToLocal(Vector3 p)
    {
        Refresh();
        if (_scale == Vector3.One) return _rotation.Inverse().Rotate(p - _position);
        return Matrix4x4.Invert(_matrix, out var inverse) ? Vector3.Transform(p, inverse) : Vector3.Zero;
    }

    /// <summary>Reparents the object; null makes it a root of its scene.</summary>
    public void SetParent(Transform? parent, bool keepWorldPose = true)
    {
        if (parent == Parent || Object.IsTornDown) return;
        if (parent != null && parent.IsSelfOrDescendantOf(this)) throw new ArgumentException($"{Object.Path} can't be its own ancestor.");

        var pose = Pose;
        var scale = Scale;
        Detach();
        Parent = parent;
        parent?.ChildList.Add(this);
        MarkDirty();
        if (keepWorldPose)
        {
            var outer = parent?.Scale ?? Vector3.One;
            LocalScale = new Vector3(Divide(scale.X, outer.X), Divide(scale.Y, outer.Y), Divide(scale.Z, outer.Z));
            Pose = pose;
        }
        Object.ParentChanged();

        static float Divide(float size, float outer) => outer == 0 ? size : Maths.Approximately(size, outer) ? 1 : size / outer;
    }

    public bool IsSelfOrDescendantOf(Transform other)
    {
        for (var t = this; t != null; t = t.Parent)
            if (t == other) return true;
        return false;
    }

    /// <summary>Depth-first search by name, starting with this object itself.</summary>
    public Transform? Find(string name)
    {
        if (Object.Name == name) return this;
        foreach (var child in ChildList)
            if (child.Find(name) is { } found) return found;
        return null;
    }

    internal void Detach() => Parent?.ChildList.Remove(this);

    void MarkDirty()
    {
        if (_dirty && _version != 0) return;
        _dirty = true;
        _version++;
        Moved?.Invoke();
        foreach (var child in ChildList) child.MarkDirty();
    }

    void Refresh()
    {
        if (!_dirty) return;
        _dirty = false;
        _matrix = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        _matrix.Translation = _localPosition;
        if (Parent == null)
        {
            _position = _localPosition;
            _rotation = _localRotation;
            _scale = _localScale;
            return;
        }
        _matrix *= Parent.Matrix;
        _position = _matrix.Translation;
        _rotation = (Parent._rotation * _localRotation).Normalized();
        _scale = Parent._scale * _localScale;
    }
}
