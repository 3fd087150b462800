namespace Engine;

/// <summary>A camera-facing ribbon through a list of points.</summary>
public sealed class LineRenderer : Renderer
{
    readonly RibbonMesh _ribbon = new("Line");
    Vector3[] _points = [], _current = [], _previous = [];
    int _currentCount, _previousCount;

    /// <summary>Whether the points are in world space or local to the object.</summary>
    public bool WorldSpace = true;

    /// <summary>In metres; multiplied by <see cref="WidthCurve"/> over 0 to 1 along the line.</summary>
    public float Width = 0.05f;
    public Curve? WidthCurve;

    /// <summary>Minimum width as a fraction of the camera distance, so that a distant line doesn't break up into dots.</summary>
    public float MinWidthPerMetre;

    /// <summary>Maximum width as a fraction of the camera distance, so that a near line doesn't fill the view.</summary>
    public float MaxWidthPerMetre = float.PositiveInfinity;
    public Gradient? Colors;

    public int Count { get; private set; }
    public Span<Vector3> Points => _points.AsSpan(0, Count);

    public LineRenderer() => CastsShadow = false;

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var point in Points) bounds = bounds.With(point);
            return (WorldSpace ? bounds : bounds.Transformed(Transform.Matrix)).Expanded(Width / 2);
        }
    }

    /// <summary>Changes the number of points, keeping the existing ones.</summary>
    public void SetCount(int count)
    {
        if (count > _points.Length) Array.Resize(ref _points, Math.Max(count, _points.Length * 2));
        Count = count;
    }

    public void Set(ReadOnlySpan<Vector3> points)
    {
        SetCount(points.Length);
        points.CopyTo(_points);
    }

    private protected override bool RecordPose()
    {
        base.RecordPose();
        (_previous, _current) = (_current, _previous);
        _previousCount = _currentCount;
        if (_current.Length < Count) _current = new Vector3[_points.Length];
        Points.CopyTo(_current);
        _currentCount = Count;
        return false;
    }

    private protected override void ForgetPose()
    {
        base.ForgetPose();
        _currentCount = 0;
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Count < 2 || Materials.Length == 0) return;
        var matrix = WorldSpace ? Matrix4x4.Identity : _pose.At(Transform, view);
        var interpolate = view.Blend < 1 && _previousCount == Count && _currentCount == Count;
        _ribbon.Begin(Count, view.Eye.Position);
        for (var i = 0; i < Count; i++)
        {
            var point = _points[i];
            if (interpolate && Vector3.DistanceSquared(_previous[i], _current[i]) < 1)
                point = Vector3.Lerp(_previous[i], _current[i], view.Blend);
            _ribbon.Add(WorldSpace ? point : Vector3.Transform(point, matrix));
        }
        Draw(list, view, _ribbon.Finish(Width, WidthCurve, Colors, MinWidthPerMetre, MaxWidthPerMetre), 0, Matrix4x4.Identity);
    }
}
