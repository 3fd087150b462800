namespace Engine;

/// <summary>A ribbon that trails behind its object. Width and colour are sampled from 0 at the object to 1 at the tail.</summary>
[Runs(In = Phase.Particles)]
public sealed class TrailRenderer : Renderer
{
    readonly RibbonMesh _ribbon = new("Trail");
    readonly List<(Vector3 Place, float Born)> _points = [];

    /// <summary>Lifetime of a trail point in seconds.</summary>
    public float Life = 0.5f;
    public float Width = 0.1f;
    public Curve? WidthCurve;
    public Gradient? Colors;

    /// <summary>Minimum distance between trail points, in metres.</summary>
    public float Spacing = 0.05f;

    public TrailRenderer() => CastsShadow = false;

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.FromCenterSize(Transform.Position, Vector3.Zero);
            foreach (var point in _points) bounds = bounds.With(point.Place);
            return bounds.Expanded(Width / 2);
        }
    }

    public void Clear() => _points.Clear();

    protected override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }

    protected override void Step()
    {
        var here = Transform.Position;
        if (_points.Count == 0 || Vector3.DistanceSquared(_points[^1].Place, here) > Spacing * Spacing) _points.Add((here, Clock.Now));

        var expired = 0;
        while (expired < _points.Count && Clock.Now - _points[expired].Born > Life) expired++;
        _points.RemoveRange(0, expired);
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (_points.Count == 0 || Materials.Length == 0) return;
        _ribbon.Begin(_points.Count + 1, view.Eye.Position);
        _ribbon.Add(_pose.At(Transform, view).Translation);
        for (var i = _points.Count - 1; i >= 0; i--) _ribbon.Add(_points[i].Place);
        Draw(list, view, _ribbon.Finish(Width, WidthCurve, Colors), 0, Matrix4x4.Identity);
    }
}
