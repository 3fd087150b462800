namespace Game;

/// <summary>Fakes speech for voices without lip-sync data: pulses random vowels on the animator's lip layer.</summary>
public sealed class RandomLipSync : Component
{
    public enum LipPose { A, I, U, E, O }

    public const string LayerName = "Lip Layer";
    const float WeightTolerance = 0.0001f;

    /// <summary>The animator's float parameters, indexed by <see cref="LipPose"/>.</summary>
    public static readonly NameHash[] ParamsLipWeightHash =
        ["Common_Lip_A", "Common_Lip_I", "Common_Lip_U", "Common_Lip_E", "Common_Lip_O"];

    public Animator? _Animator;

    /// <summary>The length of one pulse, and the range of the gap between pulse starts, in seconds.</summary>
    public float _LipCycleTime = 0.4f, _IntervalTimeMin = 0.23f, _IntervalTimeMax = 0.46f;
    public float _LayerWeight = 0.75f, _LayerWeightSpeed = 5;

    /// <summary>The phase of each pose's pulse; 1 is at rest.</summary>
    readonly float[] _lipValues = [1, 1, 1, 1, 1];
    float _elapsedTime, _intervalTime;
    int _prevRandomIndex, _layerIndex = -1;

    public bool IsActive { get; private set; }

    public void Activate(bool active) => IsActive = active;
    public void ResetLipValues() => Array.Fill(_lipValues, 1);

    /// <summary>Call this again after swapping the animator's controller.</summary>
    public void SetAnimator(Animator? animator)
    {
        _Animator = animator;
        _layerIndex = animator?.LayerIndex(LayerName) ?? -1;
    }

    protected override void Wake()
    {
        SetAnimator(_Animator);
        _Animator?.SetLayerWeight(_layerIndex, 0);
    }

    protected override void Step()
    {
        if (_Animator.Alive() is not { } animator) return;
        var weight = animator.GetLayerWeight(_layerIndex);
        if (IsActive)
        {
            if (weight < _LayerWeight) animator.SetLayerWeight(_layerIndex, FadeIn(weight));
            StartDuePulse();
        }
        else if (weight > 0) animator.SetLayerWeight(_layerIndex, FadeOut(weight));

        for (var pose = 0; pose < _lipValues.Length; pose++)
        {
            _lipValues[pose] = MathF.Min(1, _lipValues[pose] + Clock.Delta / _LipCycleTime);
            animator.SetFloat(ParamsLipWeightHash[pose], Maths.Clamp01(MathF.Sin(_lipValues[pose] * MathF.PI)));
        }
    }

    float FadeIn(float weight)
    {
        weight = Maths.Lerp(weight, _LayerWeight, _LayerWeightSpeed * Clock.Delta);
        return weight > _LayerWeight - WeightTolerance ? _LayerWeight : weight;
    }

    float FadeOut(float weight)
    {
        weight = Maths.Lerp(weight, 0, _LayerWeightSpeed * Clock.Delta);
        if (weight >= WeightTolerance) return weight;
        ResetLipValues();
        _intervalTime = 0;
        return 0;
    }

    void StartDuePulse()
    {
        _elapsedTime += Clock.Delta;
        if (_elapsedTime < _intervalTime) return;
        // Any pose but the previous one.
        _prevRandomIndex = (_prevRandomIndex + Rng.Range(1, _lipValues.Length)) % _lipValues.Length;
        _lipValues[_prevRandomIndex] = 0;
        _elapsedTime = 0;
        _intervalTime = Rng.Range(_IntervalTimeMin, _IntervalTimeMax);
    }
}
