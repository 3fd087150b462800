namespace Game;

/// <summary>State machine action that reports a story event to the trophy manager.</summary>
public sealed class UpdateTrophy : InstantAction
{
    public Var<string> TrophyConditionId;

    protected override void Run() => TrophyManager.Instance.UpdateTrophyProgress(
        new(TrophySettingSO.TrophyType.Condition, TrophyConditionId.Or("")));
}
