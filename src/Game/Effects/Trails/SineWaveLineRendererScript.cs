namespace Game.Effect;

/// <summary>Shapes a line renderer into a travelling sine wave between two transforms.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class SineWaveLineRendererScript : Component
{
    public LineRenderer _TargetLineRenderer = null!;
    public Transform? _LineStart, _LineEnd;
    public float _SubdivisionPerMeter = 4;

    /// <summary>In world space; only its part across the line counts.</summary>
    public Vector3 _WaveDirection = Vector3.UnitY;

    /// <summary>Waves per metre, peak offset in metres, and metres per second.</summary>
    public float _WaveFrequency = 1, _WaveAmplitude = 1, _WaveSpeed = 1;

    /// <summary>A factor on the amplitude, over 0 to 1 along the line.</summary>
    public Curve _WaveAmplitudeModifier = Curve.Constant(1);
    public Animator? _LineRendererAnimator;
    public string _EnableLineTrigger = "EnableLine";

    float _timeFromEnable;
    bool _lineEnabled = true;

    public void SetLineStart(Transform? start) => _LineStart = start;
    public void SetLineEnd(Transform? end) => _LineEnd = end;

    /// <summary>Restarts the wave and triggers the animator.</summary>
    public void EnableLine()
    {
        _timeFromEnable = 0;
        _lineEnabled = true;
        _LineRendererAnimator.Alive()?.SetTrigger(_EnableLineTrigger);
    }

    /// <summary>Freezes the line; it stays visible.</summary>
    public void DisableLine() => _lineEnabled = false;

    public void GenerateSineWaveLinePoints()
    {
        var line = _TargetLineRenderer;
        var span = _LineStart.Alive() != null && _LineEnd.Alive() != null ? _LineEnd!.Position - _LineStart!.Position : Vector3.Zero;
        var length = span.Length();
        line.Enabled = !Maths.Approximately(length * length, 0);
        if (!line.Enabled) return;

        var start = _LineStart!.Position;
        var side = Maths.ProjectOnPlane(_WaveDirection.Normalized(), span).Normalized();
        if (side == Vector3.Zero) side = Vector3.UnitZ;
        var segments = Math.Max((int)MathF.Ceiling(length * _SubdivisionPerMeter), 1);
        line.SetCount(segments + 1);
        for (var i = 0; i <= segments; i++)
        {
            var t = i == 0 ? 0 : i == segments ? 1 : i / (_SubdivisionPerMeter * length);
            var phase = MathF.Tau * _WaveFrequency * (length * t + _WaveSpeed * _timeFromEnable);
            line.Points[i] = start + span * t + side * (_WaveAmplitude * _WaveAmplitudeModifier.At(t) * MathF.Sin(phase));
        }
        line.Values.Set("_FadeCenterPosition", new Vector4(start, 0));
        line.Values.Set("_LineDirection", new Vector4(span / length, 0));
    }

    protected override void LateStep()
    {
        if (!_lineEnabled) return;
        _timeFromEnable += Clock.Delta;
        GenerateSineWaveLinePoints();
    }
}
