namespace Tests;

public sealed class Chapter3Map6Walkthrough() : Walkthrough(Chapter3Map6.Recipe, HeavyCourt, LastLight)
{
    static void HeavyCourt(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("LowerSeal", ahead: -4);
        player.Carry("Fetters", to: "LowerSeal");
        player.TakeHand();
        player.Carry("NearBlock", to: "LowerPlate");
        player.LetGoOfHand();
        player.GoTo("LowerSeal", ahead: -3);
        player.PullIn("Fetters");
        player.GoTo("UpperSeal", ahead: -3.6f);
        player.PutDown("UpperSeal");
        player.TakeHand();
        player.PullIn("FarBlock");
        player.Wait(seconds: 1);
        player.PutDown("UpperPlate");
        player.LetGoOfHand();
        player.GoTo("UpperSeal", ahead: -3);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void LastLight(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", ahead: 4);
        player.PutDown("Terrace", right: -2, ahead: -2);
        player.Warp("WarpStone");
        player.Use("Lever");
        player.Warp("StoneBack");
        player.Shoot("Charger", "Gong/Disc");
        player.GoTo("Event");
        player.Wait(seconds: 6);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", ahead: 4);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
