namespace Engine;

/// <summary>A band along points that always shows its flat side to the eye.</summary>
public sealed class LineRenderer : Renderer
{
    Vector3[] _points = [];

    /// <summary>Whether the points are places in the world or relative to its object.</summary>
    public bool WorldSpace = true;

    /// <summary>In metres, times <see cref="WidthCurve"/> along the line, 0 to 1.</summary>
    public float Width = 0.05f;
    public Curve? WidthCurve;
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

    /// <summary>Changes the number of points; those that stay keep their places.</summary>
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
}
