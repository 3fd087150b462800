/*
 * Setters and public fields only record what is wanted; Step applies it once per frame. It
 * rebuilds the points and widths after a length change, moves the mode weights until they reach
 * their goals, then sends the results to the shader. Start has to size the line first, because
 * RebuildLine writes into those slots. Without a line renderer nothing happens.
 */
namespace Game.Effect;

/// <summary>The hand's aim line: a short tapered segment followed by one long segment. Cross-fades between modes.</summary>
public sealed class HandDeviceAimLineRenderer : Component
{
    public enum Mode { Hide, Default, Charger, Magnet }

    /// <summary>Shader keywords of the three visible modes, in <see cref="Mode"/> order.</summary>
    static readonly string[] Keywords = ["DEFAULT_ON", "CHARGER_ON", "MAGNET_ON"];

    public LineRenderer? _LineRenderer;
    public Color _DefaultModeColor = Color.White;
    public float _Alpha = 1;
    public float _Length = 5;

    /// <summary>Width along the tapered start segment.</summary>
    public Curve _StartLengthCurve = Curve.Linear(0, 0.3f, 1, 0.2f);
    /// <summary>
    /// At least 1, as RebuildLine divides by it, and fixed once Start has sized the line: 7 gives 8
    /// points for the taper plus the far end.
    /// </summary>
    public int _StartSubdivision = 7;
    public float _StartLength = 0.5f;

    /// <summary>Blend weight change per second.</summary>
    public float _ModeChangeSpeed = 2;

    readonly float[] _weights = [1, 0, 0];
    Mode _mode = Mode.Default;
    float _builtLength, _shownAlpha;
    Color _shownColor;
    bool _isLengthUpdated = true, _isModeUpdated = true;

    /// <summary>
    /// Set the length here while running: writing _Length directly raises no rebuild flag.
    /// </summary>
    public float Length
    {
        get => _Length;
        set
        {
            if (Maths.Approximately(value, _Length)) return;
            _Length = value;
            _isLengthUpdated = true;
        }
    }

    public void SetMode(int modeIndex)
    {
        if (modeIndex == (int)_mode) return;
        _mode = (Mode)modeIndex;
        _isModeUpdated = true;
    }

    protected override void Start()
    {
        if (_LineRenderer == null) return;
        _LineRenderer.SetCount(_StartSubdivision + 2);
        _LineRenderer.WidthCurve = new Curve(new Key[_StartSubdivision + 2]);
    }

    protected override void Step()
    {
        if (_LineRenderer == null) return;
        // Read before the calls below, which clear the flags; otherwise a rebuild or the last step
        // of a fade would not reach the shader.
        var isChanged = _isLengthUpdated || _isModeUpdated || _shownColor != _DefaultModeColor || !Maths.Approximately(_shownAlpha, _Alpha);
        if (_isLengthUpdated) RebuildLine(_LineRenderer);
        if (_isModeUpdated) StepMode(_LineRenderer);
        if (isChanged) UpdateShaderValues(_LineRenderer.Values);
    }

    /// <summary>A line shorter than the start segment is built at that segment's length and clipped by the shader.</summary>
    void RebuildLine(LineRenderer line)
    {
        _isLengthUpdated = false;
        // The extra 0.01 keeps the far end beyond the last taper point.
        _builtLength = _Length > _StartLength ? _Length : _StartLength + 0.01f;
        var widths = line.WidthCurve!.Keys;
        for (var i = 0; i <= _StartSubdivision; i++)
        {
            var t = (float)i / _StartSubdivision;
            // Key times are fractions of the whole line: with lengths 0.5 and 5, the taper ends at
            // 0.1.
            widths[i] = new Key(t * _StartLength / _builtLength, _StartLengthCurve.At(t));
            line.Points[i] = new Vector3(0, 0, t * _StartLength);
        }
        widths[^1] = new Key(1, _StartLengthCurve.At(1));
        line.Points[^1] = new Vector3(0, 0, _builtLength);
    }

    void StepMode(LineRenderer line)
    {
        var isMoving = false;
        for (var i = 0; i < _weights.Length; i++)
        {
            // Hide is 0, so no index matches and all weights sink to 0.
            var goal = i == (int)_mode - 1 ? 1 : 0;
            _weights[i] = Maths.MoveTowards(_weights[i], goal, Clock.Delta * _ModeChangeSpeed);
            isMoving |= !Maths.Approximately(_weights[i], goal);
            // A keyword stays on until its weight reaches 0, so both modes are drawn during a
            // cross-fade.
            line.OwnMaterial()?.Values.SetKeyword(Keywords[i], !Maths.Approximately(_weights[i], 0));
        }
        _isModeUpdated = isMoving;
    }

    void UpdateShaderValues(ValueStore values)
    {
        _shownColor = _DefaultModeColor;
        _shownAlpha = _Alpha;
        var weights = new Vector4(_weights[0], _weights[1], _weights[2], 0);
        var sum = weights.X + weights.Y + weights.Z;
        values.Set("_DefaultModeColor", _DefaultModeColor);
        values.Set("_InvStartLengthInU", _builtLength / _StartLength);
        values.Set("_Length", _builtLength);
        // 1 for a normal line; a length of 0.3 on a 0.5 start gives 0.3 / 0.51, about 0.59.
        values.Set("_StartCutOffInU", _Length / _builtLength);
        values.Set("_GlobalFade", _Alpha);
        // An interrupted fade can leave 0.25 in each weight; dividing makes them thirds. The check
        // avoids dividing by 0 when hidden.
        values.Set("_Weights", sum > 0 ? weights / sum : Vector4.Zero);
    }
}
