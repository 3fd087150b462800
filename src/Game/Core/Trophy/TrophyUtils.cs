namespace Game;

/// <summary>Trophy requests to the platform service. The callbacks are asynchronous.</summary>
public static class TrophyUtils
{
    public static void CompleteTrophy(TrophySettingSO.Data trophy, Action<bool, string>? onFinish = null)
    {
        if (IsServiceMissing(nameof(CompleteTrophy), out var reason)) onFinish?.Invoke(false, reason);
        else PlatformService.Unlock(trophy.Id, reply => Finish(reply, onFinish));
    }

    /// <summary>Raises the service's progress count to this value; never lowers it.</summary>
    public static void SetCountProgress(TrophySettingSO.Data trophy, int count, Action<bool, string>? onFinish = null)
    {
        if (IsServiceMissing(nameof(SetCountProgress), out var reason))
        {
            onFinish?.Invoke(false, reason);
            return;
        }
        PlatformService.GetAchievements(reply =>
        {
            var known = reply.IsError ? 0 : reply.Value.Find(a => a.Name == trophy.Id).Count;
            if (reply.Error is { } error) onFinish?.Invoke(false, error.Message);
            else if (known < count) PlatformService.AddCount(trophy.Id, count - known, added => Finish(added, onFinish));
            else onFinish?.Invoke(true, $"SetCountProgress({trophy.Id}): 進捗値 {known} >= 更新値 {count}、更新不要");
        });
    }

    public static void IsTrophyUnlocked(TrophySettingSO.Data trophy, Action<bool, bool> onResultReady)
    {
        if (IsServiceMissing(nameof(IsTrophyUnlocked), out _))
        {
            onResultReady(false, false);
            return;
        }
        PlatformService.GetAchievements(reply =>
        {
            if (reply.Error is { } error) Log.Warning(Describe($"IsTrophyUnlocked({trophy.Id})", error));
            onResultReady(!reply.IsError, !reply.IsError && reply.Value.Find(a => a.Name == trophy.Id).IsUnlocked);
        });
    }

    public static void GetAllProgresses(Action<bool, List<TrophyProgress>?> onResultReady)
    {
        if (IsServiceMissing(nameof(GetAllProgresses), out var reason))
        {
            Log.Info(reason);
            onResultReady(false, null);
            return;
        }
        PlatformService.GetAchievements(reply =>
        {
            if (reply.Error is { } error) Log.Warning(Describe("GetAllProgress()", error));
            onResultReady(!reply.IsError, reply.IsError ? null : reply.Value.ConvertAll(a =>
                new TrophyProgress(a.Name) { CurrentCount = a.Count, IsCompleted = a.IsUnlocked }));
        });
    }

    internal static string Describe(string call, ServiceError error) =>
        $"[ERROR] {call}: {error.Code} {error.Message} (HTTP {error.HttpStatus})";

    static bool IsServiceMissing(string call, out string reason)
    {
        reason = $"{call}: the platform service is not initialized.";
        return !PlatformService.IsInitialized;
    }

    static void Finish(Reply<bool> reply, Action<bool, string>? onFinish) => onFinish?.Invoke(!reply.IsError, reply.Error?.Message ?? "");
}
