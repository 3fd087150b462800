namespace Game;

public sealed partial class Spirit
{
    /// <summary>
    /// Radius of the look-ahead sphere cast. The collider is slightly larger, so that it touches whatever stops the cast.
    /// </summary>
    const float SpiritRadius = 0.04f;

    /// <summary>Duration of the fade-out at the end of the range.</summary>
    const float FadeTime = 2;

    /// <summary>Fraction of its speed to which the spirit slows during the first second of the fade-out.</summary>
    const float FadeSpeedFactor = 0.1f;

    static readonly PerGame<int> LayerMask = new(static () => PhysicsUtils.GetCollisionLayerMask(Const.LayerSpirit));

    /// <summary>How many steps in a row something has stopped the spirit.</summary>
    int _stoppedSteps;

    public Vector3 ShootDir { get; private set; }
    public float ShootSpeed { get; private set; }

    IEnumerator<Wait> CoShoot(Vector3 dir, float speed, float lifeTime)
    {
        ShootDir = dir;
        ShootSpeed = speed;
        ChangeState(State.Bullet, forcedChange: false);
        IsShooting = true;
        _stoppedSteps = 0;
        if (_Fsm != null) _Fsm.Enabled = true;
        SetCollidersEnabled(true);
        Charger.LetPass(_Colliders);
        Transform.Forward = dir;

        for (var elapsed = 0f; elapsed < lifeTime; elapsed += Clock.Step)
        {
            yield return Wait.Physics;
            if (CurrentState == State.Invoke) yield break;
            // Wait for the state machine to start, or it would miss a collision at the muzzle.
            if (_Fsm is not { ActiveState: null }) StepFlight();
        }
        yield return Wait.Steps(ShowDistDestroyEffect());
        Destroy();
    }

    /// <summary>
    /// Sweeps ahead to prevent tunnelling, and stops close enough to a hit that the next physics step reports the contact.
    /// </summary>
    void StepFlight()
    {
        var position = Transform.Position;
        var distance = ShootSpeed * Clock.Step;
        var isStopped = PhysicsUtils.SphereCastNonAlloc(position, SpiritRadius, ShootDir, out var hit, distance, LayerMask.Value,
            QueryTriggers.Ignore, fromCollider: _Colliders.FirstOrDefault());
        _stoppedSteps = isStopped ? _stoppedSteps + 1 : 0;
        // A target that moves aside escapes the contact at first, so each further step goes deeper.
        var depth = SpiritRadius * (2 * _stoppedSteps - 3);
        _body?.MovePosition(isStopped ? hit.Point + ShootDir * depth : position + ShootDir * distance);
    }

    IEnumerator<Wait> ShowDistDestroyEffect()
    {
        SoundManager.Instance.Play3D("SE_SPIRIT_DIST_DELETE", Transform.Pose);
        _Fsm?.Send("FADE_OUT");
        SetCollidersEnabled(false);
        for (var elapsed = 0f; elapsed < FadeTime;)
        {
            yield return Wait.Frame;
            elapsed += Clock.Delta;
            Transform.Position += ShootDir * (Maths.Lerp(ShootSpeed, ShootSpeed * FadeSpeedFactor, elapsed) * Clock.Delta);
        }
    }
}
