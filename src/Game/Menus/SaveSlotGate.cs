namespace Game;

/// <summary>Starts or continues a save slot's game when the player opens the gate.</summary>
public sealed class SaveSlotGate : Component
{
    /// <summary>-1 plays without a slot, so nothing is saved.</summary>
    public int _Slot = -1;

    /// <summary>The map a new game starts in.</summary>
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

    /// <summary>Starts the story from the first map. A finished slot keeps its records.</summary>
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
        // After restarting a two-scene map, CurrentMap may still name its second scene.
        { AreaProgress: null } => slot.CurrentStartMap,
        _ => slot.CurrentMap,
    };
}
