namespace Game.Effect;

/// <summary>Drives the emission of particle systems by the local positions of transforms, so that an animation can control it.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class TransformToParticleCaster : Component
{
    public enum Axis { X, Y, Z }

    public List<ParticleSystem> _ParticleSystemList = [];

    /// <summary>The curve maps the reference's position to a factor on each system's initial rate.</summary>
    public Transform? _ConstantAmountReference;
    public Axis _ConstantReferenceAxis = Axis.X;
    public Curve _ConstantAmountCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>Fires a burst each time its position rises above 0.</summary>
    public Transform? _BurstEmissionTrigger;
    public Axis _BurstTriggerReferenceAxis = Axis.Y;

    /// <summary>The curve maps the reference's position to a particle count, shared among the systems by their initial rates.</summary>
    public Transform? _BurstAmountReference;
    public Axis _BurstAmountReferenceAxis = Axis.Z;
    public Curve _BurstAmountCurve = Curve.Linear(0, 0, 1, 1);

    float[] _baseRates = [];
    float _totalRate;
    bool _burstTriggered;

    protected override void Wake()
    {
        _baseRates = [.. _ParticleSystemList.Select(s => s.Rate)];
        _totalRate = _baseRates.Sum();
    }

    protected override void LateStep()
    {
        if (_ConstantAmountReference.Alive() is { } constant)
        {
            var factor = MathF.Max(0, _ConstantAmountCurve.At(constant.LocalPosition[(int)_ConstantReferenceAxis]));
            for (var i = 0; i < _baseRates.Length; i++) _ParticleSystemList[i].Rate = factor * _baseRates[i];
        }
        if (_BurstEmissionTrigger.Alive() is not { } trigger || _BurstAmountReference.Alive() is not { } amount) return;

        var isRaised = trigger.LocalPosition[(int)_BurstTriggerReferenceAxis] > 0;
        if (isRaised && !_burstTriggered) Burst(_BurstAmountCurve.At(amount.LocalPosition[(int)_BurstAmountReferenceAxis]));
        _burstTriggered = isRaised;
    }

    void Burst(float count)
    {
        if (Maths.Approximately(_totalRate, 0)) return;
        for (var i = 0; i < _baseRates.Length; i++) _ParticleSystemList[i].Emit((int)(count * _baseRates[i] / _totalRate));
    }
}
