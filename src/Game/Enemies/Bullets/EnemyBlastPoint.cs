namespace Game;

/// <summary>A spot on the ground that shows a warning circle and blasts when its bullet arrives. Inactive while unused.</summary>
public sealed class EnemyBlastPoint : Component
{
    /// <summary>A trigger on a child object.</summary>
    public SphereCollider _AttackCollider = null!;
    public ParticleSystem _BlastEffect = null!;
    public GroundWarningAreaEffect _CircleAlert = null!;

    /// <summary>Seconds from the shot after which the point ends, blast or no blast.</summary>
    public float _LifeTime = 5;

    /// <summary>Seconds from the start of the blast during which it hurts, and during which it is shown.</summary>
    public float _AttackCollisionTime = 1, _BlastEffectLifeTime = 2;

    /// <summary>The scales of the effect and the circle for each metre of radius.</summary>
    public float _BlastEffectScaleRate = 0.5f, _CircleAlertScaleRate = 0.22f;

    Routine? _lifeTimer, _blast;
    Vector3 _position;

    public event Action<Collider>? OnBlastCollided;

    /// <summary>Raised with <see cref="IsHit"/>. Its subscribers last for one shot.</summary>
    public event Action<bool>? OnBlastCompleted;
    public event Action? OnLifeTimeCompleted;

    /// <summary>The current blast has hurt somebody.</summary>
    public bool IsHit { get; set; }

    /// <summary>Changes whenever the point stops, so that a late bullet can tell that the point is no longer its own.</summary>
    public int Generation { get; private set; }

    public void Initialize(float colliderRadius)
    {
        _AttackCollider.Object.Add(new TriggerEventDispatcher { TriggerEnterListener = (other, _) => OnBlastCollided?.Invoke(other) });
        SetRadius(colliderRadius);
    }

    public void SetRadius(float colliderRadius)
    {
        _AttackCollider.Radius = colliderRadius;
        _BlastEffect.Transform.LocalScale = new Vector3(colliderRadius * _BlastEffectScaleRate);
        _CircleAlert.SetRadius(colliderRadius * _CircleAlertScaleRate);
        HideParts();
    }

    public void Emit(Vector3 position)
    {
        _position = position;
        LateStep();
        Object.SetActive(true);
        _lifeTimer = Timers.After(this, _LifeTime, () => OnLifeTimeCompleted?.Invoke());
    }

    public void ShowCircleAlert() => _CircleAlert.Object.SetActive(true);
    public void HideCircleAlert() => _CircleAlert.Object.SetActive(false);
    public void DisableAttackCollider() => _AttackCollider.Object.SetActive(false);
    public void PlayBlast() => _blast = Timers.Run(this, Blast());

    public void Stop()
    {
        Generation++;
        _lifeTimer?.Stop();
        _blast?.Stop();
        HideParts();
        Object.SetActive(false);
        OnBlastCompleted = null;
    }

    /// <summary>Stays on its spot when the emitter moves with its boss.</summary>
    protected override void LateStep() => Transform.SetPose(_position, Quaternion.Identity);

    IEnumerator<Wait> Blast()
    {
        _AttackCollider.Object.SetActive(true);
        _BlastEffect.Object.SetActive(true);
        yield return Wait.Seconds(_AttackCollisionTime);
        DisableAttackCollider();
        yield return Wait.Seconds(_BlastEffectLifeTime - _AttackCollisionTime);
        var onCompleted = OnBlastCompleted;
        Stop();
        onCompleted?.Invoke(IsHit);
    }

    void HideParts()
    {
        DisableAttackCollider();
        _BlastEffect.Object.SetActive(false);
        HideCircleAlert();
    }
}
