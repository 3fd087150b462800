namespace Tests;

public class FirstAmbushTests
{
    [Fact]
    public void Whoever_walks_past_the_ring_to_the_gate_gets_the_scene_too()
    {
        using var game = GameDriver.Enter("Ch3_Map1");
        var scene = game.The<EventSpot>("Warning");
        Player.Instance.WarpTo(scene.Transform.PointToWorld(new(-4, 0, 0)), Quaternion.Identity);
        game.Run(seconds: 0.5f);
        Assert.False(scene.IsStarted);
        Player.Instance.WarpTo(scene.Transform.PointToWorld(new(-4, 0, 2.5f)), Quaternion.Identity);
        game.RunUntil(() => scene.IsRunning, seconds: 0.5f);
    }

    [Fact]
    public void A_retry_after_the_first_ambush_starts_beside_it_without_the_scene()
    {
        using var game = GameDriver.Enter("Ch3_Map1");
        var scene = game.The<EventSpot>("Warning");
        Player.Instance.WarpTo(scene.Transform.Position, Quaternion.Identity);
        game.RunUntil(() => scene.IsRunning).Run(seconds: 1);
        scene.SkipEvent();
        game.RunUntil(() => !scene.IsRunning);
        for (var attempt = 0; attempt < 2; attempt++)
        {
            game.Health.Kill();
            game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30).Arrive();
            new MenuPlayer(game).Click("Restart", "RestartMap/StartOver");
            game.RunUntil(() => Map.Current?.MapID == "Ch3_Map1", seconds: 30).Arrive();
            Assert.Null(game.TryObject("Warning"));
            Assert.InRange(Player.Instance.Transform.Position.Z, 20, 23);
        }
        Player.Instance.WarpTo(game.Object("Ambush").Transform.Position, Quaternion.Identity);
        Partner.Instance.Teleport(game.Object("Ambush").Transform.PointToWorld(Vector3.UnitZ * 2), Quaternion.Identity);
        game.RunUntil(() => Partner.Instance.KidnappingSystem.IsKidnapping, seconds: 15);

        // Whoever gives up and begins anew, perhaps in another save slot, gets the whole map.
        game.Health.Kill();
        game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30).Arrive();
        game.GoTo(Const.MainMapID).GoTo("Ch3_Map1");
        Assert.NotNull(game.TryObject("Warning"));
    }
}
