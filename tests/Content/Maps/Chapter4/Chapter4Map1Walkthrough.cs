namespace Tests;

public sealed class Chapter4Map1Walkthrough() : Walkthrough(Chapter4Map1.Recipe, HedgeFork, HiddenLamps, Arbour)
{
    static void HedgeFork(ScriptedPlayer player)
    {
        player.PullIn("Fetters");
        Answer(player, "QuestionSeal", yes: true);
        player.GoTo("Charger", right: 2, ahead: -2);
        player.Use("Charger");
        player.GoTo("Junction");
        player.GoTo("Junction", right: 7, ahead: 3.6f);
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Junction", right: 7, ahead: 3.6f);
        player.GoTo("Junction", ahead: 3);
        player.GoTo("LeftPath", ahead: 7);
        player.GoTo("LeftPath", ahead: -7);
        player.PullIn("Fetters");
        player.GoTo("LeftPath", ahead: 8);
        player.GoTo("Junction");
        player.GoToNextArea();
    }

    static void HiddenLamps(ScriptedPlayer player)
    {
        player.GoTo("LeftQuestion", ahead: -3.6f);
        player.PutDown("LeftQuestion");
        player.Wait(seconds: 8);
        Assert.IsNotType<PartnerCommandDialog>(Partner.Instance.AI.CurrentCommand);
        player.GoTo("LampView", right: 4, ahead: 2.5f);
        player.GoTo("LampView");
        player.LookAt("LeftLamp");
        player.GoTo("LampView", right: 4, ahead: 2.5f);
        player.GoTo("Steps", ahead: -1.5f);
        player.GoTo("Lookout", right: -0.6f);
        player.LookAt("RightLamp");
        player.GoTo("Steps", ahead: -1.5f);
        Answer(player, "LeftQuestion", yes: true);

        // A wrong answer can be taken back.
        foreach (var yes in (bool[])[true, false])
        {
            player.PullIn("Fetters");
            Answer(player, "RightQuestion", yes);
        }
        player.LeaveByBridge(fetchFrom: 5);
    }

    static void Arbour(ScriptedPlayer player)
    {
        Answer(player, "QuestionSeal", yes: false);
        player.GoTo("Charger", right: 2, ahead: -2);
        player.FindSecret("Charger");
        player.GoTo("Charger", right: 2, ahead: -2);
        player.GoTo("QuestionSeal", ahead: -3.6f);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void Answer(ScriptedPlayer player, string seal, bool yes)
    {
        player.GoTo(seal, ahead: -3.6f);
        player.PutDown(seal);
        player.Answer(yes);
    }

    [Theory]
    [InlineData("LeftLamp", 0, 0, false)]
    [InlineData("Steps", 0, 0, true)]
    // The first glimpse, past the corner of the outer hedge.
    [InlineData("LeftLamp", 1.6f, 4.4f, false)]
    public void She_sends_the_player_to_the_lamp_only_if_they_have_not_looked_at_it(string lookedAt, float right, float ahead, bool isSent)
    {
        using var game = GameDriver.Enter("Ch4_Map1");
        var player = game.StartIn("Area2");
        var lamp = player.Find("LeftLamp").Transform.Position;
        var spot = player.Find("LampView").Transform.PointToWorld(new(right, 0, ahead));
        Player.Instance.WarpTo(spot, Maths.LookRotation((spot - lamp).Flat()));
        player.LookAt(lookedAt);
        var seal = player.Find("LeftQuestion").Transform;
        Player.Instance.WarpTo(seal.PointToWorld(new(0, 0, -8)), seal.Rotation);
        player.CarryPartnerTo("LeftQuestion", ahead: -3.6f);
        Player.Instance.WarpTo(seal.PointToWorld(new(0, 0, -8)), seal.Rotation);
        player.Wait(seconds: 12);
        Assert.Equal(isSent, game.Sounds.Contains("VO_P0001_FindLamp_01"));
        Assert.Equal(!isSent, game.Sounds.Contains("VO_P0001_AskHiddenLamp_01"));
    }
}
