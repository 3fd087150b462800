namespace Tests;

public sealed class Chapter3Map1Walkthrough() : Walkthrough(Chapter3Map1.Recipe, SabisWarning, OneIsleOff, ShutteredLookout)
{
    static void SabisWarning(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", right: -1, ahead: -1);
        player.PullIn("Fetters");
        player.GoTo("Warning", right: 1, ahead: -4);
        player.PutDown("Warning", right: 2);
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("Warning");
        player.Rescue();
        player.GoTo("Warning", right: -2, ahead: -2);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void OneIsleOff(ScriptedPlayer player)
    {
        player.PutDown("Terrace");
        player.Warp("WarpStone");
        player.Use("Lever");
        player.Rescue();
        player.Warp("StoneBack");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void ShutteredLookout(ScriptedPlayer player)
    {
        player.PutDown("Terrace", ahead: 1);
        player.Warp("WarpStone");
        player.Shoot("Charger", "SecretTarget");
        player.Shoot("Charger", "Gong/Disc");
        // As long as a surprised player needs to find the lever.
        player.Wait(seconds: 8);
        player.Use("RisingLever/Lever");
        player.Rescue();
        player.Warp("StoneBack");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
