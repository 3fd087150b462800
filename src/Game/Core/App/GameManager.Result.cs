/*
 * CoChangeMap calls RecordResult before and after the fade-out, so recording must bear being
 * repeated. Once the old map is hidden it runs ShowPendingResult, which picks the result to show,
 * if any, and hands it to ShowResult. The two halves are linked by the slot's TempClearInfo, which
 * stays pending until it is confirmed or discarded. ShowResult may rewrite NextMapID, so it has to
 * finish before LoadMap reads that property.
 */
namespace Game;

// Saves the result of the map being left and shows it in the result room.
public sealed partial class GameManager
{
    const float ResultFadeSeconds = 1;

    /// <summary>The map change waits for the player's choice in the result room.</summary>
    public bool IsResultShown => _MapResultRoom is { Object.Active: true, IsResultFinished: false };

    /// <summary>Records the outcome of the map being left in the current save slot.</summary>
    void RecordResult(Map map)
    {
        if (Slot is not { } slot) return;
        // Going to the title, to the game-over map or into a retry is not progress, so nothing is
        // recorded then.
        var isProgress = NextMapID is not (Const.MainMapID or Const.GameOverMapID) && !IsRetry;
        var save = isProgress && CurrentMapData != null && RecordResult(map, CurrentMapData, slot);
        // Tested only after the overload above has run, because that call can reset the flag for a
        // split map.
        if (_isClearAreaProgressOnRetry)
        {
            slot.AreaProgress = null;
            slot.DiscardTempClearInfo();
            save = true;
        }
        if (save) SaveDataManager.Instance.SaveCurrentUserData();
    }

    /// <summary>Returns whether the slot needs saving.</summary>
    bool RecordResult(Map map, MapSO.Data mapData, UserData slot)
    {
        if (map.IsCleared && mapData.HasScoreParam())
        {
            map.GetClearScoreAndRank(out var score, out var rank, out _);
            slot.SetTempClearInfo(NextMapID, map.CurrentRun, score, rank);
            slot.AreaProgress = null;
            if (map.TempIsMoreSecretPointAfterClearFlavorPlayed) slot.IsMoreSecretPointAfterClearFlavorPlayed = true;
            return true;
        }
        if (mapData.IsSplitMap)
        {
            // When the slot's current map shares this map's start map, the clearing requested
            // through ChangeMap is cancelled and the area progress survives.
            if (MapManager.GetMapDataByID(slot.CurrentMap)?.StartMapId == mapData.StartMapId) _isClearAreaProgressOnRetry = false;
            return false;
        }
        switch (mapData.Id)
        {
            case Const.OpeningMapID:
                slot.CurrentStartMap = slot.CurrentMap = NextMapID;
                slot.IsMeetingDue = true;
                return true;
            case Const.EndingMapID:
                slot.TempIsEnding = false;
                if (NextMapID == Const.ClearMapID) slot.TempNextMap = Const.ClearMapID;
                return true;
            default:
                return false;
        }
    }

    IEnumerator<Wait> ShowPendingResult(MapSO.Data? oldMapData, MapChangeOption option)
    {
        if (Slot is not { TempClearInfo: not null } slot) yield break;

        // The first matching branch wins, so the map just left comes before older results.
        // ResultFromPrevious with HoldResultToNext (8 + 4 = 12) matches no branch, and the result
        // stays pending.
        if (option.HasFlag(MapChangeOption.Result) && oldMapData?.HasScoreParam() == true && NextMapID != Const.MainMapID && !IsRetry)
            yield return Wait.Steps(ShowResult(oldMapData, NextMapID, slot));
        else if (option.HasFlag(MapChangeOption.ResultFromContinue))
            yield return Wait.Steps(ShowResult(MapManager.GetMapDataByID(slot.CurrentMap), slot.TempNextMap, slot));
        else if (option.HasFlag(MapChangeOption.ResultFromPrevious) && !option.HasFlag(MapChangeOption.HoldResultToNext))
            yield return Wait.Steps(ShowResult(MapManager.GetMapDataByID(slot.TempCurrentMap!), NextMapID, slot));
    }

    /// <summary>Shows the result room until the player chooses. The choice may change <see cref="NextMapID"/>.</summary>
    IEnumerator<Wait> ShowResult(MapSO.Data? mapData, string? nextMapID, UserData slot)
    {
        // Without a map or a destination the room is skipped; NextMapID and the pending result
        // stay as they are.
        if (mapData == null || nextMapID == null) yield break;

        _MapResultRoom.EnterMapResult(mapData, slot);
        ScreenFade.Play(Color.Clear, ResultFadeSeconds, _fadeLock);
        while (!_MapResultRoom.IsFinished()) yield return Wait.Frame;

        // Title neither confirms nor discards the result, so it is saved as still pending. Retry
        // goes to the start map, which for a split map can differ from the map just left.
        switch (_MapResultRoom.SelectedAction)
        {
            case MapResultRoom.Action.Retry:
                IsRetry = true;
                slot.DiscardTempClearInfo();
                NextMapID = mapData.StartMapId;
                break;
            case MapResultRoom.Action.Next:
                slot.ConfirmTempClearInfo();
                NextMapID = nextMapID;
                break;
            case MapResultRoom.Action.Title:
                NextMapID = Const.MainMapID;
                break;
            case MapResultRoom.Action.MapSelect:
                IsReturnMapSelect = true;
                slot.ConfirmTempClearInfo();
                NextMapID = Const.MainMapID;
                break;
        }
        SaveDataManager.Instance.SaveCurrentUserData();
        ReportTotalScore(slot.CurrentScore);

        // The room is left only once the screen is black, so the player does not see it vanish.
        yield return ScreenFade.Until(Color.Black, ResultFadeSeconds, _fadeLock);
        _MapResultRoom.Exit();
    }

    static void ReportTotalScore(int score)
    {
        const string Board = "TotalScore";
        LeaderboardUtils.WriteEntry(Board, score, (success, updated) =>
        {
            if (success) Log.Info($"リーダーボード更新({Board}, {score}): {updated}");
        });
    }
}
