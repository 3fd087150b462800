namespace Tests;

public sealed class Chapter2Map2Walkthrough() : Walkthrough(Chapter2Map2.Recipe, FirstSpan, WheelSpan, BarredSpan)
{
    static void FirstSpan(ScriptedPlayer player)
    {
        player.PullIn("Fetters");
        SetDownAndFight(player, "Seal", "Mobs/Fight");
        player.GoToNextArea();
    }

    static void WheelSpan(ScriptedPlayer player)
    {
        SetDownAndFight(player, "NearSeal", "Mobs/NearFight");
        SetDownAndFight(player, "FarSeal", "Mobs/FarFight", takesPartner: false);
        player.GoTo("SecretView");
        player.Shoot("WindCharger", "ArcadeSecret");
        player.GoTo("WindCharger", right: -2, ahead: -2);
        player.Use("WindCharger");
        player.GoTo("PlayerStart", ahead: 6);
        player.Use("ArchSecret");
        player.GoTo("FarSeal", ahead: -3.6f);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void BarredSpan(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 3);
        player.BaitShots("Barrier");
        player.GoTo("PlayerStart", ahead: 6);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void SetDownAndFight(ScriptedPlayer player, string seal, string fight, bool takesPartner = true)
    {
        player.GoTo(seal, ahead: -3.8f);
        player.PutDown(seal);
        player.Fight(fight);
        if (!takesPartner) return;

        player.GoTo(seal, ahead: -3.6f);
        player.PullIn("Fetters");
    }
}
