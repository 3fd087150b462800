namespace Tests;

public sealed class Chapter1Map2Walkthrough() : Walkthrough(Chapter1Map2.Recipe, SlideYard, ShutterGallery, Needles)
{
    static void SlideYard(ScriptedPlayer player)
    {
        player.Use("Lever");
        player.PullIn("Fetters");
        player.GoTo("Seal", right: 2, ahead: -4);
        player.PutDown("Seal");
        player.Shoot("Landing/Charger", "Landing/Gong/Disc");
        player.Wait(seconds: 1);
        player.Use("Landing/Charger");
        player.GoTo("Landing/SecretView");
        player.Use("SecretTarget");
        player.GoTo("Seal", right: 3.6f);
        player.Wait(() => player.StateOf("FlapHopper") == "Done");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void ShutterGallery(ScriptedPlayer player)
    {
        player.GoTo("Terrace");
        player.PutDown("Plate");
        player.ShootWhenOpen("FireCharger", "FireGong");
        player.GoTo("EarthCharger", right: -1.4f, ahead: 2.4f);
        player.ShootWhenOpen("EarthCharger", "EarthGong");
        player.GoTo("Terrace");
        player.Shoot("WindCharger", "WindGong/Disc");
        player.Wait(seconds: 1);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Needles(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 4);
        player.Fight();
        player.GoTo("Jetty", ahead: 4);
        player.Warp("WarpStone");
        player.Shoot("LowCharger", "LowGong/Disc");
        player.Warp("SecondStone");
        player.Shoot("HighCharger", "HighGong/Disc");
        player.Warp("StoneBack");
        player.PullIn("Fetters");
        player.GoTo("ChuteHead", ahead: -0.6f);
        player.Drop("ChuteSeal");
        player.GoTo("SecretView");
        player.Shoot("GoalCharger", "SecretTarget");
        player.GoTo("ChuteFoot");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    [Fact]
    public void A_ball_that_falls_through_the_gap_opens_nothing_and_the_next_one_follows()
    {
        using var game = GameDriver.Enter("Ch1_Map2");
        var hopper = game.Machine("FlapHopper");
        var gate = game.Machine("Landing/GreatStair/Shutter");
        hopper.Send(Kit.Activate);
        game.RunUntil(() => hopper.ActiveState == "Fall").RunUntil(() => hopper.ActiveState == "Refill");
        Assert.Equal("Off", gate.ActiveState);

        game.Machine("Landing/Flap").Send(Kit.Activate);
        game.RunUntil(() => gate.ActiveState == "On", seconds: 12);
    }
}
