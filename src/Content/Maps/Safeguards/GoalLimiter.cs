namespace Content;

/// <summary>
/// A goal keeps the fetters for good, so it accepts them only while the player can walk to it. Otherwise the partner could be put there
/// across a gap or a gate, and be missing from the puzzle that leads to it.
/// </summary>
sealed class GoalLimiter : Component
{
    const float IntervalSeconds = 0.3f;

    public HoldHandStage Goal = null!;

    float _nextCheckTime;

    protected override void Step()
    {
        if (Clock.Now < _nextCheckTime || Goal._FettersPlace.IsFettersExists) return;
        _nextCheckTime = Clock.Now + IntervalSeconds;
        Goal._FettersPlace.FitGrabbable._MyTriggerCollider!.Enabled = PlayerReach.CanWalkTo(Goal._PlayerStand.Position);
    }
}
