namespace Game.Effect;

/// <summary>A straight line that passes its length to its shader.</summary>
public sealed class BossBeam : Component
{
    static readonly int LengthId = ShaderValue.Id("_Length");

    public LineRenderer? _TargetLineRenderer;

    public float Length { get; private set; } = 1;

    public void SetUseWorldSpace(bool useWorldSpace) => _TargetLineRenderer?.WorldSpace = useWorldSpace;

    /// <summary>For lines in world space.</summary>
    public void SetPositionAndLength(Vector3 startPos, Vector3 endPos, float length)
    {
        if (_TargetLineRenderer is not { } line) return;
        if (line.WorldSpace) line.Set([startPos, endPos]);
        else Log.Warning($"{Name}はローカル座標系による制御です、SetLength を使ってください");
        Redraw(length);
    }

    /// <summary>For lines in local space, which run along the forward axis.</summary>
    public void SetLength(float length)
    {
        if (_TargetLineRenderer is not { } line) return;
        if (line.WorldSpace) Log.Warning($"{Name}はワールド座標系による制御です、SetPositionAndLength を使ってください");
        else line.Set([Vector3.Zero, new Vector3(0, 0, MathF.Max(length, 0))]);
        Redraw(length);
    }

    protected override void Start() => Redraw(Length);

    void Redraw(float length)
    {
        Length = length;
        _TargetLineRenderer?.Values.Set(LengthId, length);
    }
}
