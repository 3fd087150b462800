namespace Engine;

/// <summary>A camera-facing ribbon through a list of points.</summary>
public sealed class LineRenderer : Renderer
{
    readonly RibbonMesh _band = new("Line");
    Vector3[] _points = [], _now = [], _before = [];
    int _nowCount, _beforeCount;

    /// <summary>Whether the points are in world space or local to the object.</summary>
    public bool WorldSpace = true;

    /// <summary>In metres; multiplied by <see cref="WidthCurve"/> over 0 to 1 along the line.</summary>
    public float Width = 0.05f;
    public Curve? WidthCurve;

    /// <summary>Minimum width as a fraction of the camera distance, so that a distant line doesn't break up into dots.</summary>
    public float LeastShare;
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
            return (WorldSpace ? bounds : bounds.Through(Transform.Matrix)).Grown(Width / 2);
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

    internal override void NoteMotion()
    {
        base.NoteMotion();
        (_before, _beforeCount, _now) = (_now, _nowCount, _before);
        if (_now.Length < Count) _now = new Vector3[_points.Length];
        Points.CopyTo(_now);
        _nowCount = Count;
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Count < 2 || Materials.Length == 0) return;
        var place = WorldSpace ? Matrix4x4.Identity : _motion.At(Transform, view);
        var between = view.Blend < 1 && _beforeCount == Count && _nowCount == Count;
        _band.Begin(Count, view.Eye.Position);
        for (var i = 0; i < Count; i++)
        {
            var point = _points[i];
            if (between && Vector3.DistanceSquared(_before[i], _now[i]) < 1) point = Vector3.Lerp(_before[i], _now[i], view.Blend);
            _band.Add(WorldSpace ? point : Vector3.Transform(point, place));
        }
        Draw(list, view, _band.Finish(Width, WidthCurve, Colors, LeastShare), 0, Matrix4x4.Identity);
    }
}
