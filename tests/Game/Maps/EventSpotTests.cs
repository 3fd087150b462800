using static Game.HandDevice;

namespace Tests;

/// <summary>A map with a two-second event that plays a looping sound and a voice line, and can be skipped.</summary>
public sealed class EventSpotTests : IDisposable
{
    static readonly Vector3 SpotPosition = new(3, 0, 4);

    readonly GameDriver _game = GameDriver.Boot();
    readonly List<string> _callbacks = [];

    public EventSpotTests()
    {
        SoundManager.Instance.AddSoundResource(new SoundResourceSO
        {
            _List = [Sound("WIND"), Sound("HUM"), Sound("CALL", Const.SoundGroup.Voice)],
        });

        static SoundResourceSO.Data Sound(string id, Const.SoundGroup group = Const.SoundGroup.SE) =>
            new() { Id = id, Group = group, AudioClips = [new AudioClip(id, 1, () => new float[1])] };
    }

    public void Dispose() => _game.Dispose();

    static Map CurrentMap => Map.Current!;
    static Functions Hands => Player.Instance.RightHandDevice.EffectiveFunctionMask;
    EventSpot Spot => _game.The<EventSpot>();

    void Enter(Action<EventSpot>? set = null, Action<Map>? setMap = null)
    {
        TestMaps.Add("Stage", map =>
        {
            map._EnvironmentSEID = "WIND";
            map._MapSettings.EventSpotManager!._EventSkipCtrl = SkipPrompt.Build(map.Object);
            map.Object.Child("Spot", o =>
            {
                o.Transform.SetPose(SpotPosition, Maths.Euler(0, 90, 0));
                var spot = EventSpotBuilder.Build(o, (m, s) =>
                {
                    m.State("Play", new Call(PlaySounds), new WaitTime { Seconds = 2 }).Then("End");
                    m.State("End", new Call(StopSounds), new EventSpotEndEvent { EventSpot = s });
                });
                spot._OnStart = () => _callbacks.Add("start");
                spot._OnEnd = _ => _callbacks.Add("end");
                spot._OnSkip = () => _callbacks.Add("skip");
                set?.Invoke(spot);
            });
            setMap?.Invoke(map);
        });
        GameManager.Instance.ChangeMap("Stage");
        _game.Arrive();
        _callbacks.Clear();
    }

    static void PlaySounds()
    {
        SoundManager.Instance.Play2D("HUM", isLoop: true);
        SoundManager.Instance.Play2D("CALL", isLoop: true);
    }

    static void StopSounds()
    {
        SoundManager.Instance.StopByGroup(Const.SoundGroup.Voice);
        SoundManager.Instance.StopByGroup(Const.SoundGroup.SE, excludeHandles: [CurrentMap.EnvironmentSEHandle!.Value]);
    }

    /// <summary>The event has ended, and the view, hands, fetters, sounds and clear timer are back to normal.</summary>
    void AssertOver(string when = "")
    {
        _game.Run(seconds: 0.2f);
        _game.RunUntil(() => !ScreenFade.IsPlaying());
        Assert.True(ScreenFade.Instance.CurrentColor.A == 0, $"The view stays dark {when}");
        Assert.True(Hands == (Functions)(-1), $"The hands are left with {Hands} {when}");
        Assert.True(Partner.Instance.Fetters!.Grabbable.IsEnabled, $"The fetters can't be taken {when}");
        Assert.True(SoundManager.Instance.GetLoopSoundHandles([]) == 1, $"It can still be heard {when}");
        Assert.True(!Spot.IsRunning && !CurrentMap.IsClearTimePaused() && !_game.Object("Scene").Active, $"It goes on {when}");
        Assert.Null(CurrentMap.EventSpotManager!.ActiveEventSpot);
    }

