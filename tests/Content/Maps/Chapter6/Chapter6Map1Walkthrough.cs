namespace Tests;

public sealed class Chapter6Map1Walkthrough() : Walkthrough(Chapter6Map1.Recipe, FirstArrow, SealedStand, ShutteredApse)
{
    static void FirstArrow(ScriptedPlayer player)
    {
        player.Wait(() => Partner.Instance.IsShowBowAndArrows, seconds: 1);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: -1);
        player.PullIn("Fetters");
        LetHerShoot(player, "FirstStand");
        player.WaitForGimmick("Door");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void SealedStand(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 4, ahead: 2.5f);
        player.Fight();
        player.GoTo("SecondStand", ahead: -6);
        player.Shoot("WindCharger", "Blade2");
        player.Shoot("FireCharger", "Blade3");
        player.Shoot("EarthCharger", "Blade1");
        player.Shoot("WindCharger", "Blade4");
        player.PullIn("Fetters");
        LetHerShoot(player, "SecondStand");
        player.WaitForGimmick("Door");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void ShutteredApse(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 1.5f, ahead: 4);
        player.Fight();
        player.GoTo("LastCharger", ahead: -3);
        player.Use("LastCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("CratePlate", ahead: -3.5f);
        player.Carry("Crate", to: "CratePlate");
        player.GoTo("PlayerStart", right: -1.5f, ahead: 1);
        player.PullIn("Fetters");
        LetHerShoot(player, "ThirdStand");
        player.GoTo("StandingPlate");
        player.WaitForGimmick("Door");
        player.GoTo("ThirdStand", right: 3, ahead: -1);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void LetHerShoot(ScriptedPlayer player, string stand)
    {
        player.GoTo(stand, ahead: -3.8f);
        player.PutDown(stand);
    }
}
