namespace Game;

/// <summary>Begins or continues the game of a save slot when the player opens it.</summary>
public sealed class SaveSlotGate : Component
{
    /// <summary>-1 plays without a slot, so nothing is kept.</summary>
    public int _Slot = -1;

    /// <summary>Where a new game begins.</summary>
    [Names(Named.Map)] public string _FirstMapID = Const.FirstMapID;

    public static bool IsAtBeginning(UserData slot) => slot.CurrentMap is "" or Const.ClearMapID;

    public void Open()
    {
        if (GameManager.Instance.IsLoading) return;

        var saves = SaveDataManager.Instance;
        saves.CurrentSaveSlot = _Slot;
        saves.SystemData.LastDataDeleted = false;
        var slot = saves.GetCurrentUserData();
        if (slot != null && IsAtBeginning(slot))
        {
            Begin(slot);
            saves.SaveCurrentUserData();
        }
        GameManager.MapChangeOption option = 0;
        if (slot is { IsMapCleared: true, TempIsEnding: false }) option = GameManager.MapChangeOption.ResultFromContinue;
        GameManager.Instance.ChangeMap(NextMap(slot), isRetry: false, option, clearAreaProgressOnRetry: false);
    }

    /// <summary>Whoever has come to the end of the story begins it anew and keeps what was won.</summary>
    void Begin(UserData slot)
    {
        if (!slot.HasData)
        {
            slot.Reset();
            slot.SaveSlotNo = _Slot;
            slot.CostumeId = "0";
        }
        slot.AreaProgress = null;
        slot.CurrentMap = slot.CurrentStartMap = _FirstMapID;
    }

    string NextMap(UserData? slot) => slot switch
    {
        null => _FirstMapID,
        { IsMapCleared: true, TempIsEnding: true } => Const.EndingMapID,
        // Who has begun a map of two scenes anew was last in its second one.
        { AreaProgress: null } => slot.CurrentStartMap,
        _ => slot.CurrentMap,
    };
}
