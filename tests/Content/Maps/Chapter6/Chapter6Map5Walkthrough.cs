namespace Tests;

public sealed class Chapter6Map5Walkthrough() : Walkthrough(Chapter6Map5.Recipe, MendingRoom, KilnApproach)
{
    static void MendingRoom(ScriptedPlayer player)
    {
        player.GoTo("Charger", right: 1.2f, ahead: -2.4f);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: -1);
        player.PullIn("Fetters");
        Mend(player, "Near", shards: [1, 5, 3]);
        player.PullIn("Fetters");
        Mend(player, "Far", shards: [2, 4]);
        player.PullIn("Fetters");
        player.GoTo("CrackView");
        player.PutDown("CrackSeal");
        player.WaitForGimmick("Door");
        player.Wait(seconds: 3);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Mend(ScriptedPlayer player, string dais, int[] shards)
    {
        player.GoTo($"{dais}View");
        player.PutDown($"{dais}Seal");
        player.GoTo($"{dais}Edge");
        player.Wait(seconds: 3);
        player.TakeHand();
        foreach (var chapter in shards) player.Fit($"Shard{chapter}", $"Gap{chapter}");
        player.LetGoOfHand();
        player.GoTo($"{dais}View");
    }

    static void KilnApproach(ScriptedPlayer player)
    {
        player.GoTo("Goal", ahead: 7.4f);
        player.PutDown("Goal", right: -2.6f, ahead: 3.9f);
        player.GoTo("SecretView");
        player.Shoot("TerraceCharger", "SecretTarget");
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
