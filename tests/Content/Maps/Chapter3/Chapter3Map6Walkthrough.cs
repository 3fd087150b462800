namespace Tests;

public sealed class Chapter3Map6Walkthrough() : Walkthrough(Chapter3Map6.Recipe, HeavyCourt, LastLight)
{
    static void HeavyCourt(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("FirstSeal", ahead: -4);
        player.Carry("Fetters", to: "FirstSeal");
        player.TakeHand();
        player.Carry("NearBlock", to: "RightPlate");
        player.LetGoOfHand();
        player.GoTo("FirstSeal", ahead: -3);
        player.PullIn("Fetters");
        player.GoTo("SideSeal", right: 3.6f);
        player.PutDown("SideSeal");
        player.TakeHand();
        player.PullIn("FarBlock");
        player.Wait(seconds: 1);
        player.PutDown("LeftPlate");
        player.LetGoOfHand();
        player.GoTo("SideSeal", right: 3);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void LastLight(ScriptedPlayer player)
    {
        player.GoTo("QuaySeal", ahead: -4);
        player.PutDown("QuaySeal");
        player.TakeHand();
        player.PullIn("Counterweight");
        player.PutDown("QuaySeal", right: -3, ahead: 3);
        player.LetGoOfHand();
        player.GoTo("QuaySeal", ahead: -3);
        player.CarryPartnerTo("AltarSeal", ahead: -3.6f);
        player.TakeHand();
        player.PullIn("Counterweight");
        player.PutDown("AltarPlate");
        player.LetGoOfHand();
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("AltarSeal", right: -1, ahead: 3);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
