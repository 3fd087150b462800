namespace Tests;

public sealed class StorySceneTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    /// <summary>With subtitles off, only a scene that forces them shows any.</summary>
    public StorySceneTests()
    {
        SaveDataManager.Instance.SystemData.EnableSubtitle = false;
        GameManager.Instance.SubtitleController.SetEnabled(false);
    }

    public void Dispose() => _game.Dispose();

    static EventSpot? ActiveSpot => Map.Current?.EventSpotManager?.ActiveEventSpot;
    static SubtitleObject Subtitle => GameManager.Instance.SubtitleController._SubtitleObject;
    static HandDevice.Functions HandFunctions => Player.Instance._RightHandDevice!.EffectiveFunctionMask;

    /// <summary>The frames at which a scene is interrupted: the first few, then a sample.</summary>
    static IEnumerable<int> FramesUpTo(float seconds)
    {
        var last = (int)(seconds / Clock.Step);
        var stride = RunLength.Of(brief: last / 4, full: 7);
        return new[] { 0, 1, 25 }.Concat(Enumerable.Range(1, last / stride).Select(i => i * stride));
    }

    void WaitForMap(string id) => _game.RunUntil(() => Map.Current?.MapID == id, seconds: 45).Arrive();

    void PauseBriefly()
    {
        Framework.Instance.SetPause(true, Framework.PauseType.General);
        _game.Step(5);
        Framework.Instance.SetPause(false, Framework.PauseType.General);
    }

    void AssertNothingIsLeftBehind(HandDevice.Functions hands)
    {
        _game.RunUntil(() => ActiveSpot == null, seconds: 30).Run(seconds: 1.5f);
        Assert.Equal((hands, Color.Clear), (HandFunctions, ScreenFade.Instance.CurrentColor));
        Assert.True(Player.Instance.Rigidbody!.DetectCollisions);
        Assert.InRange(Player.Instance.Rigidbody.Velocity.Y, -0.3f, 0.3f);
        Assert.False(Subtitle.IsEnabled && !Subtitle.IsShowing());
        Assert.DoesNotContain(Player.Instance._LinkFadeOutEffects, effect => effect.Active);
        Assert.DoesNotContain(_game.All<Director>(), director => director.IsPlaying && director.Name is ("Timeline" or "SparkFlight"));
        Assert.DoesNotContain(Scenes.All, scene => scene.Name.StartsWith("Movie_"));
    }

    [Fact]
    public void The_prologue_leads_to_the_meeting_where_she_is_in_view_and_subtitled_for_every_line()
    {
        _game.UseDesktopControls();
        _game.ContinueFirstSlot(Const.OpeningMapID);
        var subtitles = new List<string>();
        _game.RunUntil(() => ActiveSpot?.Name == "Meeting", seconds: 30).RunUntil(() =>
        {
            if (Subtitle._TextMesh.IsShown && !subtitles.Contains(Subtitle.CurrentText)) subtitles.Add(Subtitle.CurrentText);
            var eyes = Camera.Main!.Transform;
            if (Partner.Instance.VocalizationController!.IsPlaying())
                Assert.InRange(Maths.Angle(eyes.Forward, Partner.Instance.NeckTransform!.Position - eyes.Position), 0, 20);
            return ActiveSpot == null;
        }, seconds: 20);

        Assert.Contains("BGM_MOVIE_PROLOGUE", _game.Sounds);
        Assert.Equal(["Nobody comes here any more…", "Oh… Master's gloves?", "I can't move this weight.", "But I have to reach the kiln.",
            "Then carry me."], subtitles);
    }

    [Fact]
    public void The_meeting_comes_back_until_it_has_been_seen_however_the_player_leaves_it()
    {
        _game.ContinueFirstSlot(Const.OpeningMapID);
        foreach (Action leave in (Action[])[() => _game.Kill(), () => _game.Quit(), () => _game.GoTo(Const.MainMapID)])
        {
            _game.RunUntil(() => ActiveSpot?.Name == "Meeting", seconds: 30).Run(seconds: 4);
            leave();
            _game.ContinueFirstSlot(Const.FirstMapID);
        }
        _game.RunUntil(() => ActiveSpot != null, seconds: 30);
        ActiveSpot!.SkipEvent();
        _game.RunUntil(() => ActiveSpot == null).Step(2).Kill().ContinueFirstSlot(Const.FirstMapID);
        WaitForMap(Const.FirstMapID);
        _game.Run(seconds: 1);
        Assert.Null(ActiveSpot);
    }

    /// <summary>The sign tells a new player to hold the button on the ball, which he may do while she still speaks.</summary>
    [Fact]
    public void A_hold_that_outlasts_a_scene_catches_what_it_points_at_and_signs_wait_for_its_end()
    {
        _game.GoTo(Const.FirstMapID);
        var controls = _game.UseDesktopControls();
        var sign = _game.The<TextMesh>("Plaque");
        var fetters = Partner.Instance.Fetters;
        _game.The<EventSpot>("Meeting").StartEvent(restart: false);
        _game.Run(seconds: 1);
        Assert.False(sign.IsShown);
        controls.Set(KeyCode.MouseLeft, true);
        _game.RunUntil(() =>
        {
            _game.TurnTo(fetters.Transform.Position + Vector3.UnitY * 0.2f);
            Assert.False(fetters.Grabbable.IsBeingGrabbed && (ActiveSpot != null || ScreenFade.HidesPicture));
            return fetters.Grabbable.IsBeingGrabbed;
        }, seconds: 5);
        Assert.True(sign.IsShown);
    }

    [Fact]
    public void The_menu_does_not_open_while_a_skipped_scene_keeps_the_picture_black()
    {
        _game.GoTo(Const.FirstMapID);
        _game.UseDesktopControls();
        var spot = _game.The<EventSpot>("Meeting");
        spot.StartEvent(restart: false);
        _game.Run(seconds: 1);
        spot.SkipEvent();
        var presses = 0;
        for (; !Player.Instance._PlayerOption.IsOpen(); presses++) _game.Press(KeyCode.Escape, frames: 1);
        Assert.True(presses > 10 && !ScreenFade.HidesPicture);
    }

    [Fact]
    public void A_boss_drowns_the_music_only_while_it_roars()
    {
        AudioSource music = null!;
        Audio.Started += source => music = source.Clip!.Name.StartsWith("BGM", StringComparison.Ordinal) ? source : music;
        _game.GoTo("Ch2_Map5").RunUntil(() => ActiveSpot != null);
        var volume = music.Volume;
        _game.RunUntil(() => music.Volume < volume / 2).RunUntil(() => music.Volume == volume, seconds: 4);
    }

    [Fact]
    public void Whoever_leaves_the_map_during_a_scene_gets_no_more_subtitles()
    {
        _game.ContinueFirstSlot(Const.OpeningMapID);
        _game.RunUntil(() => ActiveSpot?.Name == "Meeting" && Subtitle.IsEnabled, seconds: 30);
        _game.GoTo(Const.FirstMapID);
        Assert.False(Subtitle.IsEnabled);
    }

    [Theory]
    [InlineData(Const.FirstMapID, "Meeting", 19)]
    [InlineData("Test_Gimmicks", "StageStation/Spot", 11)]
    public void A_scene_paused_and_skipped_at_any_frame_leaves_nothing_behind_and_plays_whole_afterwards(string map, string name,
        float seconds)
    {
        _game.GoTo(map).Run(seconds: 1);
        var hands = HandFunctions;
        var spot = _game.The<EventSpot>(name);
        // The player stays for minutes, and the gesture, subtitle or menu of a hint would look like a leftover of the scene.
        foreach (var hint in _game.All<StateMachine>().Where(m => m.Object.Name is "Hint" or "MagnetHelp")) hint.Object.SetActive(false);
        var firstRun = PlayWhole();
        foreach (var frame in FramesUpTo(seconds))
        {
            spot.StartEvent(restart: false);
            _game.Step(frame);
            PauseBriefly();
            if (spot.IsRunning) spot.SkipEvent();
            Settle();
            Assert.DoesNotContain(Partner.Instance.Animator.Parameters, p => p.Name.StartsWith("VoAction_") && p.Kind == ParameterKind.Bool
                && Partner.Instance.Animator.GetBool(p.Name));
        }
        Assert.Equal(firstRun, PlayWhole());

        // The scene's own sounds, and the subtitles that it showed.
        List<string> PlayWhole()
        {
            var before = _game.Sounds.Count;
            var texts = new List<string>();
            spot.StartEvent(restart: false);
            _game.RunUntil(() =>
            {
                if (Subtitle._TextMesh.IsShown) texts.Add(Subtitle.CurrentText);
                return !spot.IsRunning;
            }, seconds: 21);
            string[] own = ["VO_MEETING", "VO_STAGE", "SE_STAGE", "SE_MAP_LAMP", "BGM_"];
            List<string> seen = [.. _game.Sounds.Skip(before).Where(id => own.Any(id.StartsWith)), .. texts.Distinct()];
            Settle();
            return seen;
        }

        void Settle()
        {
            AssertNothingIsLeftBehind(hands);
            Assert.True(SoundManager.Instance.IsPlaying(Map.Current!.BGMHandle));
            Player.Instance.WarpTo(spot.Transform.PointToWorld(new(0, 0, -2)), spot.Transform.Rotation);
            _game.Run(seconds: 3);
        }
    }

    [Fact]
    public void A_movie_skipped_at_any_frame_stays_black_and_moves_on()
    {
        var hands = HandFunctions;
        foreach (var frame in FramesUpTo(25))
        {
            GameManager.Instance.ChangeMap(Const.CreditMapID);
            _game.RunUntil(() => ActiveSpot != null).Step(frame);
            PauseBriefly();
            ActiveSpot?.SkipEvent();
            _game.RunUntil(() => Map.Current?.MapID != Const.CreditMapID || GameManager.Instance.IsLoading, seconds: 1).RunUntil(() =>
            {
                Assert.Equal(1, ScreenFade.Instance.CurrentColor.A);
                return Map.Current?.MapID == Const.MainMapID;
            });
            WaitForMap(Const.MainMapID);
            AssertNothingIsLeftBehind(hands);
        }
    }

    [Theory]
    [InlineData(false, "VO_ENDING_Stay_01", "BGM_MOVIE_STAY")]
    [InlineData(true, "VO_ENDING_Eyes_01", "BGM_MOVIE_LEAVE")]
    public void Each_ending_has_its_own_words_and_movie_and_can_be_skipped_by_holding_the_trigger(bool isOther, string words, string music)
    {
        GameManager.Instance.SetPreviousAnotherEnding(isOther);
        _game.GoTo(Const.EndingMapID).RunUntil(() => ActiveSpot != null).Step();
        HoldTriggerWhileItFadesIn();
        _game.RunUntil(() => _game.Sounds.Contains(music), seconds: 15);
        Assert.Contains(words, _game.Sounds);
        Assert.True(_game.Object("SkipHint").Get<TextMesh>()!.IsShown);
        HoldTriggerWhileItFadesIn();
        Assert.False(GameManager.Instance.IsLoading);

        _game.RightHand.Hold(Button.Trigger);
        _game.RunUntil(() => GameManager.Instance.IsLoading, seconds: 3);
        WaitForMap(Const.ClearMapID);

        // A press doesn't skip what can't be seen yet.
        void HoldTriggerWhileItFadesIn()
        {
            _game.RightHand.Hold(Button.Trigger);
            _game.Run(seconds: 3).RightHand.Release(Button.Trigger);
            _game.Step();
        }
    }

    [Fact]
    public void Faces_turn_with_the_words()
    {
        _game.GoTo(Const.EndingMapID).RunUntil(() => _game.Sounds.Contains("VO_ENDING_Stay_01"), seconds: 15);
        var her = Partner.Instance.Animator.Get<FigureFace>()!;
        _game.RunUntil(() => her.Pose.Smile < -0.4f, seconds: 0.5f).RunUntil(() => her.Pose.Smile > 0.6f, seconds: 2);
        Assert.True(Partner.Instance.VocalizationController!.IsPlaying());

        _game.GoTo("Ch3_Map1").The<EventSpot>("Warning").StartEvent(restart: false);
        _game.RunUntil(() => _game.Sounds.Contains("VO_WARNING_SitStill_01"));
        var his = _game.Object("Sabi/Model").Get<FigureFace>()!;
        _game.RunUntil(() => his.Pose is { Smile: < -0.2f, BrowTilt: < -0.5f, Open: > 0.5f }, seconds: 1);
    }

    [Fact]
    public void The_ending_earns_its_trophy_and_holds_the_last_result_until_after_the_movie()
    {
        _game.GoTo(Const.FirstMapID);
        Map.Current!.DetermineMapClearScoreAndRank();
        SceneObject.Create("Goal")
            .Add<StateMachine>(m => m.State("Leave", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Ending }));
        WaitForMap(Const.EndingMapID);
        _game.RunUntil(() => _game.Texts.Any(text => text.Contains("The Story Told")), seconds: 3);

        _game.RunUntil(() => _game.The<MapResultRoom>().Object.Active, seconds: 40);
        Assert.Contains("BGM_MOVIE_STAY", _game.Sounds);
        Assert.False(SaveDataManager.Instance.GetCurrentUserData()!.TempIsEnding);
    }

    [Fact]
    public void The_stage_show_moves_its_props_every_time_the_player_steps_on_the_ring()
    {
        var spot = _game.GoTo("Test_Gimmicks").The<EventSpot>("StageStation/Spot");
        var spark = _game.Object("StageStation/Firefly");
        var hand = _game.Object("Conjurer").Transform.Find(FigureSide.Right.Weapon)!;
        for (var show = 0; show < 2; show++)
        {
            Player.Instance.WarpTo(spot.Transform.Position, Quaternion.Identity);
            _game.RunUntil(() => spot.IsRunning).RunUntil(() => Vector3.Distance(spark.Transform.Position, hand.Position) < 0.05f);
            _game.RunUntil(() => !spark.Active);
            Assert.InRange(Vector3.Distance(_game.Object("Wick").Transform.Position, spark.Transform.Position), 0, 0.001f);
            _game.RunUntil(() => !spot.IsRunning);
            Assert.Equal(1, _game.Object("StageStation/Curtain").Transform.LocalScale.Y, 1);
            Assert.InRange(Vector3.Distance(spot.Transform.Position, Player.Instance.Transform.Position), 1.8f, 2.2f);
            _game.RunUntil(() => spark.Active);
        }
    }

    [Fact]
    public void A_scene_on_a_ring_starts_when_stepped_on_lets_another_character_speak_and_opens_its_door()
    {
        _game.GoTo(Const.FirstMapID);
        var other = SceneObject.Create("Other", o => o.Transform.Position = new(-2, 1.4f, 2));
        var voice = other.Add(new VocalizationController { SoundAgent = other.Add<SoundAgent>() });
        var door = _game.Machine("Area1/Door");
        SceneObject.Create("Story", o => StoryScene.OnRing(o, s => s.LookAt(other).Say(voice, "VO_STAGE_Watch_01").Activate(door.Object)));
        Player.Instance.WarpTo(Vector3.Zero, Quaternion.Identity);

        _game.RunUntil(() => voice.IsPlaying()).Run(seconds: 0.5f);
        Assert.Contains("Now watch closely!", _game.Texts);
        Assert.Equal("Off", door.ActiveState);
        _game.RunUntil(() => ActiveSpot == null);
        Assert.NotEqual("Off", door.ActiveState);
    }

    [Fact]
    public void A_lasting_change_happens_once_whether_the_scene_is_watched_or_skipped()
    {
        _game.GoTo(Const.FirstMapID);
        var changes = "";
        StoryScene scene = null!;
        SceneObject.Create("Story", o =>
            scene = StoryScene.OnCue(o, s => s.Do(() => changes += "a").FadeOut().Do(() => changes += "b").FadeIn()));
        var hands = HandFunctions;
        foreach (var skipAfter in (float[])[0.1f, 1.6f, 9])
        {
            scene.Spot.StartEvent(restart: false);
            _game.Run(skipAfter);
            if (scene.Spot.IsRunning) scene.Spot.SkipEvent();
            AssertNothingIsLeftBehind(hands);
        }
        Assert.Equal("ababab", changes);
    }
}
