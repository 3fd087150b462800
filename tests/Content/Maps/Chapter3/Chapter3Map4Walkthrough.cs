namespace Tests;

public sealed class Chapter3Map4Walkthrough() : Walkthrough(Chapter3Map4.Recipe, First, Crosswise, Hopping)
{
    static void First(ScriptedPlayer player)
    {
        player.GoTo("SecretView");
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("Terrace", ahead: 2);
        player.SwingBell("Crane");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Crosswise(ScriptedPlayer player)
    {
        player.PutDown("Terrace", right: 2);
        player.Fight();
        player.GoTo("Terrace", right: -2);
        player.SwingBell("NearCrane");
        player.GoTo("SideIsle");
        player.SwingBell("CrossCrane");
        player.GoTo("Terrace", right: -1, ahead: 2);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Hopping(ScriptedPlayer player)
    {
        player.PutDown("Terrace", right: -1);
        player.GoTo("SecretView");
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("Terrace", ahead: 3);
        player.SwingBell("Crane");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
