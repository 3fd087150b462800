namespace Tests;

public sealed class Chapter2Map3Walkthrough() : Walkthrough(Chapter2Map3.Recipe, TwinJetty, TwinShrines, JarLookout)
{
    static void TwinJetty(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", right: -1, ahead: 4.6f);
        player.Use("LeftCharger");
        player.Shoot("RightCharger", "Gong/Disc");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void TwinShrines(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: -3, ahead: 3.6f);
        player.GoTo("PlayerStart", ahead: 6);
        player.Use("LeftShrine/Charger");
        player.UseWithFreeHand("Lever");
        player.Shoot("RightShrine/Charger", "Gong/Disc");
        player.Use("RightShrine/Charger");
        player.GoTo("SecretView");
        player.Use("Boat/SecretTarget");
        player.GoTo("PlayerStart", ahead: 6);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void JarLookout(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 4.4f);
        player.Use("OpenCharger");
        player.GoTo("Lookout");
        player.Use("HollowJar/JarCharger");
        player.GoTo("PlayerStart", ahead: 10);
        player.Use("Gong/Disc");
        player.Use("OpenCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", ahead: 7.6f);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
