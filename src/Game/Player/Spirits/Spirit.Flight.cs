namespace Game;

public sealed partial class Spirit
{
    /// <summary>Of the ball that feels its way ahead. Its collider is a little larger, so that it touches what stops it.</summary>
    const float SpiritRadius = 0.04f;

    /// <summary>Seconds of the fade at the end of its range; in the first half it slows down to this share of its speed.</summary>
    const float FadeTime = 2, SlowedTo = 0.1f;

    static readonly PerGame<int> LayerMask = new(static () => PhysicsUtils.GetCollisionLayerMask(Const.LayerSpirit));

    public Vector3 ShootDir { get; private set; }
    public float ShootSpeed { get; private set; }

    IEnumerator<Wait> CoShoot(Vector3 dir, float speed, float lifeTime)
    {
        ShootDir = dir;
        ShootSpeed = speed;
        ChangeState(State.Bullet, false);
        IsShooting = true;
        if (_Fsm != null) _Fsm.Enabled = true;
        SetSolid(true);
        Transform.Forward = dir;

        for (var elapsed = 0f; elapsed < lifeTime; elapsed += Clock.Step)
        {
            yield return Wait.Physics;
            if (CurrentState == State.Invoke) yield break;
            // A machine that has not begun would miss what touches it at the muzzle.
            if (_Fsm is not { ActiveState: null }) FlyOn();
        }
        yield return Wait.Steps(ShowDistDestroyEffect());
        Destroy();
    }

    /// <summary>It never passes through anything: it stops so close before it that the next physics step finds them in touch.</summary>
    void FlyOn()
    {
        var (place, way) = (Transform.Position, ShootSpeed * Clock.Step);
        var isStopped = PhysicsUtils.SphereCastNonAlloc(place, SpiritRadius, ShootDir, out var hit, way, LayerMask.Value, QueryTriggers.Ignore);
        _body?.MovePosition(isStopped ? hit.Point - ShootDir * SpiritRadius : place + ShootDir * way);
    }

    IEnumerator<Wait> ShowDistDestroyEffect()
    {
        if (SoundManager.IsExists) SoundManager.Instance.Play3D("SE_SPIRIT_DIST_DELETE", Transform.Pose);
        _Fsm?.Send("FADE_OUT");
        SetSolid(false);
        for (var elapsed = 0f; elapsed < FadeTime;)
        {
            yield return Wait.Frame;
            elapsed += Clock.Delta;
            Transform.Position += ShootDir * (Maths.Lerp(ShootSpeed, ShootSpeed * SlowedTo, elapsed) * Clock.Delta);
        }
    }
}
