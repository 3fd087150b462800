using static Game.Spirit;

namespace Tests;

public sealed class Chapter6Map2Walkthrough() : Walkthrough(Chapter6Map2.Recipe, CandleRoom, WareRing, PackingRoom)
{
    static void CandleRoom(ScriptedPlayer player)
    {
        player.CarryPartnerTo("CandleSeal", ahead: -3.8f);
        player.OutlastWaves();
        player.GoTo("CandleSeal", ahead: -3);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void WareRing(ScriptedPlayer player)
    {
        player.GoTo("RingSeal", ahead: -3.8f);
        player.PutDown("RingSeal");
        player.StrikeDuringWaves("EarthGong", SpiritType.Earth, view: "EarthGongView");
        player.StrikeDuringWaves("FireGong", SpiritType.Fire, view: "FireGongView");
        player.OutlastWaves();
        player.GoTo("RingSeal", right: 3, ahead: 2);
        player.Use("WindCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("RingSeal", ahead: -3);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void PackingRoom(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", ahead: 4);
        player.PutDown("PlayerStart", right: 1, ahead: 8);
        player.GoTo("SecretView");
        player.Shoot("AisleCharger", "SecretTarget");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
