/*
 * Runs the bolts of one lightning connection, an object reused for one connection after another.
 * ResetAndStart arms it; from then on the manager calls Update in its LateStep, which ages the
 * live bolts, emits the ones that are due and then moves the timers and eased values on. Line
 * renderers are borrowed from the manager's pool and go back when their bolt expires. Only when a
 * stopped connection has lost its last bolt does it drop its anchors, which makes IsFree true and
 * lets the manager queue it for reuse.
 */
namespace Game.Effect;

/// <summary>The bolts between two anchors, from connection until the last one has expired.</summary>
sealed class LightningEffectConnection(LightningEffectManager manager, int index)
{
    const float AlertModeSizeScale = 0.2f;

    /// <summary>A growing bolt lags behind the connection's head by up to this many seconds.</summary>
    const float MaxMoveLag = 0.1f;

    static readonly int
        InvTotalLife = ShaderValue.Id("InvTotalLife"), StartTime = ShaderValue.Id("StartTime"), Length = ShaderValue.Id("Length"),
        InvLineSize = ShaderValue.Id("InvLineSize"), Color0 = ShaderValue.Id("_Color0"), Color1 = ShaderValue.Id("_Color1"),
        Move = ShaderValue.Id("Move"), MoveStartLength = ShaderValue.Id("MoveStartLength"),
        MoveEndLength = ShaderValue.Id("MoveEndLength"), AlertModeId = ShaderValue.Id("AlertMode");

    struct Bolt
    {
        public LineRenderer Line;
        public Vector3 From, To;
        public float Size, Life, ShapeTimer;
    }

    public bool AlertMode;
    public float TargetSizeScale;
    public (Color Body, Color Core) TargetColors;

    readonly List<Bolt> _bolts = [];
    LightningEffectAnchor? _start, _end;
    (Color Body, Color Core) _colors;
    bool _isMoving;
    int _maxCount;
    float _emissionInterval, _emissionTimer, _moveTimer, _sizeScale;

    public int Index => index;
    public bool IsFree => _start == null;
    public bool Stopping { get; private set; }

    float WidthFactor => AlertMode ? AlertModeSizeScale : 1;

    public bool SameConnect(LightningEffectAnchor start, LightningEffectAnchor end) => _start == start && _end == end;

    public void ResetAndStart(LightningEffectAnchor start, LightningEffectAnchor end, (Color, Color) colors, bool move, bool alertMode)
    {
        _start = start;
        _end = end;
        // Count and interval are copied here, so later changes to the anchor wait for the next
        // start. The first bolt comes after one full interval, not at once.
        _maxCount = start.MaxCount;
        _emissionTimer = _emissionInterval = start.GetEmissionFrequency();
        _colors = TargetColors = colors;
        _sizeScale = TargetSizeScale = 1;
        _isMoving = move;
        _moveTimer = 0;
        AlertMode = alertMode;
        Stopping = false;
    }

    /// <summary>Stops emitting; live bolts run out.</summary>
    public void Stop() => Stopping = true;

    public void Update()
    {
        AgeBolts();
        if (!Stopping) EmitDueBolts();
        else if (_bolts.Count == 0) _start = _end = null;
        _emissionTimer -= Clock.Delta;

        var easing = Clock.Delta * manager._SizeScaleChangingSpeed;
        _sizeScale = Maths.Lerp(_sizeScale, TargetSizeScale, easing);
        _colors = (Color.Lerp(_colors.Body, TargetColors.Body, easing), Color.Lerp(_colors.Core, TargetColors.Core, easing));
        _moveTimer += Clock.Delta;
        // With a move time of 1 s this ends after 1.1 s, when even a bolt with the full lag has
        // its head at the end anchor; later bolts appear at full length.
        _isMoving &= _moveTimer < manager._MoveInSeconds + MaxMoveLag;
    }

    void AgeBolts()
    {
        for (var i = 0; i < _bolts.Count; i++)
        {
            var bolt = _bolts[i];
            if (bolt.Life <= 0)
            {
                manager.Bolts!.Return(bolt.Line);
                // Stepping back keeps the bolt that slides into this slot from being skipped.
                _bolts.RemoveAt(i--);
                continue;
            }
            if (bolt.ShapeTimer <= 0) UpdateShape(ref bolt);
            bolt.Life -= Clock.Delta;
            bolt.ShapeTimer -= Clock.Delta;
            _bolts[i] = bolt;
        }
    }

