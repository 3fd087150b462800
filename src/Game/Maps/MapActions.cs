using static Game.GameManager;

namespace Game;

/// <summary>Tests the map's state, by default every frame until an event is sent.</summary>
public sealed class IsMapState : FsmAction
{
    public Map.State MapState = Map.State.Entered;
    [Names(Named.Event)] public string? YesEvent, NoEvent;
    public bool EveryFrame = true;

    public override void Enter()
    {
        Check();
        if (!EveryFrame) Finish();
    }

    public override void Step() => Check();

    void Check()
    {
        if (Send(Map.Current?.CurrentState == MapState ? YesEvent : NoEvent)) Finish();
    }
}

/// <summary>Tests whether the map was entered by a retry.</summary>
public sealed class IsMapRetry : FsmAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    public override bool NeverFinishes => true;

    public override void Enter() => Send(GameManager.Instance.IsRetry ? YesEvent : NoEvent);
}

public sealed class GetMapInfo : InstantAction
{
    public Var<bool> IsIngameMap, IsOutgameMap;

    protected override void Run()
    {
        var map = GameManager.Instance.CurrentMapData;
        IsIngameMap.Value = map?.IsIngameMap() == true;
        IsOutgameMap.Value = map?.IsOutgameMap() == true;
    }
}

/// <summary>Pauses or resumes the clear timer. Each pause needs a matching resume.</summary>
public sealed class PauseClearTime : InstantAction
{
    public bool IsPause;

    protected override void Run() => Map.Current?.SetClearTimePause(IsPause);
}

/// <summary>
/// Fixes score and rank at the goal. Put a <see cref="ChangeMap"/> in the same state, so that the player cannot die in between.
/// </summary>
public sealed class DetermineMapClearScoreAndRank : InstantAction
{
    protected override void Run() => Map.Current?.DetermineMapClearScoreAndRank();
}

/// <summary>Changes to another map.</summary>
public sealed class ChangeMap : InstantAction
{
    public enum ExtraMap { None, GameOver, Retry, Title, Ending, Clear, NextArea }

    public ExtraMap ExtraMapChangeType;
    [Names(Named.Map)] public Var<string> MapName = "";
    public Var<bool> ClearAreaProgress, UseLinkFade;

    protected override void Run()
    {
        if (ExtraMapChangeType == ExtraMap.Retry)
        {
            Retry();
            return;
        }
        var (map, option) = ExtraMapChangeType switch
        {
            ExtraMap.GameOver => (Const.GameOverMapID, default(MapChangeOption)),
            ExtraMap.Title => (Const.MainMapID, MapChangeOption.Result | (UseLinkFade.Value ? MapChangeOption.UseLinkFade : 0)),
            ExtraMap.Ending => (Const.EndingMapID, MapChangeOption.HoldResultToNext | MapChangeOption.UseLinkFade),
            ExtraMap.Clear => (Const.ClearMapID, MapChangeOption.ResultFromPrevious),
            ExtraMap.NextArea => (MapName.Or(""), MapChangeOption.HoldResultToNext),
            _ => (MapName.Or(""), MapChangeOption.Result),
        };
        GameManager.Instance.ChangeMap(map, option: option);
    }

    void Retry()
    {
        var game = GameManager.Instance;
        var clearProgress = ClearAreaProgress.Value;
        if (game.CurrentMapData?.Id == Const.EndingMapID)
            game.ChangeMap(Const.LastMapID, isRetry: true, MapChangeOption.Result, clearAreaProgressOnRetry: true);
        else if (game.RetryMapData is { } map)
            game.ChangeMap(clearProgress ? map.StartMapId : map.Id, isRetry: true, MapChangeOption.Result, clearProgress);
        else
            Log.Error("リトライ先が設定されていません");
    }
}

public sealed class CheckAnotherEndingCondition : TestAction
{
    protected override bool Test() => GameUtils.CheckAnotherEndingCondition();
}

public sealed class CheckPreviousAnotherEnding : TestAction
{
    protected override bool Test() => GameUtils.CheckPreviousAnotherEnding();
}

/// <summary>Awards a secret point when its hidden target is hit.</summary>
public sealed class AddSecretPoint : InstantAction
{
    public Var<SceneObject?> SecretPoint;

    protected override void Run()
    {
        var point = SecretPoint.Value.Alive()?.Get<SecretPoint>();
        FsmActionUtils.Assert(point != null, this, "SecretPointコンポーネントがない");
        point?.Obtain();
    }
}
