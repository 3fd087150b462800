namespace Tests;

public sealed class Chapter5Map1Walkthrough() : Walkthrough(Chapter5Map1.Recipe, Mouth, Head, Saddle)
{
    /// <summary>Otherwise the player could do the watching alone.</summary>
    [Theory]
    [InlineData("Area2", "Watcher", "GreatHead/Gong")]
    [InlineData("Area3", "WatcherPlate", "UpperPlate")]
    public void No_place_has_a_view_of_both(string area, string first, string second)
    {
        using var game = GameDriver.Enter(Recipe.Id);
        SceneObject[] targets = [game.Object($"{area}/{first}"), game.Object($"{area}/{second}")];
        var views = new int[targets.Length];
        for (var x = -14f; x <= 14; x += 0.5f)
            for (var z = -6f; z <= 42; z += 0.5f)
            {
                var spot = game.Object(area).Transform.PointToWorld(new(x, 1, z));
                if (!NavMesh.Sample(spot, 2, Player.Instance.NavMeshQueryFilter, out var ground)) continue;
                var seen = Array.ConvertAll(targets, target => IsInView(target, ground.Position + Vector3.UnitY * 1.6f));
                Assert.False(seen[0] && seen[1], $"Both are seen from {x}, {z}.");
                for (var i = 0; i < seen.Length; i++) views[i] += seen[i] ? 1 : 0;
            }
        Assert.DoesNotContain(0, views);

        static bool IsInView(SceneObject target, Vector3 eyes)
        {
            var point = target.Transform.Position + Vector3.UnitY * Watcher.EyeHeight;
            return !PhysicsUtils.LinecastNonAlloc(eyes, point, out var hit, 1 << Const.LayerDefault)
                || Vector3.Distance(hit.Point, point) < 0.7f;
        }
    }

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

    static void Head(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", right: 9, ahead: 9);
        player.GoTo("PlayerStart", right: 9, ahead: 24);
        player.PutDown("WatchSeat/Seal");
        // Long enough for a hint, which must not turn her away from the statue.
        player.Wait(seconds: 18);
        player.GoTo("PlayerStart", ahead: 6);
        Assert.Equal("On", player.StateOf("GreatHead"));
        player.Shoot("Charger", "GreatHead/Gong/Disc");
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: 1, ahead: 29);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Saddle(ScriptedPlayer player)
    {
        player.PutDown("WatchSeat/Seal");
        player.GoTo("Lever", right: 0.8f, ahead: -2);
        for (var tries = 0; player.StateOf("WatcherPlate") != "On"; tries++)
        {
            Assert.True(tries < 2, "The statue doesn't walk its round.");
            player.Use("Lever");
            player.Wait(seconds: 3);
            player.Use("Lever");
            player.Wait(seconds: 1);
        }

        // Up to the other statue, away from it, and back.
        foreach (var right in (float[])[6, 11, 6])
        {
            player.GoTo("UpperPlate", right, ahead: -3);
            player.Wait(seconds: 2);
        }
        Assert.Equal(("On", "On"), (player.StateOf("WatcherPlate"), player.StateOf("UpperPlate")));
        player.GoTo("PlayerStart", right: 6, ahead: 8);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