    void EmitDueBolts()
    {
        // Makes up for long frames: at an interval of 0.1 and a timer of -0.25 it emits three
        // bolts and leaves 0.05. An attempt that yields no bolt also uses up its interval, so it
        // is not repeated at once.
        for (; _emissionTimer <= 0 && _bolts.Count < _maxCount && !Stopping; _emissionTimer += _emissionInterval)
        {
            if (_start.Alive() is { } start && _end.Alive() is { } end) Emit(start, end);
            else Stop();
        }
    }

    void Emit(LightningEffectAnchor start, LightningEffectAnchor end)
    {
        Vector3 from = start.GetAnchorPosition(), to = end.GetAnchorPosition();
        var length = Vector3.Distance(from, to);
        start.GetNewLightningData(out var size, out var life);
        size *= _sizeScale;
        if (size <= 0 || Maths.Approximately(length, 0) || manager.Bolts?.Rent() is not { } line) return;

        life = MathF.Max(life, 0.001f);
        var bolt = new Bolt { Line = line, From = from, To = to, Size = size, Life = life };
        UpdateShape(ref bolt);
        _bolts.Add(bolt);

        var headTime = _moveTimer + Rng.Range(-MaxMoveLag, 0);
        var headSpeed = length / MathF.Max(manager._MoveInSeconds, 0.001f);
        var values = line.Values;
        values.Set(InvTotalLife, 1 / life);
        values.Set(StartTime, Clock.Now);
        values.Set(Length, length);
        // Relies on UpdateShape above having set the width for this bolt.
        values.Set(InvLineSize, 1 / line.Width);
        values.Set(Color0, _colors.Body);
        values.Set(Color1, _colors.Core);
        values.Set(Move, _isMoving ? 1 : 0);
        // For a 10 m bolt and a move time of 1 s the head does 10 m/s; a headTime of 0.4 and a
        // life of 0.3 then give a stretch from 4 m to 7 m.
        values.Set(MoveStartLength, _isMoving ? headTime * headSpeed : length);
        values.Set(MoveEndLength, _isMoving ? (headTime + life) * headSpeed : length);
        values.Set(AlertModeId, AlertMode ? 1 : 0);
    }

    /// <summary>Gives a bolt a new zigzag, offset perpendicular to the view direction so that it is visible.</summary>
    void UpdateShape(ref Bolt bolt)
    {
        // A bolt whose size is easing to 0 would otherwise get any number of points.
        const int MaxPoints = 256;
        bolt.ShapeTimer = Rng.Range(manager._ShapeUpdateIntervalMinMax.X, manager._ShapeUpdateIntervalMinMax.Y);
        var span = bolt.To - bolt.From;
        var eye = Camera.Main?.Transform.Pose ?? Pose.Identity;
        var side = Vector3.Cross(eye.Position - bolt.From, span).Normalized();
        // The cross product vanishes when the bolt points straight at the eye, so a random
        // direction across the view takes its place.
        if (side == Vector3.Zero) side = (eye.Rotation * Maths.Euler(0, 0, Rng.Range(0f, 180))).Rotate(Vector3.UnitY);

        var segment = MathF.Max(bolt.Size * manager._SegmentScaleToWidth, span.Length() / MaxPoints);
        var step = span.Normalized() * segment;
        // A 10.5 m bolt with 1 m segments gets 11 points: ten at 0 to 9 m and the last at the end
        // itself. The minimum of two keeps count - 1 from being zero in the loop.
        var count = Math.Max(2, (int)MathF.Ceiling(span.Length() / segment));
        // Alert mode thins only the drawn width; segments and offsets still follow the full size.
        bolt.Line.Width = bolt.Size * WidthFactor;
        bolt.Line.SetCount(count);
        var points = bolt.Line.Points;
        for (var i = 0; i < count; i++)
            points[i] = (i < count - 1 ? bolt.From + step * i : bolt.To) + side * (manager.NextOffset(i / (count - 1f)) * bolt.Size);
    }
}