    [Fact]
    public void An_event_moves_and_restricts_the_player_and_restores_everything_afterwards()
    {
        Enter(s => s._AllowPlayerActionMask = EventSpot.PlayerActions.Turn | EventSpot.PlayerActions.HoldDevice);
        Player.Instance.Transform.Position = SpotPosition + new Vector3(0.4f, 0, 0);
        _game.RunUntil(() => _callbacks.Count > 0);
        Spot.StartEvent(restart: false);
        Assert.Equal((SpotPosition, true), (Player.Instance.Transform.Position, CurrentMap.IsClearTimePaused()));
        Assert.Equal(Functions.Turn | Functions.HoldDevice | Functions.ClosedHand | Functions.HandMesh, Hands);
        Assert.InRange(Player.Instance.Transform.Euler.Y, 89.9f, 90.1f);
        Assert.False(Partner.Instance.Fetters!.Grabbable.IsEnabled);

        var time = CurrentMap.GetClearTimeMs();
        _game.Run(seconds: 1.5f);
        Assert.Equal((true, time), (Spot.IsRunning, CurrentMap.GetClearTimeMs()));
        _game.Run(seconds: 1);
        AssertOver();
        Assert.Equal(["start", "end"], _callbacks);
    }

    [Fact]
    public void An_event_leaves_alone_what_others_keep_the_partner_from()
    {
        Enter();
        var partner = Partner.Instance;
        IDisposable[] holds =
        [
            partner.Fetters.HoldPointing(this), partner.HoldTurning(this), partner.KidnappingSystem.Hold(this),
            partner.BackgroundTalkController.Hold(this),
        ];
        Spot.StartEvent(restart: false);
        _game.Run(seconds: 4);
        Assert.False(Spot.IsRunning || partner.Fetters.Grabbable.IsEnabled || partner.CanTurnToPlayer
            || partner.KidnappingSystem.EnableKidnappingTimer || partner.BackgroundTalkController.EnableTalk);
        foreach (var hold in holds) hold.Dispose();
        Assert.True(partner.Fetters.Grabbable.IsEnabled && partner.BackgroundTalkController.EnableTalk);
    }

    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, true)]
    [InlineData(false, true, false)]
    public void Stopped_at_any_moment_an_event_leaves_nothing_behind(bool isSkipped, bool fadesAtStart, bool fadesAtStop)
    {
        Enter(s =>
        {
            s._UseStartFade = fadesAtStart;
            s._UseSkipFade = fadesAtStop;
            s._UseEndFade = fadesAtStop;
            s._OnEnd = _ => StopSounds();
        });
        const int EventFrames = 200;
        for (var frame = 0; frame < EventFrames; frame += RunLength.Of(brief: 13, full: 1))
        {
            Spot.StartEvent(restart: false);
            _game.Step(frame);
            if (isSkipped) Spot.SkipEvent();
            else Spot.EndEvent(restart: false);
            _game.Run(seconds: 1.2f);
            AssertOver($"when stopped in frame {frame}");
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(30)]
    [InlineData(90)]
    public void A_map_change_during_an_event_leaves_nothing_behind(int frames)
    {
        Enter();
        Spot.StartEvent(restart: false);
        _game.Step(frames);
        GameManager.Instance.ChangeMap("Stage", isRetry: true, 0, clearAreaProgressOnRetry: false);
        _game.Arrive();
        _game.Run(seconds: 1);
        AssertOver($"after {frames} frames");
    }

    [Theory]
    [InlineData(0.1f, "fades out")]
    [InlineData(0.5f, "fades in")]
    public void A_press_from_before_the_scene_is_seen_does_not_skip_it(float seconds, string meanwhile)
    {
        Enter();
        CurrentMap.EventSpotManager!._EventSkipCtrl.HoldingTime = 1;
        Spot.StartEvent(restart: false);
        _game.Run(seconds);
        Assert.True(ScreenFade.IsPlaying(), $"The picture no longer {meanwhile}");
        _game.RightHand.Hold(Button.Trigger);
        _game.RunUntil(() => !Spot.IsRunning);
        Assert.Equal(["start", "end"], _callbacks);
    }

    [Fact]
    public void A_long_press_skips_once()
    {
        Enter(s => s._StartFadeInTime = 0);
        Spot.StartEvent(restart: false);
        _game.RunUntil(() => _callbacks.Count > 0);
        var prompt = _game.Object("SkipPrompt");
        _game.LeftHand.Hold(Button.Trigger);
        _game.Run(seconds: 0.2f);
        Assert.False(prompt.Active);
        _game.Run(seconds: 0.925f);
        Assert.Contains("Hold to skip: Right click", _game.Texts);
        Assert.InRange(_game.Object("SkipPrompt/Gauge").Transform.LocalScale.X, 0.48f, 0.52f);
        _game.Run(seconds: 0.8f);
        Assert.Equal(["start"], _callbacks);

        _game.Run(seconds: 2.5f);
        Assert.Equal(["start", "skip"], _callbacks);
        Assert.False(prompt.Active);
        AssertOver();
    }

    [Theory]
    [InlineData("")]
    [InlineData("skip")]
    [InlineData("end")]
    public void A_map_may_open_with_an_event_that_fades_in(string atOnce)
    {
        Enter(s => s._UseSkipFade = false, map =>
        {
            map.AllowFadeInOnEnterMap = false;
            map._Areas[0]._StartEvent = () =>
            {
                Spot.StartEvent(restart: false);
                map._MapSettings.EventSpotManager!.CanSkipEventWithLongPress = false;
                if (atOnce == "skip") Spot.SkipEvent();
                if (atOnce == "end") Spot.EndEvent(restart: false);
            };
        });
        if (atOnce == "")
        {
            Assert.Equal((Color.Black, 0), (ScreenFade.Instance.CurrentColor, _callbacks.Count));
            _game.RunUntil(() => _callbacks.Count > 0);
            Assert.False(CurrentMap.EventSpotManager!.CanSkipEventWithLongPress);
            Spot.SkipEvent();
        }
        AssertOver();
    }

    [Fact]
    public void An_event_that_restarts_when_skipped_can_be_skipped_again()
    {
        Enter(s => s._UseSkipFade = false);
        Spot._OnSkip = () =>
        {
            _callbacks.Add("skip");
            if (_callbacks.Count < 3) Spot.StartEvent(restart: false);
        };
        for (var time = 1; time <= 2; time++)
        {
            if (time == 1) Spot.StartEvent(restart: false);
            _game.RunUntil(() => _callbacks.Count(t => t == "start") == time);
            Assert.True(CurrentMap.IsClearTimePaused());
            Spot.SkipEvent();
        }
        _game.Run(seconds: 1.5f);
        Assert.Equal(["start", "skip", "start", "skip"], _callbacks);
        AssertOver();
    }

    [Fact]
    public void An_event_restarted_by_a_state_machine_keeps_its_ring()
    {
        Enter();
        Spot.StartEvent(restart: false);
        _game.RunUntil(() => _callbacks.Count > 0);
        SceneObject.Create("Again").Add<StateMachine>(m =>
            m.State("Again", new EventSpotStartEvent { EventSpot = Spot, RestartFlag = true, RestartWaitTime = 1 }));
        _game.Run(seconds: 1.5f);
        Assert.Equal(["start", "end", "start"], _callbacks);
        Assert.True(Spot._PlayerStandEffect!.Current().IsNamed("Blend Tree"));
        _game.Run(seconds: 2);
        AssertOver();
    }

    sealed class Bell : EventObject
    {
        public readonly List<string> Commands = [];

        public override void Command(string command) => Commands.Add(command);
    }

    [Fact]
    public void A_cutscene_sends_commands_to_event_objects()
    {
        _game.Expect("EventObjectをバインドしてください");
        var bell = SceneObject.Create("Bell").Add<Bell>();
        var sequence = new Sequence();
        sequence.Track<CommonTracks.EventObjectCommandTrack>().On(bell)
            .At(0.1f, 0.1f, new EventObjectCommand("Ring"))
            .At(0.5f, 0.1f, new EventObjectCommand(""));
        sequence.Track<CommonTracks.EventObjectCommandTrack>().At(0.1f, 0.1f, new EventObjectCommand("Ring"));
        SceneObject.Create("Stage", o => o.Add(new Director { Sequence = sequence })).Get<Director>()!.Play();
        _game.Run(seconds: 1);
        Assert.Equal(["Ring", ""], bell.Commands);
        Assert.Single(_game.Errors);
    }
}
