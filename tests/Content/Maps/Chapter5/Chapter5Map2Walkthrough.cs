using static Game.Spirit;

namespace Tests;

public sealed class Chapter5Map2Walkthrough() : Walkthrough(Chapter5Map2.Recipe, Foot, Crest, Peak)
{
    static void Foot(ScriptedPlayer player)
    {
        player.Fight();
        FetchPartner(player);
        player.GoToNextArea();
    }

    static void Crest(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 3.6f);
        player.Fight();
        player.GoTo("PlayerStart", ahead: 3);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        FetchPartner(player);
        player.GoToNextArea();
    }

    static void Peak(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2.4f, ahead: 3);
        var gong = player.Find("Gong");
        player.Fight("the gong", human =>
        {
            for (var tries = 0; tries < 5 && player.StateOf("RisingRidge") == "Off"; tries++)
            {
                human.Fight(() => human.Senses.Chargers.Count(c => c is { Object.Active: true, SpiritType: SpiritType.Wind }) >= 2);
                if (!human.Charge(SpiritType.Wind, isStrong: true)) continue;
                human.WalkTo(gong.Transform.PointToWorld(new(0, 0, -8)));
                human.Shoot(gong);
                human.Wait(seconds: 1);
            }
            return player.StateOf("RisingRidge") != "Off";
        });
        FetchPartner(player);
        player.GoTo("PeakCharger", right: 5);
        player.PutDown("PeakCharger", right: 9, ahead: 4);
        player.Use("PeakCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PeakCharger", right: 7, ahead: 9);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void FetchPartner(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", right: 1, ahead: 6.4f);
        player.PullIn("Fetters");
    }
}
