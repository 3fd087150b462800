namespace Game;

/// <summary>Game rules shared by several systems.</summary>
public static class GameUtils
{
    public static bool IsPlayerHitGroupLayer(int layer) => layer == Const.LayerPlayerCamera || layer == Const.LayerPlayer;
    public static bool IsPartnerHitGroupLayer(int layer) => layer == Const.LayerFetters || layer == Const.LayerPartnerHitTrigger;

    public static bool IsPointableTargetLayer(int layer) =>
        layer == Const.LayerPointable || layer == Const.LayerFetters || layer == Const.LayerPointableBullet
            || layer == Const.LayerChargerLv2;

    /// <summary>
    /// Whether the alternative ending is unlocked: enough secret points and the second costume.
    /// Without an active slot, returns which ending was last played.
    /// </summary>
    public static bool CheckAnotherEndingCondition()
    {
        var saves = SaveDataManager.Instance;
        if (saves.GetCurrentUserData() is not { } slot) return saves.SystemData.PreviousAnotherEnding;
        return slot.GetTotalSecretPoint() >= Const.AnotherEndConditionSecretPoint
            && saves.SystemData.IsUnlockedCostume(Const.CostumeType.BlackPriestess);
    }

    public static bool CheckPreviousAnotherEnding() =>
        SaveDataManager.Instance.SystemData.PreviousAnotherEnding;

    /// <summary>Formats a clear time as minutes, seconds and tenths.</summary>
    public static string CreateClearTimeResult(int clearTimeMs) =>
        $"{clearTimeMs / 60000:00}:{clearTimeMs / 1000 % 60:00}.{clearTimeMs % 1000 / 100}";
}
