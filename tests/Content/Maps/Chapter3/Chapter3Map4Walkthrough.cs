namespace Tests;

public sealed class Chapter3Map4Walkthrough() : Walkthrough(Chapter3Map4.Recipe, First, Crosswise, Hopping)
{
    static void First(ScriptedPlayer player)
    {
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Wharf", right: -4, ahead: 2);
        player.SwingBell("Crane");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Crosswise(ScriptedPlayer player)
    {
        player.PutDown("Wharf");
        player.Fight();
        player.GoTo("Wharf", right: 3, ahead: 3);
        player.SwingBell("NearCrane");
        player.GoTo("SidePier");
        player.SwingBell("CrossCrane");
        player.GoTo("Wharf", right: 1, ahead: 3);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Hopping(ScriptedPlayer player)
    {
        player.PutDown("Wharf");
        player.GoTo("SecretView");
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("Wharf", right: -4, ahead: 3);
        player.SwingBell("Crane");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
