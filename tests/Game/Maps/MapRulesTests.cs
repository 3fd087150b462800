namespace Tests;

/// <summary>A map's clear time, progress, resources and secret points, and the state machine actions that query them.</summary>
public sealed class MapRulesTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public MapRulesTests() => SaveDataManager.Instance.CurrentSaveSlot = 0;

    public void Dispose() => _game.Dispose();

    static Map CurrentMap => Map.Current!;
    static UserData Slot => SaveDataManager.Instance.UserDataList[0];

    void Enter(string map, UserData.AreaProgressRecord? progress = null)
    {
        Slot.AreaProgress = progress;
        GameManager.Instance.ChangeMap(map);
        _game.Arrive();
    }

    [Fact]
    public void The_clear_time_is_capped_at_an_hour()
    {
        TestMaps.AddWithThreeAreas("Yard");
        Enter("Yard", new() { MapID = "Yard", AreaID = 1, ProgressTimeMs = 3_599_000 });
        _game.Run(seconds: 3);
        Assert.InRange(CurrentMap.GetClearTimeMs(), 3_599_900, 3_600_000);
    }

    [Fact]
    public void Progress_in_another_scene_of_a_map_leads_there()
    {
        TestMaps.Add("Yard", map => map._Areas =
        [
            map._Areas[0],
            map.Object.Child("Cellar").Add(new Area { _ID = 5, _MapID = "Cellar" }),
        ]);
        TestMaps.Add("Cellar", map => map._Areas[0]._ID = 5);
        var maps = Tables.Get<MapSO>("maps").Dic;
        foreach (var id in (string[])["Yard", "Cellar"])
            maps[id] = new MapSO.Data { Id = id, ChapterNo = 1, StartMapId = "Yard", IsSplitMap = true };

        Enter("Yard", new() { MapID = "Yard", AreaID = 5, ProgressTimeMs = 4000 });
        _game.RunUntil(() => CurrentMap?.MapID == "Cellar").Arrive();
        Assert.Equal(("Cellar", 5), (Slot.CurrentMap, CurrentMap.AreaProgressID));
        Assert.InRange(CurrentMap.GetClearTimeMs(), 4000, 6000);

        Slot.CurrentStartMap = "Yard";
        GameManager.Instance.ChangeMap("Yard", isRetry: true, 0, clearAreaProgressOnRetry: true);
        _game.Arrive();
        GameManager.Instance.ChangeMap(Const.MainMapID);
        _game.Arrive().ContinueFirstSlot("Yard");
        _game.Arrive();
        Assert.Equal("Yard", CurrentMap.MapID);
    }

    [Fact]
    public void A_maps_resources_are_removed_when_it_is_left()
    {
        _game.Expect("FROG");
        var hop = new AnimatorController("Hop");
        hop.Layer("Body").State("idle");
        var subtitles = new SubtitleSO();
        TestMaps.Add("Yard", map => map._MapResource = map.Object.Add(new MapResource
        {
            _PartnerAnimatorController = hop,
            _SoundResources = [new() { _List = [new() { Id = "FROG", AudioClips = [new AudioClip("FROG", 1, () => new float[1])] }] }],
            _SubtitleSO = subtitles,
        }));
        TestMaps.Add("Tower");
        foreach (var map in (string[])["Yard", "Tower"])
        {
            Enter(map);
            var isThere = map == "Yard";
            Assert.Equal((isThere, isThere, isThere),
                (Partner.Instance.Animator.Controller == hop, SubtitleManager.Instance.AdditionalSubtitleSO == subtitles,
                    SoundManager.Instance.Play2D("FROG") != null));
        }
    }

    [Fact]
    public void The_last_area_is_cleared_without_progress()
    {
        _game.Expect("次のエリアがない");
        TestMaps.AddWithThreeAreas("Yard");
        Enter("Yard");
        var machine = RunStateMachine(m =>
        {
            m.State("Clear", new ClearArea { AreaObject = CurrentMap._Areas[2].Object }).Then("Done");
            m.State("Done");
        });
        Assert.Equal("Done", machine.ActiveState);
        Assert.True(CurrentMap._Areas[2].IsCleared);
        Assert.Contains("SE_MAP_AREA_CLEAR_JINGLE", _game.Sounds);
        Assert.Null(Slot.AreaProgress);
        Assert.Single(_game.Errors);
    }

    [Fact]
    public void Secret_points_that_were_found_before_are_gone_however_late_they_appear()
    {
        SceneObject? hidden = null;
        TestMaps.Add("Yard", map => hidden = map.Object.Child("Cave", cave =>
        {
            cave.SetActive(false);
            cave.Child("Secret", s => s.Add(new SecretPoint { _ID = 7, _MeshRoot = s.Child("Target") }));
        }));
        Enter("Yard", new() { MapID = "Yard", SecretPoints = [7] });
        hidden!.SetActive(true);
        _game.Step(2);
        Assert.False(_game.Object("Secret/Target").Active);
    }

    [Fact]
    public void The_partner_talks_about_the_first_secret_point_and_once_on_a_later_one()
    {
        var heard = new List<string>();
        TestMaps.Add("Yard", map => map.Object.Child("Secret").Add<SecretPoint>(p => p._FlavorEventFSM = p.Object.Add<StateMachine>(m =>
        {
            m.State("Quiet");
            m.State("First", new Call(() => heard.Add("first")));
            m.State("More", new Call(() => heard.Add("more")));
            m.On("FIRST_SECRET_POINT", "First").On("MORE_SECRET_POINT_AFTER_CLEAR", "More");
        })));
        Enter("Yard");
        var point = _game.The<SecretPoint>();
        for (var i = 0; i < 2; i++) point.Obtain();
        Assert.Equal(["first"], heard);

        Slot.ConfirmGameCleared();
        for (var i = 0; i < 2; i++) point.Obtain();
        Assert.Equal(["first", "more"], heard);
        Assert.Equal([-1, -1, -1, -1], CurrentMap.GetObtainedSecretPoints());
    }

    [Fact]
    public void State_machines_can_wait_for_the_map_and_for_the_players_health()
    {
        TestMaps.AddWithThreeAreas("Yard");
        Enter("Yard", new() { MapID = "Yard", AreaID = 2 });
        var machine = RunStateMachine(m =>
        {
            m.State("Wait", new IsMapState { YesEvent = "READY" }).On("READY", "Route");
            m.State("Route", new IsAreaProgress { AreaID = 2, TrueEvent = "YES", FalseEvent = "NO" })
                .On("YES", "Weak").On("NO", "Lost");
            m.State("Weak", new HitPointMonitor
            {
                IsCheckHP = true,
                HPOperator = HitPointMonitor.Operator.LessThanOrEqual,
                HPThreshold = 40,
                HPEvent = "WEAK",
            }).On("WEAK", "Dead");
            m.State("Dead", new HitPointMonitor { IsCheckDeath = true, DeathEvent = "DEAD" }).On("DEAD", "Over");
            m.State("Over");
        });
        Assert.Equal("Weak", machine.ActiveState);
        foreach (var (damage, state) in (ReadOnlySpan<(int, string)>)[(50, "Weak"), (20, "Dead"), (100, "Over")])
        {
            Player.Instance.DamagePlayer(damage, HealthSystem.DamageSource.Gimmick);
            _game.Run(seconds: 0.6f);
            Assert.Equal(state, machine.ActiveState);
        }
    }

    StateMachine RunStateMachine(Action<StateMachine> build)
    {
        var machine = SceneObject.Create("Graph", o => o.Add<StateMachine>(build)).Get<StateMachine>()!;
        _game.Step(2);
        return machine;
    }
}
