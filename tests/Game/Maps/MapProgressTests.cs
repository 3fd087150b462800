namespace Tests;

/// <summary>Plays a map from its start to its result room, or to a death.</summary>
public sealed class MapProgressTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public MapProgressTests()
    {
        AddMaps();
        // The idle hand points at the floor.
        _game.LeftHand.AimAt("SafePoint");
    }

    public void Dispose() => _game.Dispose();

    static UserData Slot => SaveDataManager.Instance.UserDataList[0];
    static Map CurrentMap => Map.Current!;

    static void AddMaps()
    {
        TestMaps.AddWithThreeAreas("Yard");
        TestMaps.Add("Tower");
    }

    void OpenSlot() => _game.ContinueFirstSlot("Yard");

    void SendToFlow(params string[] events)
    {
        foreach (var name in events)
        {
            _game.Machine("Flow").Send(name);
            _game.Step();
        }
    }

    void AssertResult()
    {
        var room = _game.The<MapResultRoom>();
        _game.RunUntil(() => room.Object.Active && !ScreenFade.IsPlaying());
        Assert.Superset(new HashSet<string> { "04:10.0", "12,600" }, _game.Texts.ToHashSet());
        Assert.Equal((3, 2), (room._ScoreStarRenderers.Count(icon => icon.Shows("Star")),
            room._SecretPointRenderers.Count(icon => icon.Shows("Secret point"))));
    }

    [Theory]
    [InlineData("Secret2", "Goal")]
    [InlineData("Goal", "Secret2")]
    public void A_cleared_map_shows_its_result_also_after_a_restart(string first, string last)
    {
        Slot.CurrentMap = "Yard";
        Slot.CurrentStartMap = "Yard";
        Slot.AreaProgress = new UserData.AreaProgressRecord { MapID = "Yard", AreaID = 3, ProgressTimeMs = 250_000, SecretPoints = [1] };
        OpenSlot();
        _game.RunUntil(static () => Map.Current is { MapID: "Yard", CurrentState: Map.State.Entered });
        CurrentMap.SetClearTimePause(true);
        _game.Arrive();
        // A target may also be hit while the picture fades.
        SendToFlow(first, last);
        AssertResult();

        _game.Kill();
        AddMaps();
        OpenSlot();
        AssertResult();
        _game.RightHand.AimAt("Next").Press(Button.Trigger);
        _game.Arrive();
        Assert.Equal(("Tower", 12_600, 3, 2), (Slot.CurrentMap, Slot.CurrentScore, Slot.CurrentRank, Slot.CurrentSecretPoint));
    }

    void Die()
    {
        _game.Health.Kill();
        _game.RunUntil(static () => GameManager.Instance.CurrentMapData?.Id == "GameOver", seconds: 30).Arrive();
    }

    [Fact]
    public void After_a_death_the_game_goes_on_at_the_last_area_that_was_saved()
    {
        OpenSlot();
        _game.Arrive();
        Assert.Equal(new Vector3(0, 0, 10), CurrentMap._Areas[0].Transform.Position);
        SendToFlow("Secret1");
        _game.Run(seconds: 3);
        SendToFlow("Clear1", "Secret2");
        var saved = Slot.AreaProgress!.ProgressTimeMs;
        Assert.InRange(saved, 3000, 10_000);
        _game.Run(seconds: 2);

        Die();
        new MenuPlayer(_game, MenuDevice.Hands).Click("Restart", "RestartArea/FromArea");
        _game.RunUntil(static () => Map.Current is { MapID: "Yard", CurrentState: Map.State.Entered });

        Assert.InRange(CurrentMap.GetClearTimeMs(), saved - 1, saved);
        Assert.Equal((2, new Vector3(0, 0, 20)), (CurrentMap.AreaProgressID, Player.Instance.Transform.Position));
        Assert.Equal([(true, false), (false, true), (false, false)], CurrentMap._Areas.Select(a => (a.IsCleared, a.IsStarted)));
        Assert.Equal([1], CurrentMap.ObtainedSecretPoints);
        Assert.False(_game.Object("Secret1/Target").Active);
        Assert.True(_game.Object("Secret2/Target").Active);
    }

    [Fact]
    public void After_an_early_death_the_map_restarts_or_the_player_leaves()
    {
        OpenSlot();
        _game.Arrive();
        SendToFlow("Secret1");
        _game.Health.SetRegenerationActive(false);
        Die();
        new MenuPlayer(_game, MenuDevice.Hands).Click("Restart", "RestartMap/StartOver");
        _game.Arrive();
        Assert.Equal(("Yard", -1, 0), (CurrentMap.MapID, CurrentMap.AreaProgressID, CurrentMap.ObtainedSecretPoints.Count));
        Assert.True(_game.Health._HealthSystem._HasRegeneration, "Nobody heals any more");

        Die();
        _game.RightHand.AimAt("Title").Press(Button.Trigger);
        _game.Arrive();
        Assert.Equal(("Main", "Yard"), (CurrentMap.MapID, Slot.CurrentMap));
    }
}
