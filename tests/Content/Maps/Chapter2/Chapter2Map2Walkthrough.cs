namespace Tests;

public sealed class Chapter2Map2Walkthrough() : Walkthrough(Chapter2Map2.Recipe, FirstSpan, WheelSpan, BarredSpan)
{
    static void FirstSpan(ScriptedPlayer player)
    {
        player.PullIn("Fetters");
        SetDownAndFight(player, "Seal", "Mobs/Fight");
        FindSecret(player, "FallenJar/SecretTarget");
        PickUp(player, "Seal");
        player.GoToNextArea();
    }

    static void WheelSpan(ScriptedPlayer player)
    {
        SetDownAndFight(player, "NearSeal", "Mobs/NearFight");
        PickUp(player, "NearSeal");
        SetDownAndFight(player, "FarSeal", "Mobs/FarFight");
        FindSecret(player, "ArcadeSecret");
        PickUp(player, "FarSeal");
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

    static void SetDownAndFight(ScriptedPlayer player, string seal, string fight)
    {
        player.GoTo(seal, ahead: -3.8f);
        player.PutDown(seal);
        player.Fight(fight);
    }

    static void PickUp(ScriptedPlayer player, string seal)
    {
        player.GoTo(seal, right: -2.2f, ahead: 3.4f);
        player.GoTo(seal, right: -1, ahead: -3.4f);
        player.PullIn("Fetters");
    }

    static void FindSecret(ScriptedPlayer player, string secret)
    {
        player.GoTo("SecretView");
        player.Shoot("WindCharger", secret);
    }

    [Fact]
    public void The_Mask_comes_back_until_its_shots_have_broken_the_wall()
    {
        using var game = GameDriver.Enter("Ch2_Map2");
        game.StartIn("Area3");
        var mask = game.The<MobSpawner>("Area3/Mobs/MaskSpawner");
        for (var i = 0; i < 2; i++) Battlefield.Kill(game.AwaitMob(mask));
        Player.Instance.WarpTo(mask.Transform.Position + new Vector3(6.5f, 0, 12), Quaternion.Identity);
        Partner.Instance.Teleport(mask.Transform.Position + new Vector3(5, 0, 2), Quaternion.Identity);
        game.AwaitMob(mask);
        game.Run(seconds: 5);
        Assert.True(mask.LivingMob!.AI.Perception.IsPlayerDetection);
        game.Machine("Barrier").Send(Kit.Activate);
        game.RunUntil(() => mask.LivingMob == null, seconds: 4).Run(seconds: 15);
        Assert.Null(mask.LivingMob);
    }
}
