namespace Tests;

public sealed class Chapter1Map3Walkthrough() : Walkthrough(Chapter1Map3.Recipe, PaperLanes, FiringGround, ThornVeil)
{
    static void PaperLanes(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("FireCharger", right: 1.7f, ahead: -3);
        player.Use("FireCharger");
        player.GoTo("SecretView", ahead: 4);
        player.GoTo("SecretView");
        player.Use("ShardWall/SecretTarget");
        player.GoTo("SecretView", ahead: 4);
        player.GoTo("PlayerStart", ahead: 5);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void FiringGround(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 1.5f, ahead: 4);
        player.Fight();
        player.GoTo("PlayerStart", right: -1, ahead: 2);
        player.PullIn("Fetters");
        foreach (var ring in (string[])["Ring2", "Ring1", "Ring3"])
        {
            player.GoTo(ring, ahead: -4);
            player.PutDown(ring);
            player.Wait(seconds: 0.5f);
            player.PullIn("Fetters");
        }
        player.GoToNextArea();
    }

    static void ThornVeil(ScriptedPlayer player)
    {
        player.CarryThrough("Veil");
        player.GoTo("ShardScene", ahead: -4);
        player.PutDown("ShardScene", right: 2);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("ShardScene");
        player.Wait(seconds: 14);
        if (!GameManager.Instance.GameHealth.IsHealthy) player.GetCured();
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    [Fact]
    public void A_firing_ring_warns_and_then_burns_her_until_she_is_carried_off()
    {
        using var game = GameDriver.Enter("Ch1_Map3");
        var ring = game.Object("Ring1");
        Player.Instance.WarpTo(ring.Transform.PointToWorld(new(4, 0, 0)), Quaternion.Identity);
        foreach (var mobs in game.All<Fight>()) mobs.Object.SetActive(false);
        Partner.Instance.Teleport(ring.Transform.Position, Quaternion.Identity);
        game.Step();
        new EventTarget(ring).Send(Kit.Activate);
        game.Run(seconds: 5.5f);
        Assert.True(game.Health.IsFullHealth && game.Sounds.Contains("SE_MAP_RING_WARN"));
        game.Run(seconds: 1);
        Assert.False(game.Health.IsFullHealth);
    }

    [Fact]
    public void Set_on_a_firing_ring_during_the_fight_she_says_that_it_will_burn()
    {
        using var game = GameDriver.Enter("Ch1_Map3");
        var player = game.StartIn("Area2");
        player.CarryPartnerTo("Ring2", ahead: -5);
        game.RunUntil(() => game.Sounds.Contains("SE_MAP_RING_BURN"), seconds: 12);
        Assert.Contains("VO_P0001_HintFiringRings_01", game.Sounds);
    }

    [Fact]
    public void Dropped_off_the_isle_she_does_not_return_to_a_firing_ring()
    {
        using var game = GameDriver.Enter("Ch1_Map3");
        var player = game.StartIn("Area2");
        player.CarryPartnerTo("Ring1", ahead: -4);
        player.Wait(seconds: 1);
        var ring = game.Object("Ring1").Transform.Position;
        var fetters = Partner.Instance.Fetters.Transform;
        Assert.True(Vector3.Distance(fetters.Position, ring) < 1);

        fetters.Position -= Vector3.UnitY * 12;
        game.RunUntil(() => fetters.Position.Y > ring.Y - 1);
        Assert.True(Vector3.Distance(fetters.Position, ring) > 2, $"{fetters.Position - ring}");
    }

    [Theory]
    [InlineData(-0.5f, -1)]
    [InlineData(1, 1)]
    public void Dropped_in_the_veil_she_sinks_slowly_and_then_gets_out_of_the_thorns(float z, int side)
    {
        using var game = GameDriver.Enter("Ch1_Map3");
        game.StartIn("Area3").PullIn("Fetters");
        var veil = game.Object("Veil").Transform;
        var (partner, fetters) = (Partner.Instance, Partner.Instance.Fetters);
        fetters.Transform.Position = veil.PointToWorld(new(0, 1.5f, 0));
        game.RunUntil(() => !fetters.Grabbable.IsBeingGrabbed);
        fetters.Transform.Position = veil.PointToWorld(new(0, 1.5f, z));
        game.Run(seconds: 2);
        Assert.True(game.Health.IsFullHealth);

        game.RunUntil(() => side * veil.PointToLocal(fetters.Transform.Position).Z > 3, seconds: 8).Run(seconds: 30);
        Assert.True(game.Health.IsAlive() && side * veil.PointToLocal(partner.Transform.Position).Z > 2);
    }
}
