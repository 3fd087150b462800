namespace Game;

/// <summary>
/// Lets a boss get its breath back while the player is badly hurt: long enough for the partner to get over a hit and to heal him in two
/// steps. A player who needs no healing gets no rest either.
/// </summary>
public sealed class BossRest : FsmAction
{
    const float Seconds = 7.5f;

    /// <summary>The shortest time from one rest to the next, for rounds that are shorter.</summary>
    const float IntervalSeconds = 25;

    public BossBase Boss = null!;

    float? _end;
    float _nextStart;

    public override void Enter()
    {
        if (Clock.Now < _nextStart || GameManager.Instance.GameHealth.IsHealthy)
        {
            Finish();
            return;
        }
        Boss.IsPausing = true;
        _end = null;
    }

    public override void Step()
    {
        if (_end == null && Boss.IsResting)
        {
            _end = Clock.Now + Seconds;
            _nextStart = Clock.Now + Seconds + IntervalSeconds;
        }
        if (Clock.Now >= _end) Finish();
    }

    public override void Exit() => Boss.IsPausing = false;
}
