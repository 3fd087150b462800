namespace Game.Effect;

/// <summary>Draws lightning between anchors as short-lived bolts that are reshaped several times.</summary>
public sealed class LightningEffectManager : SingletonMonoBehaviour<LightningEffectManager>
{
    public enum LightningSpiritType { None, Fire, Earth, Wind }

    /// <summary>One sine wave of the offset table that shapes bolts. Integer frequencies wrap seamlessly.</summary>
    public readonly record struct Wave(float Frequency, float Intensity, float Offset);

    /// <summary>A line renderer with the lightning material.</summary>
    public Template? _LightningEffectPrefab;
    public int _LightningEffectPrefabPoolSize = 50;

    /// <summary>Random range of seconds between reshapes of a bolt.</summary>
    public Vector2 _ShapeUpdateIntervalMinMax = new(0.08f, 0.17f);

    /// <summary>Segment length, in bolt widths.</summary>
    public float _SegmentScaleToWidth = 2;

    /// <summary>Time a moving line takes to reach its end anchor.</summary>
    public float _MoveInSeconds = 1;

    /// <summary>
    /// Waves summed into sideways offsets, in bolt widths, and scaled along the bolt by <see cref="_OffsetApplicability"/>. Without waves,
    /// bolts are straight.
    /// </summary>
    public Wave[] _OffsetGeneratingData = [];
    public int _OffsetTableCount = 50;
    public Curve _OffsetApplicability = Curve.Constant(0);

    /// <summary>Outer and inner colour, indexed by <see cref="LightningSpiritType"/>.</summary>
    public (Color Outer, Color Inner)[] _Colors = new (Color, Color)[4];

    static readonly int EffectTime = ShaderValue.Id("LightningEffectTime");

    readonly List<LightningLine> _lines = [];
    float[] _offsets = [0];
    int _nextOffset;

    internal ObjectPool<LineRenderer>? Bolts { get; private set; }

    /// <summary>Returns the line's index, valid until it is disconnected.</summary>
    public int LightningConnect(
        LightningEffectAnchor start, LightningEffectAnchor end, LightningSpiritType spiritType, bool move, bool alertMode)
    {
        var index = _lines.FindIndex(static l => l.IsFree);
        if (index < 0)
        {
            index = _lines.Count;
            _lines.Add(new LightningLine(this));
        }
        _lines[index].Begin(start, end, _Colors[(int)spiritType], move, alertMode);
        return index;
    }

    /// <summary>Disconnects the first line between the two anchors.</summary>
    public void LightningDisconnect(LightningEffectAnchor start, LightningEffectAnchor end) =>
        _lines.Find(l => l.Joins(start, end))?.Stop();

    public void LightningDisconnect(int index)
    {
        if (index >= 0 && index < _lines.Count) _lines[index].Stop();
    }

    /// <summary>Sideways offset of one vertex of a bolt, read from the cyclic offset table.</summary>
    internal float NextOffset(int vertex, int count) =>
        _offsets[(_nextOffset + vertex) % _offsets.Length] * _OffsetApplicability.At(vertex / (count - 1f));

    internal void AdvanceOffsets() => _nextOffset = (_nextOffset + 1) % _offsets.Length;

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        _offsets = [.. Enumerable.Range(0, _OffsetTableCount).Select(i =>
            _OffsetGeneratingData.Sum(w => w.Intensity * MathF.Sin(MathF.Tau / _OffsetTableCount * i * w.Frequency + w.Offset)))];
        if (_LightningEffectPrefab == null) return;
        Bolts = new ObjectPool<LineRenderer>(_LightningEffectPrefab, Transform);
        Bolts.Preload(_LightningEffectPrefabPoolSize);
    }

    protected override void LateStep()
    {
        ValueStore.Global.Set(EffectTime, Clock.Now);
        foreach (var line in _lines) line.Step();
    }
}
