namespace Content;

/// <summary>The flow of a boss map: entrance, fight, death, the scene after it, and the result.</summary>
static class BossFight
{
    /// <summary>Where the partner stands in the scene after the fight, facing the player.</summary>
    static readonly Vector3 PartnerMark = new(0, 0, 2.3f), FettersMark = new(0.8f, 0, 2.8f);

    public static void Build(AreaBuilder area, BossEncounter encounter, string mapId)
    {
        var boss = encounter.Boss;
        var entrance = BuildScene(area.Kit.Put("Entrance", default), encounter.Entrance);
        var victory = BuildScene(area.Kit.Put("Victory", default), encounter.Victory ?? BuildVictory(encounter));
        entrance._UseStartFade = false;
        entrance._OnSkip += encounter.OnEntranceSkipped;
        victory._OnStart += () => PlacePartner(area.Object.Transform);
        victory._OnSkip += () => ReturnPart(encounter);

        var flow = area.Kit.Put("BossFight", default).Add<StateMachine>(m =>
        {
            m.State("Load", new IsMapState { YesEvent = "READY" }).On("READY", "Entrance");
            m.State("Entrance", new BossRunEnterMapProcess { Boss = boss.Object }, PlayMusic(encounter.Music),
                new EventSpotStartEvent { EventSpot = entrance }).On("END", "Watched").On("SKIP", "Skipped");
            m.State("Watched", new BossOnAppearEventFinished { Boss = boss.Object }).Then("Fight");
            m.State("Skipped", new BossOnAppearEventFinished { Boss = boss.Object, IsSkipped = true }).Then("Fight");
            m.State("Fight", new IsBossBeaten { Boss = boss, YesEvent = "BEATEN", EveryFrame = true }).On("BEATEN", "Death");
            m.State("Death", new PauseClearTime { IsPause = true }, new Call(EndBattle)).On("VANISHED", "Victory");
            m.State("Victory", PlayMusic("BGM_RESULT"), new EventSpotStartEvent { EventSpot = victory })
                .On("END", "Leave").On("SKIP", "Leave");
            m.State("Leave", new DetermineMapClearScoreAndRank(), ChangeToNextMap(mapId));
        });
        foreach (var scene in new[] { entrance, victory })
        {
            scene._OnEnd += _ => flow.Send("END");
            scene._OnSkip += () => flow.Send("SKIP");
        }
        boss._DeathTimeline!.Stopped += () => flow.Send("VANISHED");
    }

    /// <summary>An event spot without a trigger, which plays a sequence with subtitles forced on.</summary>
    static EventSpot BuildScene(SceneObject o, Sequence sequence) => o.Add<EventSpot>(spot =>
    {
        var scene = o.Child("Scene");
        scene.Add(new Director { Sequence = sequence, PlayOnActivate = true });
        spot._EventFSM = scene.Add<StateMachine>(m =>
        {
            m.State("Play", new WaitTime { Seconds = sequence.Duration + Clock.Step }).Then("End");
            m.State("End", new EventSpotEndEvent { EventSpot = spot });
        });
        spot._OnStart = () => ForceSubtitles(true);
        spot._OnEnd = _ => ForceSubtitles(false);
        spot._OnSkip = () => ForceSubtitles(false);
    });

    static Sequence BuildVictory(BossEncounter encounter)
    {
        const float FlightSeconds = 3.5f;
        var light = encounter.Boss._LightBall!;
        var sequence = new Sequence("Victory").WithDuration(FlightSeconds + 5).Signal(FlightSeconds, () =>
        {
            light.GoOut();
            BossSound.Play("SE_BOSS_PART_RETURN", light.Transform);
            ReturnPart(encounter);
            Partner.Instance.Animator?.SetTrigger($"Recover_{encounter.ReturnedPart}");
        });
        sequence.Track<CurveTrack>().At(0, FlightSeconds, light.FlyTo(() => Partner.Instance.Transform.PointToWorld(new(0, 0.7f, 0.2f)), FlightSeconds));
        if (encounter.VictoryLine is { } line)
            sequence.Signal(FlightSeconds + 1.5f, () => Partner.Instance.VocalizationController?.PlayVoice(line));
        return sequence;
    }

    static void ReturnPart(BossEncounter encounter)
    {
        if (encounter.ReturnedPart != 0) Partner.Instance.CurrentModelBinding.ChangeRecoverPartsState(encounter.ReturnedPart, true, false);
    }

    static void PlacePartner(Transform area)
    {
        var rotation = area.Rotation * Maths.Euler(0, 180, 0);
        Partner.Instance.Teleport(area.PointToWorld(PartnerMark), rotation, area.PointToWorld(FettersMark), rotation);
    }

    /// <summary>Shots still in the air must not turn the victory into a defeat. The next map ends the invincibility.</summary>
    static void EndBattle()
    {
        const float MusicFadeSeconds = 3;
        GameManager.Instance.GameHealth.SetInvincibleMode(true);
        Map.Current!.StopBGM(MusicFadeSeconds);
    }

    static ChangeMap ChangeToNextMap(string mapId) => mapId == Const.LastMapID
        ? new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Ending }
        : new ChangeMap { MapName = MapRecipes.NextMapId(MapRecipes.All.First(r => r.Id == mapId)) };

    static Call PlayMusic(string id) => new(() => Map.Current!.PlayBGM(id, Map.Current._BGMVolume, isLoop: true));

    static void ForceSubtitles(bool isForced) => GameManager.Instance.SubtitleController.SetForcedEnabled(isForced);

    /// <summary>A last shot that lands after the player's own death wins nothing.</summary>
    sealed class IsBossBeaten : TestAction
    {
        public BossBase Boss = null!;

        protected override bool Test() =>
            (Boss.IsDead || Boss._DeathTimeline!.IsPlaying) && GameManager.Instance.GameHealth.IsAlive();
    }
}
