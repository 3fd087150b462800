namespace Tests;

public sealed class Chapter2Map1Walkthrough() : Walkthrough(Chapter2Map1.Recipe, WellHead, BucketGallery, WellFloor)
{
    static void WellHead(ScriptedPlayer player)
    {
        player.GoTo("Middle");
        player.Carry("FirstStone", to: "RoundSocket/Seat");
        player.GoTo("PlayerStart", right: -2, ahead: 4.6f);
        player.PullIn("Fetters");
        player.BoardLift();
        player.GoToNextArea();
    }

    static void BucketGallery(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", right: -1, ahead: 2);
        player.CarryPartnerTo("Panel", ahead: -3.6f);
        player.GoTo("SpoutView");
        player.Carry("RoundStone", to: "RoundSocket/Seat");
        player.Use("Panel/Console");
        player.Wait(seconds: 3);
        player.Carry("TriangleStone", to: "TriangleSocket/Seat");
        player.Use("Panel/Console");
        player.Wait(seconds: 3);
        player.PullIn("SquareStone");
        player.GoTo("Edge");
        player.PutDown("SquareSocket/Seat");
        player.GoTo("Partition", ahead: -2.5f);
        player.GoTo("Partition", ahead: 2);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Panel", right: 3, ahead: 1.6f);
        player.PullIn("Fetters");
        player.BoardLift();
        player.GoToNextArea();
    }

    static void WellFloor(ScriptedPlayer player)
    {
        player.GoTo("Bottom", ahead: -9.6f);
        player.Fight();
        player.GoTo("Bottom", ahead: -6.4f);
        player.PullIn("LastStone");
        player.GoTo("OuterSocket", ahead: -3.8f);
        player.PutDown("OuterSocket/Seat");
        player.GoTo("Window", ahead: 4);
        player.Use("InnerCharger");
        player.GoTo("SecretView");
        player.Use("BucketSecret");
        player.GoTo("Window", ahead: 2.4f);
        player.PullIn("LastStone");
        player.GoTo("Window", ahead: 6);
        player.GoTo("InnerSocket", right: 3, ahead: 2.6f);
        player.PutDown("InnerSocket/Seat");
        player.GoTo("PlayerStart", right: -2.6f, ahead: 1);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
