namespace Tests;

/// <summary>Steps that the walkthroughs of the overgrown temple share.</summary>
static class TempleSteps
{
    public static void FindSecret(this ScriptedPlayer player, string charger)
    {
        player.Use(charger);
        player.GoTo("SecretView");
        player.Use("SecretTarget");
    }

    /// <summary>Fetches the partner from a spot that many metres past the area's start, and carries her over the bridge.</summary>
    public static void LeaveByBridge(this ScriptedPlayer player, float fetchFrom = 6)
    {
        player.GoTo("PlayerStart", ahead: fetchFrom);
        player.PullIn("Fetters");
        player.GoTo("Exit", ahead: -6);
        player.GoToNextArea();
    }
}
