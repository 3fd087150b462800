namespace Tests;

public sealed class Chapter6Map3Walkthrough() : Walkthrough(Chapter6Map3.Recipe, Foot, Perch, Mouth)
{
    static void Foot(ScriptedPlayer player)
    {
        player.GoTo("FirstLanding");
        player.Hoist("Damper", "FirstRing");
        player.GoTo("PlayerStart", right: -1);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Perch(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 1.6f, ahead: 3.6f);
        player.Fight();
        player.GoTo("PlayerStart", ahead: 1);
        player.Use("WindCharger");
        player.GoTo("NookSecretView");
        player.Use("NookSecret");
        player.GoTo("SecondLanding");
        player.Warp("WarpStone");
        player.Hoist("Damper", "SecondRing");
        player.Warp("StoneBack");
        player.GoTo("PlayerStart", ahead: 0.5f);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Mouth(ScriptedPlayer player)
    {
        player.GoTo("TopLanding");
        player.PutDown("HandSeal");
        player.GoTo("PlayerStart", ahead: 0.5f);
        player.Use("EarthCharger");
        player.GoTo("DoorSecretView");
        player.Use("DoorSecret");
        player.GoTo("PlayerStart", ahead: 0.5f);
        player.GoTo("TopEdge");
        player.Wait(seconds: 3);
        player.TakeHand();
        player.Hoist("SpareStone", "LastRing");
        player.LetGoOfHand();
        player.GoTo("TopLanding");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
