using TrophyType = Game.TrophySettingSO.TrophyType;

namespace Game;

/// <summary>Tracks trophy progress in the system save data and reports it to the platform service.</summary>
public sealed class TrophyManager : SingletonMonoBehaviour<TrophyManager>
{
    /// <summary>A game event that may advance trophies.</summary>
    public readonly record struct TrophyCommandData(TrophyType Type, string ConditionId = "", int Count = 0);

    public TrophySettingSO _TrophySettingSO = null!;

    static List<TrophyProgress> Saved => SaveDataManager.Instance.SystemData.TrophyProgressList;

    public List<TrophySettingSO.Data> GetTrophyList() => _TrophySettingSO.GetDataList();

    /// <summary>The trophies of a type that list the condition. Recursive: also the trophies that count those.</summary>
    public List<TrophySettingSO.Data> GetTrophyListByConditionId(TrophyType trophyType, string conditionId, bool isRecursive = false)
    {
        var found = new List<TrophySettingSO.Data>();
        Add(trophyType, conditionId);
        return found;

        void Add(TrophyType type, string condition)
        {
            foreach (var row in _TrophySettingSO.Dic.Values)
            {
                if (row.Type != type || !row.ConditionIds.Contains(condition) || found.Contains(row)) continue;
                found.Add(row);
                if (isRecursive) Add(TrophyType.TrophyCount, row.Id);
            }
        }
    }

    public void UpdateTrophyProgress(TrophyCommandData trophyData)
    {
        if (UpdateByTrophyType(trophyData.Type, trophyData.ConditionId, trophyData.Count)) SaveProgress();
    }

    static void SaveProgress()
    {
        SaveDataManager.Instance.SaveSystemData();
        if (DebugManager.IsExists) DebugManager.Instance.DebugPageTrophyProgress?.UpdateDisplayBuffer();
    }

    bool UpdateByTrophyType(TrophyType type, string conditionId, int count)
    {
        var changed = false;
        var completed = new List<TrophySettingSO.Data>();
        foreach (var row in _TrophySettingSO.Dic.Values)
        {
            if (row.Type != type || (row.ConditionIds.Count > 0 && !row.ConditionIds.Contains(conditionId))) continue;
            if (row.Id == "") Log.Error("InternalUpdateTrophyProgress()の引数trophyIdがNullになってます！");
            else if (InternalUpdateTrophyProgress(row, conditionId, count, ref changed)) completed.Add(row);
        }
        foreach (var row in completed) changed |= UpdateByTrophyType(TrophyType.TrophyCount, row.Id, 1);
        return changed;
    }

    /// <summary>Returns whether this update completed the trophy.</summary>
    static bool InternalUpdateTrophyProgress(TrophySettingSO.Data row, string conditionId, int count, ref bool changed)
    {
        var progress = ProgressOf(row, ref changed);
        if (progress.IsCompleted)
        {
            TrophyUtils.IsTrophyUnlocked(row, (success, isUnlocked) =>
            {
                if (success && !isUnlocked) TrophyUtils.CompleteTrophy(row);
            });
            return false;
        }

        if (row.Type is TrophyType.Condition or TrophyType.MapRank or TrophyType.TrophyCount)
            changed |= AddState(progress, conditionId);

        var reached = Math.Min(row.ConditionCount, row.Type switch
        {
            TrophyType.MapRank or TrophyType.TotalSecretPoint => count,
            TrophyType.MobDefeated or TrophyType.CureCount => progress.CurrentCount + 1,
            _ => progress.CurrentStates.Count,
        });
        var shouldReport = reached >= progress.CurrentCount;
        if (reached > progress.CurrentCount)
        {
            progress.CurrentCount = reached;
            changed = true;
        }
        if (row.HasProgress && shouldReport) TrophyUtils.SetCountProgress(row, progress.CurrentCount);
        if (progress.CurrentCount < row.ConditionCount) return false;

        Complete(row, progress);
        return changed = true;
    }

    /// <summary>Restores progress that the platform service has and the local save lacks.</summary>
    public void SyncTrophyCountProgressWithRemote() => TrophyUtils.GetAllProgresses((success, remote) =>
    {
        if (!success) return;
        var changed = false;
        foreach (var row in _TrophySettingSO.Dic.Values)
            if (row.Type == TrophyType.TrophyCount) changed |= Sync(row, remote!);
        if (changed) SaveProgress();
    });

    static bool Sync(TrophySettingSO.Data row, List<TrophyProgress> remote)
    {
        if (remote.Find(r => r.Id == row.Id) is not { IsCompleted: false } own) return false;

        var missing = remote.FindAll(r => r.IsCompleted && (row.ConditionIds.Count == 0 || row.ConditionIds.Contains(r.Id))
            && Saved.Find(p => p.Id == row.Id)?.CurrentStates.Contains(r.Id) != true);
        if (missing.Count == 0) return false;

        var changed = true;
        var progress = ProgressOf(row, ref changed);
        foreach (var entry in missing) AddState(progress, entry.Id);
        progress.CurrentCount = progress.CurrentStates.Count;
        if (progress.CurrentCount > own.CurrentCount) TrophyUtils.SetCountProgress(row, progress.CurrentCount);
        if (progress.CurrentCount >= row.ConditionCount) Complete(row, progress);
        return true;
    }

    /// <summary>Returns the trophy's saved progress, creating it if needed.</summary>
    static TrophyProgress ProgressOf(TrophySettingSO.Data row, ref bool changed)
    {
        if (Saved.Find(p => p.Id == row.Id) is { } known) return known;
        var made = new TrophyProgress(row.Id);
        Saved.Add(made);
        changed = true;
        return made;
    }

    static bool AddState(TrophyProgress progress, string state)
    {
        if (progress.CurrentStates.Contains(state)) return false;
        progress.CurrentStates.Add(state);
        return true;
    }

    static void Complete(TrophySettingSO.Data row, TrophyProgress progress)
    {
        progress.IsCompleted = true;
        TrophyUtils.CompleteTrophy(row);
    }
}
