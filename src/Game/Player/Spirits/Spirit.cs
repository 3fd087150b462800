namespace Game;

/// <summary>An elemental bullet: it sits in a hand until it is shot or set free.</summary>
public sealed class Spirit : Component
{
    public enum SpiritType { Fire, Earth, Wind }

    [Flags]
    public enum SpiritTypeFlags { Fire = 1, Earth = 2, Wind = 4 }

    public enum State { Inactive, Bullet, Charge, Invoke }

    public SpiritType _Type;
    public float _ShootLifeTime = 2;

    Vector3 _velocity;

    /// <summary>It has left the hand: shot or, with false, without a shot.</summary>
    public event Action<Spirit, bool>? OnRelease;

    /// <summary>What it made where it struck has come to its end.</summary>
    public event Action<Spirit>? OnInvokeObjectDestroyed;

    public SpiritType Type => _Type;
    public bool IsLevelUp { get; set; }
    public State CurrentState { get; set; }
    public SceneObject? InvokedObject { get; set; }

    public void Charge() => CurrentState = State.Charge;
    public bool IsCharge() => CurrentState == State.Charge;
    public void LevelUp() => IsLevelUp = true;

    public void Shoot(Vector3 dir, float speed)
    {
        CurrentState = State.Bullet;
        _velocity = dir * speed;
        Timers.After(this, _ShootLifeTime, Object.Destroy);
        OnRelease?.Invoke(this, true);
    }

    public void Disperse()
    {
        OnRelease?.Invoke(this, false);
        if (CurrentState == State.Invoke) OnInvokeObjectDestroyed?.Invoke(this);
        Object.Destroy();
    }

    protected override void PhysicsStep() => Transform.Position += _velocity * Clock.Step;
}
