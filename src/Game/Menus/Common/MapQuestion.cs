namespace Game;

/// <summary>Questions about the map at which a saved game stands. They name the map and say what an answer would cost.</summary>
public static class MapQuestion
{
    public const string RetryCaptionId = "Result.Text.ConfirmRetry", MapSelectCaptionId = "DataSelect.Text.ConfirmMapSelect";

    /// <summary>The wording of <see cref="RetryCaptionId"/>, by what is lost if the pending result gives way to a new try.</summary>
    public static string RetryWording(UserData slot)
    {
        if (IsEndingRewarded(slot)) return $"{RetryCaptionId}.Ending";
        return slot.IsGameCleared ? $"{RetryCaptionId}.Replay" : RetryCaptionId;
    }

    /// <summary>The wording of <see cref="MapSelectCaptionId"/> if there is a pending result to lose.</summary>
    public static string MapSelectWording(UserData slot) => $"{MapSelectCaptionId}.{(IsEndingRewarded(slot) ? "Ending" : "Result")}";

    /// <summary>Whether the pending result leads to an ending that still unlocks something: the map selection or a costume.</summary>
    static bool IsEndingRewarded(UserData slot)
    {
        if (slot.TempNextMap is not (Const.EndingMapID or Const.ClearMapID)) return false;
        var hasAllSecrets = slot.CurrentTempSecretPoint >= Const.AnotherEndConditionSecretPoint;
        var costume = hasAllSecrets ? Const.CostumeType.ModernGirl : Const.CostumeType.BlackPriestess;
        return !slot.IsGameCleared || !SaveDataManager.Instance.SystemData.IsUnlockedCostume(costume);
    }

    /// <summary>Shows a dialog whose caption may name the slot's map as "{Map}". A wording replaces that caption.</summary>
    public static void Ask(this GenericDialog dialog, UserData slot, string captionId, string? wording, Action<int> callback)
    {
        dialog.TextController?.SetOverrideCaptionId(captionId, wording);
        dialog.TextController?.SetValue("{Map}", MapSO.Data.DisplayNameOf(slot.CurrentStartMap, ""));
        dialog.ShowDialog(callback);
    }
}
