namespace Game;

/// <summary>Micro-saccades: alternates between rest and phases in which the eyes are nudged at random every frame.</summary>
[Runs(Late = LateOrder.Eyes)]
public sealed class EyeJitterController : Component
{
    public readonly record struct Interval(float Min, float Max);

    /// <summary>The lengths of the phases in seconds, and the largest offsets about the eye's x and z axes in degrees.</summary>
    public readonly record struct JitterParameters(Interval JitterInterval, Interval RestInterval, float JitterRotX, float JitterRotZ);

    public Transform[] _EyeTransforms = [];

    JitterParameters _param;
    bool _isJitterPhase;
    float _phaseRemainTime;

    public void SetJitterParam(JitterParameters param)
    {
        _param = param;
        _isJitterPhase = false;
        _phaseRemainTime = 0;
        Enabled = param.JitterRotX > 0 || param.JitterRotZ > 0;
    }

    protected override void LateStep()
    {
        if (Clock.Delta <= 0) return;
        if ((_phaseRemainTime -= Clock.Delta) <= 0) StartNextPhase();
        if (!_isJitterPhase) return;

        float x = Rng.Range(-_param.JitterRotX, _param.JitterRotX), z = Rng.Range(-_param.JitterRotZ, _param.JitterRotZ);
        foreach (var eye in _EyeTransforms) eye.AddLocalEulerAngles(x, 0, z);
    }

    void StartNextPhase()
    {
        _isJitterPhase = _isJitterPhase ? _param.RestInterval.Max <= 0 : _param.JitterInterval.Max > 0;
        var (min, max) = _isJitterPhase ? _param.JitterInterval : _param.RestInterval;
        _phaseRemainTime = Rng.Range(min, max);
    }
}
