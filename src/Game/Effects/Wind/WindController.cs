namespace Game.Effect;

/// <summary>The global wind. It blows along this object's forward axis, pulses in force and wanders in direction.</summary>
public sealed class WindController : SingletonMonoBehaviour<WindController>
{
    public float _GlobalWindForce = 1;

    /// <summary>Factors on the force at the weakest and the strongest point of the pulse.</summary>
    public float _PulseMin = 0.3f, _PulseMax = 1;

    /// <summary>The length of the random deviation from the forward axis, and new deviations per second.</summary>
    public float _RandomDirectionIntensity = 0.5f, _RandomDirectionFrequency = 0.3f;

    readonly VisualRng _random = new(1);
    Vector3 _previousDeviation, _nextDeviation;
    float _cooldown;

    /// <summary>A unit vector.</summary>
    public Vector3 WindVector { get; private set; }
    public float WindForce { get; private set; }

    float Frequency => MathF.Max(_RandomDirectionFrequency, 0.001f);

    protected override void Start()
    {
        _previousDeviation = _random.OnSphere();
        _nextDeviation = _random.OnSphere();
        _cooldown = 1 / Frequency;
    }

    protected override void PhysicsStep()
    {
        WindForce = _GlobalWindForce * Maths.Lerp(_PulseMin, _PulseMax, Pulse(Clock.PhysicsNow) + 0.5f);
        _cooldown -= Clock.Step;
        if (_cooldown <= 0)
        {
            _previousDeviation = _nextDeviation;
            _nextDeviation = _random.OnSphere();
            _cooldown += 1 / Frequency;
        }
        var deviation = Maths.Lerp(_nextDeviation, _previousDeviation, _cooldown * Frequency);
        WindVector = (Transform.Forward + deviation * _RandomDirectionIntensity).Normalized();
    }

    /// <summary>Shaders get the steady direction and force, and apply the pulse themselves.</summary>
    protected override void LateStep()
    {
        var pulse = Pulse(Clock.Now);
        ValueStore.Global.Set("WindDirection", new Vector4(Transform.Forward, _GlobalWindForce));
        ValueStore.Global.Set("WindTimeData", new Vector4(Clock.Now + 0.5f * pulse, pulse, Maths.Clamp01(pulse + 0.8f), 0));
    }

    /// <summary>From -0.6 to 0.6.</summary>
    static float Pulse(float time) => 0.3f * MathF.Sin(time) + 0.2f * MathF.Sin(1.4f * time) + 0.1f * MathF.Sin(2.3f * time);
}
