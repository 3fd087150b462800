namespace Tests;

public sealed class Chapter5Map1Walkthrough() : Walkthrough(Chapter5Map1.Recipe, Mouth, Bend, Saddle)
{
    static void Mouth(ScriptedPlayer player)
    {
        var start = player.Find("Watcher").Transform.Position;
        player.Use("Charger");
        player.GoTo("PlayerStart", right: -1, ahead: 7);
        Assert.Equal(start, player.Find("Watcher").Transform.Position);
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: -1, ahead: 7);
        player.PullIn("Fetters");
        player.GoTo("PlayerStart", ahead: 2);
        player.Wait(seconds: 3);
        player.GoTo("PlayerStart", ahead: 8);
        player.GoToNextArea();
    }

    static void Bend(ScriptedPlayer player)
    {
        player.PutDown("Seal");
        PassWall(player);
        player.GoTo("Niche", ahead: -6);
        ShootNiche(player, "Niche");
        FetchPartner(player);
        player.GoToNextArea();
    }

    static void Saddle(ScriptedPlayer player)
    {
        player.PutDown("Seal");
        PassWall(player);
        player.GoTo("PlayerStart", ahead: 24);
        player.Shoot("Charger", "SecretTarget");
        foreach (var niche in (string[])["LeftNiche", "RightNiche"])
        {
            for (var tries = 0; tries < 2 && !IsOpen(player, niche); tries++)
            {
                player.Use("Lever");
                player.Wait(seconds: 4);
                Assert.False(IsOpen(player, niche), "The statue has weight although nobody sees it.");
                player.Use("Lever");
                player.Wait(seconds: 1.5f);
            }
            ShootNiche(player, niche);
        }
        FetchPartner(player);
        player.FinishAtGoal();
    }

    static bool IsOpen(ScriptedPlayer player, string niche) => player.Find($"{niche}/Shutter").Get<StateMachine>()!.ActiveState == "On";

    static void ShootNiche(ScriptedPlayer player, string niche)
    {
        player.Wait(() => IsOpen(player, niche), seconds: 5);
        player.Shoot("Charger", $"{niche}/Gong/Disc");
        player.Wait(seconds: 0.5f);
    }

    static void FetchPartner(ScriptedPlayer player)
    {
        player.GoTo("Passage", ahead: 3);
        player.GoTo("Passage", ahead: -8);
        player.PullIn("Fetters");
        PassWall(player);
    }

    static void PassWall(ScriptedPlayer player)
    {
        player.GoTo("Passage", ahead: -8);
        player.GoTo("Passage", ahead: 3);
    }
}
