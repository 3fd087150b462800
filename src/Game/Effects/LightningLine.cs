/*
 * Keeps one lightning line going, and stays in the manager's list to be begun again once it is
 * free. Begin sets up the state, and Step, called from the manager's LateStep, ages the bolts,
 * emits new ones between the anchors and advances the timers. A line in use becomes free only
 * after it has been stopped and its last bolt's renderer is back in the pool. The zigzags read an
 * offset table that the manager shares among its lines.
 */
namespace Game.Effect;

/// <summary>The bolts between two anchors, from connection until the last one has expired.</summary>
sealed class LightningLine(LightningEffectManager manager)
{
    /// <summary>Width multiplier for warning bolts.</summary>
    const float AlertModeSizeScale = 0.2f;

    static readonly int
        InvTotalLife = ShaderValue.Id("InvTotalLife"), StartTime = ShaderValue.Id("StartTime"), Length = ShaderValue.Id("Length"),
        Color0 = ShaderValue.Id("_Color0"), Color1 = ShaderValue.Id("_Color1"), Move = ShaderValue.Id("Move");

    struct Bolt
    {
        public LineRenderer Line;
        public Vector3 From, To;
        public float Size, Life, ShapeTimer;
    }

    readonly List<Bolt> _bolts = [];
    LightningEffectAnchor? _start, _end;
    (Color Outer, Color Inner) _colors;
    bool _isStopping, _isAlert;
    float _emissionTimer, _moveTimer;

    public bool IsFree => _start == null;

    /// <summary>
    /// A stopping line no longer matches, so two lines between the same anchors can be disconnected
    /// one after the other.
    /// </summary>
    public bool Joins(LightningEffectAnchor start, LightningEffectAnchor end) => !_isStopping && _start == start && _end == end;

    public void Begin(LightningEffectAnchor start, LightningEffectAnchor end, (Color, Color) colors, bool move, bool alertMode)
    {
        _start = start;
        _end = end;
        _colors = colors;
        _isAlert = alertMode;
        _isStopping = false;
        _emissionTimer = start.EmissionInterval;
        // Infinity marks a line that does not grow: adding frame time leaves it infinite, and
        // SpawnBolt tests for it.
        _moveTimer = move ? 0 : float.PositiveInfinity;
    }

    /// <summary>Stops emitting; live bolts run out.</summary>
    public void Stop() => _isStopping = true;

    public void Step()
    {
        if (IsFree) return;
        // Runs backwards, because Age may remove the bolt at its index.
        for (var i = _bolts.Count - 1; i >= 0; i--) Age(i);
        if (!_isStopping) Emit();
        else if (_bolts.Count == 0)
        {
            _start = null;
            _end = null;
        }
        _emissionTimer -= Clock.Delta;
        _moveTimer += Clock.Delta;
    }

    void Age(int index)
    {
        var bolt = _bolts[index];
        if (bolt.Life <= 0)
        {
            manager.Bolts!.Return(bolt.Line);
            _bolts.RemoveAt(index);
            return;
        }
        if (bolt.ShapeTimer <= 0) Reshape(ref bolt);
        bolt.Life -= Clock.Delta;
        bolt.ShapeTimer -= Clock.Delta;
        _bolts[index] = bolt;
    }

    void Emit()
    {
        // Bolts hold their own end points, so those already alive outlast a lost anchor.
        if (_start.Alive() is not { } start || _end.Alive() is not { } end)
        {
            Stop();
            return;
        }
        for (; _emissionTimer <= 0 && _bolts.Count < start._MaxCount; _emissionTimer += start.EmissionInterval) SpawnBolt(start, end);
    }

    void SpawnBolt(LightningEffectAnchor start, LightningEffectAnchor end)
    {
        Vector3 from = start.GetAnchorPosition(), to = end.GetAnchorPosition();
        start.GetNewLightningData(out var size, out var life);
        // Renting comes last, so that a rejected bolt does not take a renderer from the pool.
        if (size <= 0 || Maths.Approximately(Vector3.Distance(from, to), 0) || manager.Bolts?.Rent() is not { } line) return;

        life = MathF.Max(life, 0.001f);
        var bolt = new Bolt { Line = line, From = from, To = to, Size = size, Life = life };
        Reshape(ref bolt);
        _bolts.Add(bolt);

        line.Values.Set(InvTotalLife, 1 / life);
        line.Values.Set(StartTime, Clock.Now);
        line.Values.Set(Length, Vector3.Distance(from, to));
        line.Values.Set(Color0, _colors.Outer);
        line.Values.Set(Color1, _colors.Inner);
        // The fraction of the line that the lightning's head covers during this bolt's lifetime.
        var perSecond = 1 / MathF.Max(manager._MoveInSeconds, 0.001f);
        // With a move time of 2 s, a timer of 0.5 and a life of 0.4 give a range from 0.25 to
        // 0.45.
        var headRange = new Vector4(_moveTimer * perSecond, (_moveTimer + life) * perSecond, 0, 0);
        line.Values.Set(Move, float.IsFinite(_moveTimer) ? headRange : Vector4.One);
    }

    /// <summary>Gives a bolt a new zigzag, offset perpendicular to the view direction so that it is visible.</summary>
    void Reshape(ref Bolt bolt)
    {
        bolt.ShapeTimer = Rng.Range(manager._ShapeUpdateIntervalMinMax.X, manager._ShapeUpdateIntervalMinMax.Y);
        var span = bolt.To - bolt.From;
        var step = span.Normalized() * (bolt.Size * manager._SegmentScaleToWidth);
        var view = (Camera.Main?.Transform.Position ?? default) - bolt.From;
        var side = Vector3.Cross(view, span).Normalized();
        if (side == Vector3.Zero) side = Camera.Main?.Transform.Up ?? Vector3.UnitY;

        // A 3.2 m bolt of size 0.25, at 2 widths per segment, has steps of 0.5 m and so 7 points,
        // the last one placed on To. At least two are needed, since NextOffset divides by count -
        // 1.
        var count = Math.Max(2, (int)MathF.Ceiling(span.Length() / step.Length()));
        bolt.Line.Width = bolt.Size * (_isAlert ? AlertModeSizeScale : 1);
        bolt.Line.SetCount(count);
        var points = bolt.Line.Points;
        for (var i = 0; i < count; i++)
            points[i] = (i < count - 1 ? bolt.From + step * i : bolt.To) + side * (manager.NextOffset(i, count) * bolt.Size);
        // Advances once per reshape, after the loop, so that the vertices of a bolt read on from
        // the same starting entry.
        manager.AdvanceOffsets();
    }
}
