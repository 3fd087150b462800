namespace Tests;

public sealed class Chapter1Map2Walkthrough() : Walkthrough(Chapter1Map2.Recipe, SlideYard, ShutterGallery, Needles)
{
    static void SlideYard(ScriptedPlayer player)
    {
        player.GoTo("Terrace", ahead: 1);
        player.Use("Lever");
        player.Shoot("Charger", "Gong/Disc");
        player.Wait(seconds: 1.6f);
        player.Use("Charger");
        player.GoTo("StairsTop");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: -1);
        player.PullIn("Fetters");
        player.GoTo("Seal", ahead: -3.6f);
        player.PutDown("Seal");
        player.Wait(seconds: 1.5f);
        player.PullIn("Fetters");
        player.GoTo("Door", ahead: 3);
        player.GoToNextArea();
    }

    static void ShutterGallery(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", ahead: 4);
        player.PutDown("Plate");
        player.GoTo("Terrace", ahead: -1);
        player.ShootWhenOpen("FireCharger", "FireGong");
        player.GoTo("EarthGongView");
        player.ShootWhenOpen("EarthCharger", "EarthGong");
        player.GoTo("Terrace", ahead: -1);
        player.Shoot("WindCharger", "WindGong/Disc");
        player.GoTo("Plate", right: -3.6f, ahead: -1);
        player.PullIn("Fetters");
        player.BoardLift();
        player.GoToNextArea();
    }

    static void Needles(ScriptedPlayer player)
    {
        player.Warp("WarpStone");
        player.Shoot("Charger", "CallingGong/Disc");
        player.Warp("SecondStone");
        player.Shoot("HighCharger", "LowGong/Disc");
        player.Wait(seconds: 1);
        player.Use("HighCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.Warp("StoneBack");
        player.GoTo("IsleCharger", right: -3, ahead: -4);
        player.Fight();
        player.GoTo("PlayerStart", right: -1);
        player.PullIn("Fetters");
        player.GoTo("Event", ahead: -4);
        player.PutDown("Event", right: 1.6f, ahead: -2);
        player.GoTo("Event");
        player.Wait(seconds: 7);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
