namespace Game.Effect;

/// <summary>Draws lightning between anchors: bolts that live for a moment and change their way several times meanwhile.</summary>
public sealed class LightningEffectManager : SingletonMonoBehaviour<LightningEffectManager>
{
    public enum LightningSpiritType { None, Fire, Earth, Wind }

    /// <summary>One of the waves that make up the way of a bolt. Whole frequencies join without a seam.</summary>
    public readonly record struct Wave(float Frequency, float Intensity, float Offset);

    /// <summary>A line with the material of lightning.</summary>
    public Template? _LightningEffectPrefab;
    public int _LightningEffectPrefabPoolSize = 50;

    /// <summary>Seconds after which a bolt takes another way.</summary>
    public Vector2 _ShapeUpdateIntervalMinMax = new(0.08f, 0.17f);

    /// <summary>From one corner of a bolt to the next, in widths.</summary>
    public float _SegmentScaleToWidth = 2;

    /// <summary>Seconds in which a moving line reaches its end.</summary>
    public float _MoveInSeconds = 1;

    /// <summary>How far the corners lie aside, in widths, and how much of that holds along the bolt. Without waves it is straight.</summary>
    public Wave[] _OffsetGeneratingData = [];
    public int _OffsetTableCount = 50;
    public Curve _OffsetApplicability = Curve.Constant(0);

    /// <summary>The outer and the inner colour for each <see cref="LightningSpiritType"/>.</summary>
    public (Color Outer, Color Inner)[] _Colors = new (Color, Color)[4];

    static readonly int EffectTime = ShaderValue.Id("LightningEffectTime");

    readonly List<LightningLine> _lines = [];
    float[] _offsets = [0];
    int _nextOffset;

    internal ObjectPool<LineRenderer>? Bolts { get; private set; }

    /// <summary>Gives the number of the line, by which it is known until it is cut.</summary>
    public int LightningConnect(LightningEffectAnchor start, LightningEffectAnchor end, LightningSpiritType spiritType, bool move, bool alertMode)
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

    /// <summary>Cuts the first line between these two.</summary>
    public void LightningDisconnect(LightningEffectAnchor start, LightningEffectAnchor end) => _lines.Find(l => l.Joins(start, end))?.Stop();

    public void LightningDisconnect(int index)
    {
        if (index >= 0 && index < _lines.Count) _lines[index].Stop();
    }

    /// <summary>The next piece of an endless way, fitted to a bolt of so many corners.</summary>
    internal float NextOffset(int corner, int count) =>
        _offsets[(_nextOffset + corner) % _offsets.Length] * _OffsetApplicability.At(corner / (count - 1f));

    internal void TurnOffsets() => _nextOffset = (_nextOffset + 1) % _offsets.Length;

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
