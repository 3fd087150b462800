namespace Game;

/// <summary>The ball that the Bird spits at the fetters before it grabs them. It always arrives, and does no damage.</summary>
public sealed class BossBirdBlackBall : Component
{
    const float FlightSeconds = 1.5f;
    const float BurstSeconds = 1;

    /// <summary>The visible ball, on an object of its own; the trigger "Disable" makes it vanish.</summary>
    public Animator _Animator = null!;
    public SceneObject _BlackBallHitEffect = null!;
    public PartnerThreatObject _ThreatObject = null!;

    /// <summary>Flies to an offset from a moving target.</summary>
    public void Shoot(Transform launch, Transform target, Vector3 offset, Action? onArrived) =>
        Timers.Run(this, Fly(launch, target, offset, onArrived));

    protected override void Wake() => Hide();

    IEnumerator<Wait> Fly(Transform launch, Transform target, Vector3 offset, Action? onArrived)
    {
        _ThreatObject.Enabled = true;
        _Animator.Object.SetActive(true);
        BossSound.Play("SE_BOSS_01_DEGRIP_SHOT_01", launch);
        var start = launch.Position;
        for (var time = 0f; time <= FlightSeconds; time += Clock.Delta)
        {
            var next = Maths.Lerp(start, target.Position + offset, Easing.EaseOutQuad(0, 1, time / FlightSeconds));
            var back = Transform.Position - next;
            Transform.SetPose(next, Maths.LookRotation(back.Normalized() == Vector3.Zero ? Vector3.UnitX : back));
            yield return Wait.Frame;
        }
        BossSound.Play("SE_BOSS_01_DEGRIP_SHOT_02", new Pose(target.Position + offset, target.Rotation));
        _Animator.SetTrigger("Disable");
        _BlackBallHitEffect.SetActive(true);
        onArrived?.Invoke();
        yield return Wait.Seconds(BurstSeconds);
        Hide();
    }

    void Hide()
    {
        _Animator.Object.SetActive(false);
        _BlackBallHitEffect.SetActive(false);
        _ThreatObject.Enabled = false;
    }
}
