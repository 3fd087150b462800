namespace Game;

/// <summary>The control instructions line shown in menus.</summary>
public static class ControlInstructions
{
    /// <summary>Localises a menu's texts, choosing the instructions for the current input device.</summary>
    public static void Refresh(TextController texts, string captionId = "Common.Text.ControlInstructions")
    {
        VRInput.GetCurrentPlatformHMDController(out var platform, out var headset, out var controller);
        texts.SetOverrideCaptionId(captionId, VRInput.GetOverrideInstructionCaptionId(captionId, platform, headset, controller));
        texts.ChangeLanguage();
    }
}
