namespace Game;

public static class LeaderboardUtils
{
    /// <summary>Writes the player's entry. The answer, which comes later, is whether that worked and whether the entry changed.</summary>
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
