namespace Game.Effect;

/// <summary>Draws lightning between anchors as short-lived bolts that are reshaped several times.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class LightningEffectManager : SingletonMonoBehaviour<LightningEffectManager>
{
    public enum LightningSpiritType { None, Fire, Earth, Wind }

    /// <summary>One sine wave of the offset table that shapes bolts. Integer frequencies wrap seamlessly.</summary>
    public readonly record struct OffsetTableDataForGenerating(float WaveFrequency, float WaveIntensity, float WaveOffset);

    /// <summary>A line renderer with the lightning material.</summary>
    public Template? _LightningEffectPrefab;
    public int _LightningEffectPrefabPoolSize = 50, _LightningEffectConnectionPoolSize = 50;

    /// <summary>Random range of seconds between reshapes of a bolt.</summary>
    public Vector2 _ShapeUpdateIntervalMinMax = new(0.08f, 0.17f);

    /// <summary>Segment length, in bolt widths.</summary>
    public float _SegmentScaleToWidth = 2;

    /// <summary>Easing rate of <see cref="SetSizeScale"/>, per second.</summary>
    public float _SizeScaleChangingSpeed = 2;

    /// <summary>Time a moving line takes to reach its end anchor.</summary>
    public float _MoveInSeconds = 1;

    /// <summary>
    /// Waves summed into sideways offsets, in bolt widths, and scaled along the bolt by <see cref="_OffsetApplicability"/>. Without waves,
    /// bolts are straight.
    /// </summary>
    public OffsetTableDataForGenerating[] _OffsetGeneratingData = [];
    public int _OffsetTableCount = 50;
    public Curve _OffsetApplicability = Curve.Constant(0);

    /// <summary>Colour 0 is a bolt's body, colour 1 its core.</summary>
    public Color _DefaultColor0 = Color.Black, _DefaultColor1 = Color.Black, _FireColor0 = Color.Black, _FireColor1 = Color.Black;
    public Color _WindColor0 = Color.Black, _WindColor1 = Color.Black, _EarthColor0 = Color.Black, _EarthColor1 = Color.Black;

    static readonly int EffectTime = ShaderValue.Id("LightningEffectTime");

    readonly List<LightningEffectConnection> _connections = [], _active = [];

    /// <summary>Reused oldest first, so that a stale index rarely hits a later connection.</summary>
    readonly Queue<LightningEffectConnection> _free = [];
    float[] _offsets = [0];
    int _nextOffset;

    internal ObjectPool<LineRenderer>? Bolts { get; private set; }

    /// <summary>Returns the connection's index, valid until it is disconnected.</summary>
    public int LightningConnect(
        LightningEffectAnchor start, LightningEffectAnchor end, LightningSpiritType spiritType, bool move, bool alertMode)
    {
        if (_free.Count == 0) AddConnection();
        var connection = _free.Dequeue();
        connection.ResetAndStart(start, end, ColorsOf(spiritType), move, alertMode);
        _active.Add(connection);
        return connection.Index;
    }

    /// <summary>Stops the earliest running connection between the two anchors; its live bolts run out.</summary>
    public void LightningDisconnect(LightningEffectAnchor start, LightningEffectAnchor end) =>
        _active.Find(c => !c.Stopping && c.SameConnect(start, end))?.Stop();

    public void LightningDisconnect(int index) => Active(index)?.Stop();

    /// <summary>In alert mode bolts are thin, as a warning.</summary>
    public void SetConnectionAlertMode(int index, bool alertMode) => Active(index)?.AlertMode = alertMode;

    /// <summary>Eases the size of new bolts to a factor and, optionally, their colours to the default pair.</summary>
    public void SetSizeScale(int index, float sizeScale, bool setbackColor)
    {
        if (Active(index) is not { } connection) return;
        connection.TargetSizeScale = sizeScale;
        if (setbackColor) connection.TargetColors = ColorsOf(LightningSpiritType.None);
    }

    /// <summary>The next entry of the cyclic offset table, weighted for a position from 0 to 1 along the bolt.</summary>
    internal float NextOffset(float along)
    {
        var offset = _offsets[_nextOffset];
        _nextOffset = (_nextOffset + 1) % _offsets.Length;
        return offset * _OffsetApplicability.At(along);
    }

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        var count = Math.Max(_OffsetTableCount, 1);
        _offsets = [.. Enumerable.Range(0, count).Select(i =>
            _OffsetGeneratingData.Sum(w => w.WaveIntensity * MathF.Sin(MathF.Tau / count * i * w.WaveFrequency + w.WaveOffset)))];
        while (_connections.Count < _LightningEffectConnectionPoolSize) AddConnection();
        if (_LightningEffectPrefab == null) return;
        Bolts = new ObjectPool<LineRenderer>(_LightningEffectPrefab, Transform);
        Bolts.Preload(_LightningEffectPrefabPoolSize);
    }

    protected override void LateStep()
    {
        ValueStore.Global.Set(EffectTime, Clock.Now);
        foreach (var connection in _active)
        {
            connection.Update();
            if (connection.IsFree) _free.Enqueue(connection);
        }
        _active.RemoveAll(static c => c.IsFree);
    }

    void AddConnection()
    {
        _connections.Add(new LightningEffectConnection(this, _connections.Count));
        _free.Enqueue(_connections[^1]);
    }

    LightningEffectConnection? Active(int index) =>
        index >= 0 && index < _connections.Count && !_connections[index].IsFree ? _connections[index] : null;

    (Color, Color) ColorsOf(LightningSpiritType type) => type switch
    {
        LightningSpiritType.Fire => (_FireColor0, _FireColor1),
        LightningSpiritType.Earth => (_EarthColor0, _EarthColor1),
        LightningSpiritType.Wind => (_WindColor0, _WindColor1),
        _ => (_DefaultColor0, _DefaultColor1),
    };
}
