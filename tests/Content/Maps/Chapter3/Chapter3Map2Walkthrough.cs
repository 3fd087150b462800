namespace Tests;

public sealed class Chapter3Map2Walkthrough() : Walkthrough(Chapter3Map2.Recipe, HoopGarden, ScaleIsles)
{
    static void HoopGarden(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("WindGongView");
        player.Shoot("Charger", "WindGong/Disc");
        player.Use("Charger");
        player.GoTo("EarthGongView");
        player.Use("EarthGong/Disc");
        player.GoTo("RearGongView");
        player.Shoot("Charger", "RearGong/Disc");
        player.Shoot("Charger", "SecretTarget");
        player.GoTo("PlayerStart", ahead: 2);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void ScaleIsles(ScriptedPlayer player)
    {
        player.GoTo("Terrace", ahead: -4);
        player.PutDown("Terrace", right: -3, ahead: -3);
        player.Carry("PillarCrate", to: "LeftPlate");
        player.GoTo("CageView");
        player.PullIn("CagedCrate");
        player.PutDown("MiddlePlate");
        player.Warp("WarpStone");
        player.PullIn("FarCrate");
        player.PutDown("RightPlate");
        player.Warp("StoneBack");
        player.PullIn("Fetters");
        player.BoardLift();
        player.GoTo("Event");
        player.Wait(seconds: 6);
        player.EnterGoal();
    }
}
