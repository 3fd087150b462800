namespace Game;

/// <summary>
/// Lets a boss get its breath back while the player is badly hurt: long enough for the partner to get over a hit and to heal him in two
/// steps. A player who needs no healing gets no rest either.
/// </summary>
public sealed class BossRest : FsmAction
{
    const float Seconds = 7.5f;

    /// <summary>Shots that are still in the air put the rest off, but no longer than this.</summary>
    const float MaxDelaySeconds = 10;

    /// <summary>The shortest time from one rest to the next, for rounds that are shorter.</summary>
    const float IntervalSeconds = 25;

    public BossBase Boss = null!;

    float _latestStart, _end, _nextStart;

    public override void Enter()
    {
        if (Clock.Now < _nextStart || GameManager.Instance.GameHealth.IsHealthy)
        {
            Finish();
            return;
        }
        Boss.IsPausing = true;
        _latestStart = Clock.Now + MaxDelaySeconds;
        _end = Clock.Now + Seconds;
    }

    public override void Step()
    {
        if (!Boss.IsResting && Clock.Now < _latestStart) _end = Clock.Now + Seconds;
        _nextStart = _end + IntervalSeconds;
        if (Clock.Now >= _end) Finish();
    }

    public override void Exit() => Boss.IsPausing = false;
}
