namespace Game;

/// <summary>Counts an occasion of the story towards trophies.</summary>
public sealed class UpdateTrophy : InstantAction
{
    public Var<string> TrophyConditionId;

    protected override void Run() => TrophyManager.Instance.UpdateTrophyProgress(
        new(TrophySettingSO.TrophyType.Condition, TrophyConditionId.Or("")));
}
