namespace Tests;

public sealed class Chapter2Map4Walkthrough() : Walkthrough(Chapter2Map4.Recipe, JarAlley, JarHall, FiringLine)
{
    static void JarAlley(ScriptedPlayer player)
    {
        Fire(player, "Ball");
        player.GoTo("SecretView");
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("PlayerStart", ahead: 5.6f);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void JarHall(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: -3, ahead: 2);
        Fire(player, "FirstBall");
        player.Fight("Mobs/LeftMobs/Fight");
        player.GoTo("LaunchPad", ahead: -4);
        player.Use("Lever");
        Fire(player, "SecondBall");
        player.Fight("Mobs/RightMobs/Fight");
        player.GoTo("LaunchPad", right: 2, ahead: 4);
        player.Use("EarthCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("LaunchPad", ahead: -4);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void FiringLine(ScriptedPlayer player)
    {
        player.GoTo("Panel", right: 3.6f, ahead: 1);
        player.PutDown("Panel");
        player.Wait(seconds: 2);
        player.Use("Panel/Console");
        player.Wait(seconds: 3);
        player.PullIn("Fetters");
        player.GoTo("Aside", right: -1, ahead: -3);
        player.PutDown("Aside");
        Fire(player, "FirstBall");
        Fire(player, "SecondBall");
        player.GoTo("Aside", ahead: -4);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void Fire(ScriptedPlayer player, string ball)
    {
        player.GoTo("LaunchPad", ahead: -4);
        player.Load(ball, "LaunchPad");
        player.Use("LaunchPad/Drum");
        player.Wait(seconds: 2);
    }
}
