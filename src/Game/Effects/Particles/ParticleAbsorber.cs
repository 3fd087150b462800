namespace Game.Effect;

/// <summary>Steers a system's particles towards a point, or onto a horizontal ring on which they orbit.</summary>
public sealed class ParticleAbsorber : Component
{
    public enum TargetType { Point, Disc }

    /// <summary>Fraction of the blend-in time after which particle velocities ramp fully to the steered ones.</summary>
    const float FullControlStart = 0.9f;

    public bool _Enabled = true;

    /// <summary>Blend-in time in seconds after enabling, and the velocity lerp rate during it.</summary>
    public float _EnableInTime = 2, _EnableVelocityLerpSpeed = 1;

    /// <summary>Must simulate in world space.</summary>
    public ParticleSystem? _ParticleSystem;
    public Transform? _TargetCenter;
    public TargetType _TargetType;
    public float _TargetRadius = 1;
    public bool _OrbitClockwise = true;

    /// <summary>Weights of the orbit and approach directions. Each approach grows with distance raised to its power.</summary>
    public float _OrbitSpeedScalar = 1;
    public float _VerticalApproachSpeedScalar = 0.1f, _VerticalApproachSpeedPower = 1.5f;
    public float _HorizontalApproachSpeedScalar = 0.4f, _HorizontalApproachSpeedPower = 1;
    public float _AbsorbSpeed = 0.5f;

    /// <summary>If set, particles out of range are ignored and the curve scales the speed by normalised distance.</summary>
    public bool _RangeModifier;
    public float _AffectRange = 40;
    public Curve _DistanceSpeedModifier = Curve.Constant(1);

    public bool _StopAfterReached, _DeadAfterReached;
    public float _ReachedDistThreshold = 0.1f;

    /// <summary>Simulates ahead on wake, so that the effect starts in its steady state.</summary>
    public bool _Prewarm;
    public float _PrewarmTime = 3, _PrewarmInterval = 0.05f;

    bool _isOn, _isBlendingIn;
    float _time;

    protected override void Wake()
    {
        _isOn = _Enabled;
        if (_ParticleSystem == null) return;
        _ParticleSystem.Play();
        if (!_Prewarm) return;
        var interval = MathF.Max(_PrewarmInterval, 0.01f);
        for (var time = 0f; time <= _PrewarmTime; time += interval)
        {
            _ParticleSystem.Advance(interval);
            Steer();
        }
    }

    protected override void LateStep()
    {
        if (!_isOn || !_Enabled)
        {
            _isBlendingIn = _Enabled && _EnableInTime > 0;
            _time = 0;
            _isOn = _Enabled;
            return;
        }
        if (_isBlendingIn) _time += Clock.Delta;
        Steer();
        if (_time >= _EnableInTime) _isBlendingIn = false;
    }

    void Steer()
    {
        if (_ParticleSystem.Alive() is not { } system || _TargetCenter.Alive() is not { } target) return;
        var lerpFactor = Maths.Clamp01(Clock.Delta * _EnableVelocityLerpSpeed);
        var control = Maths.Clamp01((_time / MathF.Max(_EnableInTime, 0.01f) - FullControlStart) / (1 - FullControlStart));
        foreach (ref var particle in system.LiveParticles)
        {
            if (SpeedAt(Vector3.Distance(particle.Position, target.Position)) is not { } speed) continue;
            var direction = _TargetType == TargetType.Point
                ? DirectionToPoint(target, particle.Position)
                : DirectionToRing(target, particle.Position);
            if (direction == Vector3.Zero && _DeadAfterReached) particle.RemainingLife = 0;
            var wanted = direction * speed;
            particle.Velocity = _isBlendingIn ? Maths.Lerp(Maths.Lerp(particle.Velocity, wanted, lerpFactor), wanted, control) : wanted;
        }
    }

    /// <summary>Null for a particle that is out of range.</summary>
    float? SpeedAt(float distance)
    {
        if (!_RangeModifier) return _AbsorbSpeed;
        if (distance >= _AffectRange || distance <= 1e-3f) return null;
        return _AbsorbSpeed * _DistanceSpeedModifier.At(distance / _AffectRange);
    }

    /// <summary>Zero for a particle that has arrived and should stop.</summary>
    Vector3 DirectionToPoint(Transform target, Vector3 from)
    {
        var direction = target.Position - from;
        return HasArrived(direction.Length(), 0) ? Vector3.Zero : direction.Normalized();
    }

    Vector3 DirectionToRing(Transform target, Vector3 from)
    {
        var local = target.PointToLocal(from);
        var radius = local.Flat().Length();
        var radialError = radius - _TargetRadius;
        if (HasArrived(radialError, local.Y)) return Vector3.Zero;

        var inwards = radius < 1e-5f ? Vector3.UnitZ : -local.Flat() / radius;
        var around = Vector3.Cross(Vector3.UnitY, -inwards) * (_OrbitClockwise ? 1 : -1);
        var direction = inwards * (_HorizontalApproachSpeedScalar * SignedPow(radialError, _HorizontalApproachSpeedPower))
            + around * _OrbitSpeedScalar
            - Vector3.UnitY * (_VerticalApproachSpeedScalar * SignedPow(local.Y, _VerticalApproachSpeedPower));
        return target.DirectionToWorld(direction.Normalized());
    }

    bool HasArrived(float radialError, float height) =>
        (_StopAfterReached || _DeadAfterReached) && MathF.Abs(radialError) <= _ReachedDistThreshold
            && MathF.Abs(height) <= _ReachedDistThreshold;

    static float SignedPow(float value, float power) => MathF.CopySign(MathF.Pow(MathF.Abs(value), power), value);
}
