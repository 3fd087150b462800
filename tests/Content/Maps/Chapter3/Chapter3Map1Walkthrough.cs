namespace Tests;

public sealed class Chapter3Map1Walkthrough() : Walkthrough(Chapter3Map1.Recipe, SabisWarning, OneIsleOff, ShutteredLookout)
{
    static void SabisWarning(ScriptedPlayer player)
    {
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: -1, ahead: -1);
        player.PullIn("Fetters");
        player.GoTo("Warning", ahead: -2);
        player.PutDown("Warning", right: 2, ahead: 2);
        player.GoTo("Warning");
        player.Rescue();
        player.GoTo("Warning", right: -2, ahead: 1);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void OneIsleOff(ScriptedPlayer player)
    {
        player.PutDown("Junk");
        player.Warp("WarpStone");
        player.Use("Nest/Alcove/Lever");
        player.Rescue();
        player.Warp("Nest/StoneBack");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void ShutteredLookout(ScriptedPlayer player)
    {
        player.PutDown("Junk");
        player.Warp("WarpStone");
        player.Use("Lookout/Charger");
        player.GoTo("Lookout", right: -0.6f, ahead: -2.4f);
        player.Use("SecretTarget");
        player.Shoot("Lookout/Charger", "Lookout/Alcove/Gong/Disc");
        // As long as a surprised player needs to find the lever.
        player.Wait(seconds: 8);
        player.Use("RisingLever/Lever");
        player.Rescue();
        player.Warp("Lookout/StoneBack");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
