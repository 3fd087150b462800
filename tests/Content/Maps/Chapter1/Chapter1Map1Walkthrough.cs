namespace Tests;

public sealed class Chapter1Map1Walkthrough() : Walkthrough(Chapter1Map1.Recipe, WeightYard, GongCourt, BellStairs)
{
    static void WeightYard(ScriptedPlayer player)
    {
        player.Carry("Fetters", to: "FirstSeal");
        player.PullIn("Fetters");
        player.GoTo("StairsFoot");
        player.PutDown("StairsFoot", ahead: 4);
        player.Carry("Crate", to: "FirstPlate");
        player.GoTo("HighCrateView");
        player.PullIn("HighCrate");
        player.GoTo("EdgeByFarPlate");
        player.PutDown("FarPlate");
        player.GoTo("StairsFoot", ahead: 7.5f);
        player.PullIn("Fetters");
        player.GoTo("Seal", ahead: -4);
        player.PutDown("Seal");
        player.Wait(seconds: 2);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void GongCourt(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", ahead: 3);
        player.PutDown("Terrace", right: 1.5f, ahead: 1.5f);
        player.Shoot("Charger", "CallingGong/Disc");
        player.Shoot("Charger", "Area1/SecretTarget");
        player.GoTo("Terrace", ahead: -0.5f);
        player.PullIn("Fetters");
        player.GoTo("FarIsle");
        player.PutDown("FarIsle", ahead: 4);
        player.Shoot("EarthCharger", "HiddenGong/Disc");
        player.ShootWhenOpen("EarthCharger", "ShutteredGong");
        player.PullIn("Fetters");
        player.BoardLift();
        player.GoToNextArea();
    }

    static void BellStairs(ScriptedPlayer player)
    {
        player.Warp("WarpStone");
        player.Shoot("Charger", "SecretTarget");
        player.Use("Lever");
        player.Wait(seconds: 0.5f);
        player.Warp("StoneBack");
        player.PullIn("Fetters");
        player.GoTo("Event", ahead: -5);
        player.PutDown("Event", right: 1.5f, ahead: -2);
        player.GoTo("Event");
        player.Wait(seconds: 8);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
