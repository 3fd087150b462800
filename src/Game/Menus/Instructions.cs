namespace Game;

/// <summary>The line that tells how to point and choose.</summary>
public static class Instructions
{
    /// <summary>Fills the texts of a menu, with the instructions for the devices in use.</summary>
    public static void Refresh(TextController texts, string captionId = "Common.Text.ControlInstructions")
    {
        VRInput.GetCurrentPlatformHMDController(out var platform, out var headset, out var controller);
        texts.SetOverrideCaptionId(captionId, VRInput.GetOverrideInstructionCaptionId(captionId, platform, headset, controller));
        texts.ChangeLanguage();
    }
}
