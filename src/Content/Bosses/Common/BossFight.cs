namespace Content;

/// <summary>
/// The flow of a boss map: entrance, fight, death, the scene after it, and the result. The win is saved at the death, and a game that is
/// resumed after it goes on with the scene.
/// </summary>
static class BossFight
{
    public static void Build(AreaBuilder area, BossEncounter encounter, string mapId)
    {
        var boss = encounter.Boss;
        var entrance = StoryScene.OnCue(area.Kit.Put("Entrance", default), encounter.Entrance).Spot;
        var victory = StoryScene.OnCue(area.Kit.Put("Victory", default), encounter.Victory).Spot;
        // The map is still fading in.
        entrance._UseStartFade = false;
        var aftermath = area.AddAftermath();

        var flow = area.Kit.Put("BossFight", default).Add<StateMachine>(m =>
        {
            m.State("Load", new IsMapState { YesEvent = "READY" }).On("READY", "Beaten?");
            m.State("Beaten?", new IsAreaProgress { AreaID = aftermath.ID, TrueEvent = "YES", FalseEvent = "NO" })
                .On("YES", "Resumed").On("NO", "Entrance");
            m.State("Resumed", new PauseClearTime { IsPause = true }, new Call(EndBattle), new Call(encounter.ShowBeaten)).Then("Victory");
            m.State("Entrance", new BossRunEnterMapProcess { Boss = boss.Object }, PlayMusic(encounter.Music),
                new EventSpotStartEvent { EventSpot = entrance }, new IsMapRetry { YesEvent = "RETRY" })
                .On("END", "Watched").On("SKIP", "Skipped").On("RETRY", "Retry");
            // A player who tries again has seen the entrance.
            m.State("Retry", new Call(entrance.SkipEvent)).On("SKIP", "Skipped");
            m.State("Watched", new BossOnAppearEventFinished { Boss = boss.Object }).Then("Fight");
            m.State("Skipped", new BossOnAppearEventFinished { Boss = boss.Object, IsSkipped = true }).Then("Fight");
            m.State("Fight", new Check(() => IsBeaten(boss)) { YesEvent = "BEATEN", EveryFrame = true })
                .On("BEATEN", "Death").On("DEBUG_KILL", "DebugKill");
            m.State("DebugKill", new BossDebugKill { Boss = boss }).Then("Fight");
            m.State("Death", new PauseClearTime { IsPause = true }, new Call(EndBattle),
                new ClearArea { AreaObject = area.Object, JingleId = "" }).On("VANISHED", "Victory");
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

    /// <summary>A last shot that lands after the player's own death wins nothing.</summary>
    static bool IsBeaten(BossBase boss) => (boss.IsDead || boss._DeathTimeline!.IsPlaying) && GameManager.Instance.GameHealth.IsAlive();
}
