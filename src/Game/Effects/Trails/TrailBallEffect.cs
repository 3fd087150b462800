namespace Game.Effect;

/// <summary>
/// A ball of light that flies along a Bézier curve to a possibly moving target, while small balls burst out at the start and join it. The
/// vertex shader bends the meshes along the curves; the objects themselves don't move.
/// </summary>
public sealed class TrailBallEffect : Component
{
    /// <summary>The reciprocal of the flight time in seconds.</summary>
    public float _Speed = 1;
    public Transform? _MainCurveTarget;

    /// <summary>Bézier handle lengths: from the start towards the target, and from the target along its forward axis.</summary>
    public float _MainCurveStartAnchorLength = 1, _MainCurveEndAnchorLength = 1;
    public Gradient _ColorOverLife = new();

    public Template? _MainBallPrefab;
    public Curve _MainBallPositionFix = Curve.Linear(0, 0, 1, 1), _MainBallLocalSize = Curve.Constant(1);

    /// <summary>As a fraction of the curve's length.</summary>
    public Curve _MainBallTailSize = Curve.Linear(0, 0, 1, 1);

    /// <summary>Scales the small balls' tails by the distance to the target.</summary>
    public float _MainBallTailSizeDistanceFixScale = 0.1f;

    public Template? _PreBallPrefab;
    public int _PreBallCount = 10;

    /// <summary>Radius of the sphere from which the small balls start. The offset below biases their directions.</summary>
    public float _EmitterRadius = 1;
    public Vector3 _PreBallStartVectorOffset;
    public float _PreBallStartAnchorLength = 1, _PreBallEndAnchorLength = 1;

    /// <summary>
    /// In flight progress: the spread of the small balls' start times, when they finish, and how far ahead on the main curve they aim.
    /// </summary>
    public float _PreBallGenerateOffsetRange = 0.3f, _PreBallFinishPoint = 0.3f, _PreBallLifeEndOffset;
    public Curve _PreBallAnimationFix = Curve.Linear(0, 0, 1, 1);
    public Curve _PreBallLocalSize = Curve.Constant(1), _PreBallTailSize = Curve.Constant(1);
    public Vector2 _PreBallRandomStartSize = new(0.8f, 1.5f);

    /// <summary>Progress value meaning that no flight is running.</summary>
    const float IdleProgress = 2;

    static readonly Bounds NeverCulledBounds = new(new(-5000), new(5000));

    static readonly int EffectData = ShaderValue.Id("_EffectData0");
    static readonly int[] Anchors = [.. Enumerable.Range(0, 4).Select(i => ShaderValue.Id($"_Anchor{i}"))];

    struct PreBall
    {
        public MeshRenderer Renderer;
        public Vector3 Direction;
        public float Begin, End, Size;
    }

    PreBall[] _preBalls = [];
    MeshRenderer? _mainBall;
    Bezier _curve;
    float _progress = IdleProgress;

    public void SetTarget(Transform? target) => _MainCurveTarget = target;

    public void PlayEffect()
    {
        if (_progress <= 1 || _mainBall == null || _MainCurveTarget.Alive() is not { } target) return;
        var from = Transform.Position;
        var to = target.Position;
        var startHandle = from + (to - from).Normalized() * _MainCurveStartAnchorLength;
        var endHandle = to + target.Forward * _MainCurveEndAnchorLength;
        _curve = new Bezier(from, startHandle, endHandle, to);
        ScatterPreBalls();
        _mainBall.Object.SetActive(true);
        _progress = 0;
        Fly();
    }

    public void Stop()
    {
        _progress = IdleProgress;
        _mainBall?.Object.SetActive(false);
        foreach (var ball in _preBalls) ball.Renderer.Object.SetActive(false);
    }

    protected override void Start()
    {
        if (_MainBallPrefab == null || _PreBallPrefab == null) return;
        _mainBall = MakeBall(_MainBallPrefab);
        _preBalls = new PreBall[_PreBallCount];
        for (var i = 0; i < _preBalls.Length; i++) _preBalls[i].Renderer = MakeBall(_PreBallPrefab);
    }

    protected override void Step()
    {
        if (_progress > 1 || Clock.Delta == 0) return;
        _progress += Clock.Delta * _Speed;
        if (_progress > 1 || _MainCurveTarget.Alive() == null) Stop();
        else Fly();
    }

    MeshRenderer MakeBall(Template prefab)
    {
        var renderer = prefab.Create(Transform).Get<MeshRenderer>()!;
        renderer.Object.SetActive(false);
        renderer.Mesh = renderer.Mesh?.WithBounds(NeverCulledBounds);
        return renderer;
    }

