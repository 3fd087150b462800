namespace Tests;

public sealed class Chapter3Map2Walkthrough() : Walkthrough(Chapter3Map2.Recipe, HoopGarden, ThreePlates)
{
    static void HoopGarden(ScriptedPlayer player)
    {
        player.GoTo("WindGongView");
        player.Shoot("Charger", "WindGong/Disc");
        player.PullIn("Fetters");
        player.GoTo("EarthGongView");
        player.PutDown("EarthGongView", right: 3);
        player.Fight();
        player.GoTo("EarthGongView");
        player.Shoot("SecondCharger", "EarthGong/Disc");
        player.GoTo("ThirdGongView", right: 5, ahead: 1);
        player.PullIn("LooseHoop");
        player.GoTo("ThirdGongView", ahead: -1);
        player.PutDown("EmptyStand");
        player.Shoot("ThirdCharger", "ThirdGong/Disc");
        player.GoTo("EarthGongView", right: -2);
        player.PullIn("Fetters");
        player.GoTo("End", ahead: -13);
        player.GoToNextArea();
    }

    static void ThreePlates(ScriptedPlayer player)
    {
        player.GoTo("MiddlePlate", ahead: -7);
        player.PutDown("MiddlePlate", right: 1.5f, ahead: -4.4f);
        player.Carry("PillarCrate", to: "LeftPlate");
        player.GoTo("CarouselView");
        var (hoop, gong) = (player.Find("Carousel/ChangingHoop").Transform, player.Find("Gong").Transform);
        // The hoops turn on while a spirit flies, so it can miss them.
        for (var shots = 0; shots < 4 && player.StateOf("Alcove/Shutter") != "On"; shots++)
        {
            player.Use("Charger");
            player.Wait(() => Maths.Angle((hoop.Position - gong.Position).Flat(), -gong.Forward) < 10);
            player.Use("Gong/Disc");
            player.Wait(seconds: 1);
        }
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("CageView");
        player.PullIn("CagedCrate");
        player.PutDown("MiddlePlate");
        player.Warp("WarpStone");
        player.PullIn("FarCrate");
        player.PutDown("RightPlate");
        player.Warp("StoneBack");
        player.PullIn("Fetters");
        player.BoardLift();
        player.EnterExitGate();
    }
}
