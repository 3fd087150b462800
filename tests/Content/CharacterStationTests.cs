namespace Tests;

public sealed class CharacterStationTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Gimmicks");

    public void Dispose() => _game.Dispose();

    /// <summary>Puts player and partner on the station's isle, just before the bridge to it.</summary>
    DesktopScriptedPlayer Visit(string station)
    {
        var root = _game.Object(station).Transform;
        Player.Instance.Transform.Position = root.PointToWorld(new(0, 0, -6));
        Partner.Instance.Teleport(root.PointToWorld(new(-0.8f, 0, 2)), root.Rotation, root.PointToWorld(new(0.4f, 0, 2)), root.Rotation);
        var bot = new DesktopScriptedPlayer(_game) { Area = station };
        bot.Wait(1);
        bot.GoTo(station, ahead: -0.5f);
        return bot;
    }

    [Fact]
    public void The_goal_opens_by_its_lever_and_can_be_finished()
    {
        var bot = Visit("GoalStation");
        bot.Use("Lever");
        Assert.Contains("SE_MAP_UNLOCK_GOAL_JINGLE", _game.Sounds);
        bot.PullIn("Fetters");
        bot.FinishAtGoal();
        Assert.Equal("Done", _game.Machine("GoalStation/Graph").ActiveState);
    }

    [Fact]
    public void The_thorns_wound_and_she_heals_after_the_chosen_wait()
    {
        var bot = Visit("CureStation");
        bot.Use("Lever");
        bot.GoTo("Thorns");
        bot.Wait(() => !_game.Health.IsHealthy);
        bot.GetCured();
        Assert.Contains(_game.Sounds, id => id.StartsWith("VO_P0001_CureBegin", StringComparison.Ordinal));
    }

    [Fact]
    public void The_greeter_waves_until_the_visitor_leaves()
    {
        var bot = Visit("GreeterStation");
        var greeter = _game.The<NPC>("Greeter").GetAnimator()!;
        bot.GoTo("Plate");
        bot.Wait(() => greeter.Current().IsNamed("talkWaveLoop"), 3);
        bot.GoTo("GreeterStation", right: 0.5f);
        bot.Wait(() => greeter.Current().IsNamed("idle"), 3);
    }
}