    /// <summary>Gives the small balls random directions and sizes, and randomly staggered start times.</summary>
    void ScatterPreBalls()
    {
        var sum = 0f;
        foreach (ref var ball in _preBalls.AsSpan())
        {
            ball.Direction = (Rng.OnSphere() + _PreBallStartVectorOffset).Normalized();
            ball.Size = Rng.Range(_PreBallRandomStartSize.X, _PreBallRandomStartSize.Y);
            sum += Rng.Range(0.1f, 1);
            ball.Begin = sum;
        }
        foreach (ref var ball in _preBalls.AsSpan())
        {
            ball.Begin *= _PreBallGenerateOffsetRange / sum;
            ball.End = _PreBallFinishPoint * (1 - _PreBallGenerateOffsetRange + ball.Begin);
        }
    }

    void Fly()
    {
        var along = _MainBallPositionFix.At(_progress);
        FollowTarget(_MainCurveTarget!, along);
        var color = _ColorOverLife.At(_progress);
        var tail = Vector3.Distance(_curve.A, _curve.D) * _MainBallTailSizeDistanceFixScale;
        foreach (ref var ball in _preBalls.AsSpan())
        {
            var isShown = _progress >= ball.Begin && _progress <= ball.End && ball.Begin < ball.End;
            ball.Renderer.Object.SetActive(isShown);
            if (isShown) Fly(ball, color, tail);
        }
        var length = _curve.Length(8);
        Show(_mainBall!, _curve, color, along, length, _MainBallLocalSize.At(_progress), length * _MainBallTailSize.At(_progress));
    }

    /// <summary>Moves the curve's end towards the target: loosely at first, exactly at the end.</summary>
    void FollowTarget(Transform target, float along)
    {
        var endHandle = target.Position + target.Forward * _MainCurveEndAnchorLength;
        _curve = _curve with
        {
            C = Maths.Lerp(_curve.C, endHandle, Maths.Lerp(Clock.Delta, 1, _progress * _progress)),
            D = Maths.Lerp(_curve.D, target.Position, Maths.Lerp(Clock.Delta, 1, along * along)),
        };
    }

    void Fly(in PreBall ball, Color color, float tail)
    {
        var (joinPoint, tangent) = _curve.At(ball.End + _PreBallLifeEndOffset);
        var from = Transform.Position;
        var curve = new Bezier(
            from + ball.Direction * _EmitterRadius,
            from + ball.Direction * (_EmitterRadius + _PreBallStartAnchorLength),
            joinPoint - tangent * _PreBallEndAnchorLength,
            joinPoint);
        var along = _PreBallAnimationFix.At((_progress - ball.Begin) / (ball.End - ball.Begin));
        Show(ball.Renderer, curve, color, along, curve.Length(2), _PreBallLocalSize.At(along) * ball.Size,
            _PreBallTailSize.At(along) * tail);
    }

    static void Show(MeshRenderer ball, in Bezier curve, Color color, float along, float length, float size, float tail)
    {
        ball.Values.Set("_Color", color);
        ball.Values.Set(Anchors[0], new Vector4(curve.A, 0));
        ball.Values.Set(Anchors[1], new Vector4(curve.B, 0));
        ball.Values.Set(Anchors[2], new Vector4(curve.C, 0));
        ball.Values.Set(Anchors[3], new Vector4(curve.D, 0));
        ball.Values.Set(EffectData, new Vector4(along, 1 / MathF.Max(length, 1e-3f), size, tail));
    }

    /// <summary>A cubic Bézier curve from A to D with control points B and C.</summary>
    readonly record struct Bezier(Vector3 A, Vector3 B, Vector3 C, Vector3 D)
    {
        public (Vector3 Position, Vector3 Tangent) At(float t)
        {
            Vector3 ab = Vector3.Lerp(A, B, t), bc = Vector3.Lerp(B, C, t), cd = Vector3.Lerp(C, D, t);
            Vector3 first = Vector3.Lerp(ab, bc, t), last = Vector3.Lerp(bc, cd, t);
            return (Vector3.Lerp(first, last, t), (last - first).Normalized());
        }

        /// <summary>Approximates the arc length by summing chords.</summary>
        public float Length(int chords)
        {
            var length = 0f;
            var last = A;
            for (var i = 1; i <= chords; i++)
            {
                var next = At((float)i / chords).Position;
                length += Vector3.Distance(last, next);
                last = next;
            }
            return length;
        }
    }
}
