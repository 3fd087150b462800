namespace Tests;

public sealed class Chapter1Map1Walkthrough() : Walkthrough(Chapter1Map1.Recipe, WeightYard, GongCourt, BellDeck)
{
    static void WeightYard(ScriptedPlayer player)
    {
        player.Carry("Fetters", to: "FirstSeal");
        player.PullIn("Fetters");
        player.GoTo("StairsFoot");
        player.PutDown("StairsFoot", right: 3.6f, ahead: 2);
        player.Carry("Crate", to: "FirstPlate");
        player.GoTo("HighCrateView");
        player.PullIn("HighCrate");
        player.GoTo("EdgeByFarPlate");
        player.PutDown("FarPlate");
        player.GoTo("StairsFoot", ahead: 3);
        player.CarryPartnerTo("Seal", ahead: -4);
        player.Wait(seconds: 2);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void GongCourt(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", ahead: 3);
        player.PutDown("Terrace", right: 3, ahead: 1);
        player.Shoot("Charger", "CallingGong/Disc");
        player.PullIn("Fetters");
        player.GoTo("FarIsle");
        player.PutDown("FarIsle", ahead: 4);
        player.Shoot("EarthCharger", "EarthGong/Disc");
        player.GoTo("FarIsle", right: -1, ahead: -1);
        player.Shoot("EarthCharger", "HiddenGong/Disc");
        player.Wait(seconds: 1);
        player.Use("EarthCharger");
        player.GoTo("SecretView");
        player.Use("FirstTarget");
        player.GoTo("FarIsle");
        player.PullIn("Fetters");
        player.BoardLift();
        player.GoToNextArea();
    }

    static void BellDeck(ScriptedPlayer player)
    {
        player.GoTo("UnderBell");
        player.Shoot("Charger", "SecretTarget");
        player.Warp("WarpStone");
        player.Use("Lever");
        player.Wait(seconds: 5);
        player.Warp("StoneBack");
        player.GoTo("UnderBell", right: -1);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
