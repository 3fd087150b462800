namespace Content;

/// <summary>
/// Opens the magnet's help page, once, for a newcomer who has caught nothing for a long while, although a plaque and her hint have told
/// him how.
/// </summary>
static class MagnetHelp
{
    const float PatienceSeconds = 90;

    public static void Build(AreaBuilder area)
    {
        // The terms of a hint keep it out of scenes and menus.
        var page = PartnerLines.Advice(() => ScreenTexts.Instance.IsRead && !Partner.Instance.VocalizationController.IsVoicePlaying);
        // Nobody gets out of the yard without the magnet, and a resumed game may go on behind it.
        area.RemoveOnceCleared(area.Kit.Graph(m =>
        {
            m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", "Newcomer?");
            m.State("Newcomer?", new Check(IsNewcomer) { YesEvent = "YES" }).On("YES", "Wait");
            m.State("Wait", Catches(), new WaitTime { Seconds = PatienceSeconds, FinishEvent = "STUCK" })
                .On("CAUGHT", "Done").On("STUCK", "Pause");
            m.State("Pause", Catches(), new Check(() => page.IsTrue) { YesEvent = "QUIET", EveryFrame = true })
                .On("CAUGHT", "Done").On("QUIET", "Show");
            m.State("Show", new OpenMagnetTutorial()).Then("Done");
            m.State("Done");
        }, "MagnetHelp"));
    }

    static IsGrabbing Catches() => new() { YesEvent = "CAUGHT", EveryFrame = true };

    /// <summary>Whether the game's first map has never been finished in this saved game.</summary>
    static bool IsNewcomer() =>
        SaveDataManager.Instance.GetCurrentUserData()?.TryGetMapRecord(Chapter1Map1.Recipe.Id, out _) != true;
}
