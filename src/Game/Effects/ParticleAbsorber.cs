namespace Game.Effect;

/// <summary>Draws the particles of a system to a point, or onto a level ring round it, on which they circle.</summary>
public sealed class ParticleAbsorber : Component
{
    public enum TargetType { Point, Disc }

    /// <summary>The last part of the time in which it takes hold, and where the particles give way to it entirely.</summary>
    const float Grip = 0.9f;

    public bool _Enabled = true;

    /// <summary>Seconds until it has full hold after it was switched on, and how quickly the particles yield until then.</summary>
    public float _EnableInTime = 2, _EnableVelocityLerpSpeed = 1;

    /// <summary>Its particles must live in the world's space.</summary>
    public ParticleSystem? _ParticleSystem;
    public Transform? _TargetCenter;
    public TargetType _TargetType;
    public float _TargetRadius = 1;
    public bool _OrbitClockwise = true;

    /// <summary>What the way to the ring is mixed of. Both approaches grow with the distance to the power given.</summary>
    public float _OrbitSpeedScalar = 1;
    public float _VerticalApproachSpeedScalar = 0.1f, _VerticalApproachSpeedPower = 1.5f;
    public float _HorizontalApproachSpeedScalar = 0.4f, _HorizontalApproachSpeedPower = 1;
    public float _AbsorbSpeed = 0.5f;

    /// <summary>Leaves alone what is farther away than the range; within it the curve gives the speed by the distance.</summary>
    public bool _RangeModifier;
    public float _AffectRange = 40;
    public Curve _DistanceSpeedModifier = Curve.Constant(1);

    public bool _StopAfterReached, _DeadAfterReached;
    public float _ReachedDistThreshold = 0.1f;

    /// <summary>Begins as if it had been running for some time.</summary>
    public bool _Prewarm;
    public float _PrewarmTime = 3, _PrewarmInterval = 0.05f;

    bool _isOn, _isTakingHold;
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
            _isTakingHold = _Enabled && _EnableInTime > 0;
            _time = 0;
            _isOn = _Enabled;
            return;
        }
        if (_isTakingHold) _time += Clock.Delta;
        Steer();
        if (_time >= _EnableInTime) _isTakingHold = false;
    }

    void Steer()
    {
        if (_ParticleSystem.Alive() is not { } system || _TargetCenter.Alive() is not { } target) return;
        var yielding = Maths.Clamp01(Clock.Delta * _EnableVelocityLerpSpeed);
        var held = Maths.Clamp01((_time / MathF.Max(_EnableInTime, 0.01f) - Grip) / (1 - Grip));
        foreach (ref var particle in system.Living)
        {
            if (SpeedAt(Vector3.Distance(particle.Position, target.Position)) is not { } speed) continue;
            var way = _TargetType == TargetType.Point ? WayToPoint(target, particle.Position) : WayToRing(target, particle.Position);
            if (way == Vector3.Zero && _DeadAfterReached) particle.Rest = 0;
            var wanted = way * speed;
            particle.Velocity = _isTakingHold ? Maths.Lerp(Maths.Lerp(particle.Velocity, wanted, yielding), wanted, held) : wanted;
        }
    }

    /// <summary>None for what is out of its reach.</summary>
    float? SpeedAt(float distance)
    {
        if (!_RangeModifier) return _AbsorbSpeed;
        if (distance >= _AffectRange || distance <= 1e-3f) return null;
        return _AbsorbSpeed * _DistanceSpeedModifier.At(distance / _AffectRange);
    }

    /// <summary>Zero for what has arrived and shall stay there.</summary>
    Vector3 WayToPoint(Transform target, Vector3 from)
    {
        var way = target.Position - from;
        return HasArrived(way.Length(), 0) ? Vector3.Zero : way.Normal();
    }

    Vector3 WayToRing(Transform target, Vector3 from)
    {
        var place = target.PointToLocal(from);
        var radius = place.Flat().Length();
        var off = radius - _TargetRadius;
        if (HasArrived(off, place.Y)) return Vector3.Zero;

        var inwards = radius < 1e-5f ? Vector3.UnitZ : -place.Flat() / radius;
        var around = Vector3.Cross(Vector3.UnitY, -inwards) * (_OrbitClockwise ? 1 : -1);
        var way = inwards * (_HorizontalApproachSpeedScalar * Powered(off, _HorizontalApproachSpeedPower)) + around * _OrbitSpeedScalar
            - Vector3.UnitY * (_VerticalApproachSpeedScalar * Powered(place.Y, _VerticalApproachSpeedPower));
        return target.DirectionToWorld(way.Normal());
    }

    bool HasArrived(float off, float height) =>
        (_StopAfterReached || _DeadAfterReached) && MathF.Abs(off) <= _ReachedDistThreshold && MathF.Abs(height) <= _ReachedDistThreshold;

    static float Powered(float value, float power) => MathF.CopySign(MathF.Pow(MathF.Abs(value), power), value);
}
