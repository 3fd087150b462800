namespace Game;

/// <summary>
/// Lays a cable along a Bézier curve: call <see cref="Generate"/> while building the scene. The component removes itself at run time and
/// leaves only the pieces.
/// </summary>
public sealed class CurveCableGenerator : Component
{
    public Transform StartLocator = null!, EndLocator = null!;

    /// <summary>The Bézier control points.</summary>
    public Transform[] ControlLocators = [];

    /// <summary>The parent of the generated pieces.</summary>
    public Transform TargetRoot = null!;
    public Template HeadPrefab = null!, SegmentPrefab = null!;
    public float HeadLength = 0.5f, SegmentLength = 0.5f;

    /// <summary>Returns the pieces from start to end, each facing along the cable: a head at either end, segments in between.</summary>
    public SceneObject[] Generate()
    {
        var curve = new BezierCurveInfo();
        if (!curve.Setup(StartLocator, EndLocator, ControlLocators, HeadLength)) return [];

        var count = Math.Max((int)MathF.Round(curve.BezierLength / SegmentLength), 1);
        var joints = new Vector3[count + 1];
        for (var i = 0; i <= count; i++) joints[i] = curve.GetPointAtLength(curve.BezierLength * i / count);

        var pieces = new SceneObject[count + 2];
        pieces[0] = CreatePiece(HeadPrefab, StartLocator.Position, joints[0]);
        for (var i = 0; i < count; i++) pieces[i + 1] = CreatePiece(SegmentPrefab, joints[i], joints[i + 1]);
        pieces[^1] = CreatePiece(HeadPrefab, EndLocator.Position, joints[^1]);
        return pieces;
    }

    protected override void Wake() => Destroy();

    SceneObject CreatePiece(Template piece, Vector3 from, Vector3 to) => piece.Create(from, Maths.LookRotation(to - from), TargetRoot);
}

/// <summary>A Bézier curve of any degree, with an arc-length lookup table.</summary>
public sealed class BezierCurveInfo
{
    const int Steps = 1000;

    readonly float[] _lengths = new float[Steps + 1];
    Vector3[] _points = [];

    public bool IsValid => _points.Length > 0;
    public float BezierLength => _lengths[Steps];

    /// <summary>Leaves room for a head at both ends. Returns false if the ends are too close for that.</summary>
    public bool Setup(Transform start, Transform end, IEnumerable<Transform> controls, float headOffset)
    {
        _points = [];
        Array.Clear(_lengths);
        var span = (end.Position - start.Position).Flat();
        if (span.LengthSquared() <= 4 * headOffset * headOffset)
        {
            Log.Error("起点と終点が近すぎる");
            return false;
        }
        var head = span.Normalized() * headOffset;
        _points = [start.Position + head, .. controls.Select(c => c.Position), end.Position - head];
        for (var i = 1; i <= Steps; i++)
            _lengths[i] = _lengths[i - 1] + Vector3.Distance(GetPoint((i - 1f) / Steps), GetPoint((float)i / Steps));
        return true;
    }

    /// <summary>Evaluates the curve at t from 0 to 1 (De Casteljau). Not uniform in arc length.</summary>
    public Vector3 GetPoint(float t)
    {
        if (!IsValid) return Vector3.Zero;
        var points = _points.ToArray();
        for (var last = points.Length - 1; last > 0; last--)
            for (var i = 0; i < last; i++) points[i] = Maths.Lerp(points[i], points[i + 1], t);
        return points[0];
    }

    public Vector3 GetPointAtLength(float length)
    {
        var next = Array.FindIndex(_lengths, l => l >= length);
        if (next < 0) return GetPoint(1);
        if (next == 0) return GetPoint(0);
        return GetPoint((next - 1 + Maths.InverseLerp(_lengths[next - 1], _lengths[next], length)) / Steps);
    }
}
