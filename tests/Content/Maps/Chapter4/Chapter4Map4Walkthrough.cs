namespace Tests;

public sealed class Chapter4Map4Walkthrough() : Walkthrough(Chapter4Map4.Recipe, FirstNet, DriftingNet, PartnersNet)
{
    static void FirstNet(ScriptedPlayer player)
    {
        player.GoTo("Stand");
        WaitForWall(player);
        player.FindSecret("Charger");
        player.LeaveByBridge();
    }

    static void DriftingNet(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 3.5f);
        player.Fight();
        player.GoTo("PlayerStart", right: -2, ahead: 7);
        // A rock may catch the first shot.
        for (var shots = 0; shots < 3 && player.StateOf("MovingIsle") == "Far"; shots++) player.Shoot("WindCharger", "Gong/Disc");
        player.Wait(seconds: 3);
        player.GoTo("Stand");
        WaitForWall(player);
        player.LeaveByBridge(fetchFrom: 7);
    }

    static void PartnersNet(ScriptedPlayer player)
    {
        player.GoTo("Seal", ahead: -4);
        player.PutDown("Seal");
        WaitForWall(player);
        player.GoTo("Charger", right: 3);
        player.FindSecret("Charger");
        player.GoTo("Seal", right: -4);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void WaitForWall(ScriptedPlayer player) => player.Wait(() => player.StateOf("Exit/CrackedWall") == "On", 20);
}
