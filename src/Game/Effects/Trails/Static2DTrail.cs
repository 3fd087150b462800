using System.Runtime.InteropServices;

namespace Game.Effect;

/// <summary>
/// A flat ribbon behind a moving object, such as a sword's arc. It does not face the camera: each point keeps the up axis that the object
/// had when it passed there.
/// </summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class Static2DTrail : Component
{
    /// <summary>u runs from 0 at the head to 1 at the tail (Stretch), or to the trail's length in metres (Tile).</summary>
    public enum TextureMode { Stretch, Tile }

    public bool _ClearOnEnable;

    /// <summary>Seconds that a point lives once it is left behind; 0 switches the trail off.</summary>
    public float _TrailLife = 2;

    /// <summary>Width in metres and colour, over 0 at the head to 1 at the tail.</summary>
    public Curve _TrailWidth = Curve.Constant(1);
    public Gradient _Color = new();

    /// <summary>The distance between points, in metres.</summary>
    public float _MaxDistance = 0.1f;

    /// <summary>Multiplies alpha by the trail's length and this scale, so that a short trail is faint.</summary>
    public bool _LengthIsAlpha;
    public float _LengthIsAlphaScale = 1;
    public TextureMode _TextureMode;
    public Material? _TrailMaterial;
    public bool _GenerateNormal;
    public float _Fading = 1;

    record struct Point(Vector3 Position, Vector3 HalfUp, float Life);

    /// <summary>From the tail to the head.</summary>
    readonly List<Point> _points = [];
    readonly Mesh _mesh = new("Trail", [], []);
    Vertex[] _vertices = [];
    int[] _indices = [];
    Vector3 _lastPosition, _lastUp;

    /// <summary>On an object of its own at the world's origin, made at the start.</summary>
    public MeshRenderer? TrailMeshRenderer { get; private set; }

    /// <summary>Restarts the trail at the object's position in the next late step.</summary>
    public void Clear() => _points.Clear();

    protected override void Start() =>
        TrailMeshRenderer = SceneObject.Create("Trail", scene: Object.Scene).Add(new MeshRenderer { Mesh = _mesh, CastsShadow = false });

    protected override void OnEnable()
    {
        if (_ClearOnEnable) Clear();
    }

    protected override void OnDisable() => TrailMeshRenderer.Alive()?.Object.SetActive(false);
    protected override void OnDestroy() => TrailMeshRenderer.Alive()?.Object.Destroy();

    protected override void LateStep()
    {
        if (_TrailLife <= 0 || TrailMeshRenderer.Alive() is not { } renderer) return;
        var head = new Point(Transform.Position, Transform.Up / 2, _TrailLife);
        if (_points.Count == 0) _points.AddRange(head with { Life = 0 }, head);

        var isAtRest = Vector3.DistanceSquared(_lastPosition, head.Position) <= 1e-8f && Vector3.Dot(_lastUp, Transform.Up) >= 0.9999f;
        _lastPosition = head.Position;
        _lastUp = Transform.Up;
        foreach (ref var point in CollectionsMarshal.AsSpan(_points)) point.Life -= Clock.Delta;
        if (Vector3.Distance(head.Position, _points[^2].Position) > _MaxDistance) _points.Add(head);
        else _points[^1] = head;
        TrimTail(isAtRest);
        RebuildMesh();

        if (renderer.Materials is not [var material] || material != _TrailMaterial)
            renderer.Materials = _TrailMaterial == null ? [] : [_TrailMaterial];
        renderer.Values.Set("_Fading", _Fading);
        renderer.Object.SetActive(_points.Count > 2 || SegmentLength(0) > 0.01f);
    }

    /// <summary>Removes all dead points but one, and slides that one to where the life crosses zero.</summary>
    void TrimTail(bool isAtRest)
    {
        var dead = _points.FindIndex(static p => p.Life >= 0);
        if (dead == 0) return;
        _points.RemoveRange(0, dead - 1);
        Point tail = _points[0], next = _points[1];
        var t = -tail.Life / (next.Life - tail.Life);
        // At rest the last tail point keeps ageing, so that it creeps into the head.
        var life = _points.Count == 2 && isAtRest ? tail.Life : 0;
        _points[0] = new Point(Maths.Lerp(tail.Position, next.Position, t), Maths.Lerp(tail.HalfUp, next.HalfUp, t), life);
    }

    float SegmentLength(int first) => Vector3.Distance(_points[first].Position, _points[first + 1].Position);

    void RebuildMesh()
    {
        var count = _points.Count;
        if (_vertices.Length < count * 2) Grow(count * 2);
        var length = 0f;
        for (var k = 0; k < count - 1; k++) length += SegmentLength(k);

        var bounds = Bounds.Empty;
        var along = 1f;
        for (var k = 0; k < count; k++)
        {
            if (k == count - 1) along = 0;
            else if (k > 0 && length > 0) along -= SegmentLength(k) / length;
            var (position, halfUp, _) = _points[k];
            var offset = halfUp * _TrailWidth.At(along);
            var color = _Color.At(along);
            if (_LengthIsAlpha) color.A = Maths.Clamp01(length * color.A * _LengthIsAlphaScale);
            var u = _TextureMode == TextureMode.Tile ? length * along : along;
            var normal = _GenerateNormal ? NormalAt(k) : Vector3.Zero;
            _vertices[2 * k] = new Vertex(position - offset, normal, new Vector2(u, 1), color);
            _vertices[2 * k + 1] = new Vertex(position + offset, normal, new Vector2(u, 0), color);
            bounds = bounds.With(position - offset).With(position + offset);
        }
        _mesh.Set(_vertices, count * 2, _indices, (count - 1) * 6, bounds);
    }

    Vector3 NormalAt(int k)
    {
        var tangent = _points[Math.Min(k + 1, _points.Count - 1)].Position - _points[Math.Max(k - 1, 0)].Position;
        return Vector3.Cross(_points[k].HalfUp, tangent).Normalized();
    }

    void Grow(int points)
    {
        ReadOnlySpan<int> quad = [0, 1, 2, 2, 1, 3];
        _vertices = new Vertex[points * 2];
        _indices = new int[(points - 1) * 6];
        for (var i = 0; i < _indices.Length; i++) _indices[i] = i / 6 * 2 + quad[i % 6];
    }
}
