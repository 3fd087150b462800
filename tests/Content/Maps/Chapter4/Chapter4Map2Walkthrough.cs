namespace Tests;

public sealed class Chapter4Map2Walkthrough() : Walkthrough(Chapter4Map2.Recipe, PodFurrows, PodNest, WalledBed)
{
    static void PodFurrows(ScriptedPlayer player)
    {
        foreach (var side in (string[])["Left", "Right"])
        {
            player.GoTo($"{side}PodView");
            for (var shots = 0; shots < 5 && player.StateOf($"{side}Bed") != "Grown"; shots++)
            {
                player.Shoot($"{side}Charger", $"{side}Pod");
                player.Wait(seconds: 3);
            }
        }
        player.FindSecret("RightCharger");
        player.LeaveByBridge();
    }

    static void PodNest(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 3.5f);
        player.Fight();
        LiftPod(player);
        player.Shoot("FireCharger", "Gong/Disc");
        player.FindSecret("FireCharger");
        player.LeaveByBridge(fetchFrom: 7);
    }

    static void WalledBed(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 3.5f);
        LiftPod(player);
        player.Shoot("EarthCharger", "Pod");
        player.Wait(() => player.StateOf("SeedBed") == "Grown", 5);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void LiftPod(ScriptedPlayer player)
    {
        player.GoTo("PodView");
        player.Use("WindCharger");
        player.Wait(seconds: 0.4f);
        player.Shoot("TwinCharger", "Pod");
        player.Wait(seconds: 1);
    }

    [Fact]
    public void The_player_cannot_walk_into_the_niche_while_its_lattice_is_down()
    {
        using var game = GameDriver.Enter("Ch4_Map2");
        Map.Current!._Areas[1].JumpTo();
        foreach (var fight in game.All<Fight>()) fight.Object.SetActive(false);
        var lattice = game.Object("Area2/Shutter");
        game.Run(seconds: 1).Machine("Area2/Shutter").Send(Kit.Activate);
        game.RunUntil(() => game.Machine("Area2/Shutter").ActiveState == "On");
        Player.Instance.WarpTo(lattice.Transform.PointToWorld(new(0.8f, 0, -2.5f)), lattice.Transform.Rotation);
        game.UseDesktopControls();
        game.Press(KeyCode.W, frames: 200);
        Assert.InRange(lattice.Transform.PointToLocal(Player.Instance.Transform.Position).Z, -1.5f, -0.1f);
    }

    [Fact]
    public void A_pod_that_misses_its_bed_or_falls_off_returns_to_its_nest()
    {
        using var game = GameDriver.Enter("Ch4_Map2");
        var pod = game.Object("Area3/Pod").Transform;
        var home = pod.LocalPosition;
        foreach (var right in (float[])[4, -30])
        {
            pod.LocalPosition = home + new Vector3(right, 1, 0);
            game.Run(seconds: 5);
            Assert.InRange(Vector3.Distance(home, pod.LocalPosition), 0, 0.5f);
        }
    }
}
