namespace Game;

/// <summary>The control instructions line shown in menus.</summary>
public static class ControlInstructions
{
    public const string CaptionId = "Common.Text.ControlInstructions";

    /// <summary>The option menu has its own line in game.</summary>
    public static string OptionCaptionId(bool isIngame) => isIngame ? "Option.Text.ControlInstructions" : CaptionId;

    /// <summary>Localises a menu's texts, choosing the instructions for the current input device.</summary>
    public static void Refresh(TextController texts, string captionId = CaptionId)
    {
        VRInput.GetCurrentPlatformHMDController(out var platform, out var headset, out var controller);
        texts.SetOverrideCaptionId(captionId, VRInput.GetOverrideInstructionCaptionId(captionId, platform, headset, controller));
        texts.ChangeLanguage();
    }
}
