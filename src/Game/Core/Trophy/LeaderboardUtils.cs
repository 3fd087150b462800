namespace Game;

public static class LeaderboardUtils
{
    /// <summary>Submits a score. The callback later receives whether it succeeded and whether the entry changed.</summary>
    public static void WriteEntry(string lbId, long value, Action<bool, bool>? onResultReady = null)
    {
        if (!PlatformService.IsInitialized)
        {
            onResultReady?.Invoke(false, false);
            return;
        }
        PlatformService.WriteEntry(lbId, value, reply =>
        {
            if (reply.Error is { } error) Log.Warning(TrophyUtils.Describe($"WriteEntry({lbId})", error));
            onResultReady?.Invoke(!reply.IsError, reply.Value);
        });
    }
}
