namespace Game.Effect;

/// <summary>Blasts bodies away from this object and sets them spinning.</summary>
public sealed class EffectPhysicsAddExplosionForce : Component
{
    public enum TriggerMode { Manual, OnStart, OnEnable }

    public TriggerMode _TriggerMode;

    /// <summary>Puts the bodies back at their parents' origins, ready for the next blast.</summary>
    public bool _ResetPositionsOnDisable;
    public List<Body> _Targets = [];

    /// <summary>In newtons, for one physics step: 300 gives 1 kg a speed of 5 m/s.</summary>
    public float _Force = 1;
    public float _RandomAngleForce;
    public float _Radius = 1;

    public void AddExplosionForceToTargets()
    {
        foreach (var body in _Targets)
        {
            body.AddExplosionForce(_Force, Transform.Position, _Radius);
            body.AngularVelocity += Rng.OnSphere() * (_RandomAngleForce / body.Mass);
        }
    }

    protected override void Start()
    {
        if (_TriggerMode == TriggerMode.OnStart) AddExplosionForceToTargets();
    }

    protected override void OnEnable()
    {
        if (_TriggerMode == TriggerMode.OnEnable) AddExplosionForceToTargets();
    }

    protected override void OnDisable()
    {
        if (!_ResetPositionsOnDisable) return;
        foreach (var body in _Targets)
        {
            body.Velocity = body.AngularVelocity = Vector3.Zero;
            body.Transform.LocalPose = Pose.Identity;
        }
    }
}
