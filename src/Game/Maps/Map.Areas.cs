namespace Game;

public sealed partial class Map
{
    /// <summary>The area at which a saved game was resumed; -1 if the map was started from the beginning.</summary>
    public int AreaProgressID { get; private set; } = -1;

    public int GetAreaIndexByID(int areaID) => areaID < 0 ? -1 : Array.FindIndex(_Areas, area => area.ID == areaID);

    public Area? GetNextArea(int areaID) => GetAreaIndexByID(areaID) is var index and >= 0 ? _Areas.ElementAtOrDefault(index + 1) : null;

    /// <summary>Resumes at an area as if all earlier areas had just been cleared.</summary>
    public void JumpTo(int areaIndex)
    {
        var target = _Areas[areaIndex];
        if (target.MapID != "" && target.MapID != MapID)
        {
            JumpToOtherScene(target);
            return;
        }
        for (var i = 0; i < areaIndex; i++) _Areas[i].ClearArea();
        target.JumpTo();
    }

    void JumpToOtherScene(Area target)
    {
        var game = GameManager.Instance;
        if (SaveDataManager.Instance.GetCurrentUserData() is { } slot)
        {
            slot.AreaProgress ??= new UserData.AreaProgressRecord
            {
                MapID = game.CurrentMapData!.StartMapId,
                Run = CurrentRun,
            };
            slot.AreaProgress.AreaID = target.ID;
            slot.CurrentMap = target.MapID;
        }
        // The current map change must finish before the next can start. Keep the screen black until then.
        AllowFadeInOnEnterMap = false;
        Run(Change());

        IEnumerator<Wait> Change()
        {
            while (game.IsLoading) yield return Wait.Frame;
            game.ChangeMap(target.MapID, option: GameManager.MapChangeOption.HoldResultToNext);
        }
    }
}
