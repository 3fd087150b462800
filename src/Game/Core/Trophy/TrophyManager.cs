namespace Game;

/// <summary>Counts what the player does towards trophies, in the system's record, and tells the platform service.</summary>
public sealed class TrophyManager : SingletonMonoBehaviour<TrophyManager>
{
    /// <summary>Something that may count.</summary>
    public readonly record struct TrophyCommandData(TrophySettingSO.TrophyType Type, string ConditionId = "", int Count = 0);

    public TrophySettingSO _TrophySettingSO = null!;

    static List<TrophyProgress> Saved => SaveDataManager.Instance.SystemData.TrophyProgressList;

    public List<TrophySettingSO.Data> GetTrophyList() => _TrophySettingSO.GetDataList();

    /// <summary>The trophies of a type that name the condition; if asked, also those that their completion counts for.</summary>
    public List<TrophySettingSO.Data> GetTrophyListByConditionId(TrophySettingSO.TrophyType trophyType, string conditionId, bool isRecursive = false)
    {
        var found = new List<TrophySettingSO.Data>();
        Add(trophyType, conditionId);
        return found;

        void Add(TrophySettingSO.TrophyType type, string condition)
        {
            foreach (var row in _TrophySettingSO.Dic.Values)
            {
                if (row.Type != type || !row.ConditionIds.Contains(condition) || found.Contains(row)) continue;
                found.Add(row);
                if (isRecursive) Add(TrophySettingSO.TrophyType.TrophyCount, row.Id);
            }
        }
    }

    public void UpdateTrophyProgress(TrophyCommandData trophyData)
    {
        if (UpdateByTrophyType(trophyData.Type, trophyData.ConditionId, trophyData.Count)) SaveDataManager.Instance.SaveSystemData();
    }

    bool UpdateByTrophyType(TrophySettingSO.TrophyType type, string conditionId, int count)
    {
        var changed = false;
        var completed = new List<TrophySettingSO.Data>();
        foreach (var row in _TrophySettingSO.Dic.Values)
        {
            if (row.Type != type || (row.ConditionIds.Count > 0 && !row.ConditionIds.Contains(conditionId))) continue;
            if (row.Id == "") Log.Error("InternalUpdateTrophyProgress()の引数trophyIdがNullになってます！");
            else if (InternalUpdateTrophyProgress(row, conditionId, count, ref changed)) completed.Add(row);
        }
        foreach (var row in completed) changed |= UpdateByTrophyType(TrophySettingSO.TrophyType.TrophyCount, row.Id, 1);
        return changed;
    }

    /// <summary>Whether the trophy has been completed by this.</summary>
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

        if (row.Type is TrophySettingSO.TrophyType.Condition or TrophySettingSO.TrophyType.MapRank or TrophySettingSO.TrophyType.TrophyCount)
            changed |= AddState(progress, conditionId);

        var reached = Math.Min(row.ConditionCount, row.Type switch
        {
            TrophySettingSO.TrophyType.MapRank or TrophySettingSO.TrophyType.TotalSecretPoint => count,
            TrophySettingSO.TrophyType.MobDefeated or TrophySettingSO.TrophyType.CureCount => progress.CurrentCount + 1,
            _ => progress.CurrentStates.Count,
        });
        var isNews = reached >= progress.CurrentCount;
        if (reached > progress.CurrentCount)
        {
            progress.CurrentCount = reached;
            changed = true;
        }
        if (row.HasProgress && isNews) TrophyUtils.SetCountProgress(row, progress.CurrentCount);
        if (progress.CurrentCount < row.ConditionCount) return false;

        Complete(row, progress);
        return changed = true;
    }

    /// <summary>Takes over what the platform service knows and this device has lost.</summary>
    public void SyncTrophyCountProgressWithRemote() => TrophyUtils.GetAllProgresses((success, remote) =>
    {
        if (!success || !SaveDataManager.IsExists) return;
        var changed = false;
        foreach (var row in _TrophySettingSO.Dic.Values)
            if (row.Type == TrophySettingSO.TrophyType.TrophyCount) changed |= Sync(row, remote!);
        if (changed) SaveDataManager.Instance.SaveSystemData();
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

    /// <summary>The saved record of a trophy, made when there is none yet.</summary>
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
