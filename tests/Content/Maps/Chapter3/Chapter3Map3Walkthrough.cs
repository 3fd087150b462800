namespace Tests;

public sealed class Chapter3Map3Walkthrough() : Walkthrough(Chapter3Map3.Recipe, Lowest, Middle, Top)
{
    static void Lowest(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("SecretView");
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("PlayerStart", ahead: 6);
        player.PullIn("Fetters");
        player.GoTo("Exit", ahead: -6);
        player.GoToNextArea();
    }

    static void Middle(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 1.5f, ahead: 4);
        player.Fight();
        player.GoTo("PlayerStart", ahead: 8);
        player.PullIn("Fetters");
        player.GoTo("Exit", ahead: -6);
        player.GoToNextArea();
    }

    static void Top(ScriptedPlayer player)
    {
        player.GoTo("Seal", ahead: -4);
        player.PutDown("Seal");
        player.Fight();
        player.Use("FireCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Seal", ahead: 4);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
