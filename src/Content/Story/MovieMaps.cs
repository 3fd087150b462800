using CommonTracks;

namespace Content;

/// <summary>The maps that show a movie and move on: the opening, the ending and the credits.</summary>
static class MovieMaps
{
    const float FadeSeconds = 0.5f;

    public static readonly Movie[] Movies = [Prologue.Movie, Endings.Stay, Endings.Leave, Credits.Movie];

    public static void BuildOpening(Scene scene) => Build(scene, firstState: "Prologue", isEnding: false, (kit, m) =>
    {
        AddMovie(kit, m, "Prologue", Prologue.Movie);
        m.State("Leave", new ChangeMap { MapName = Const.FirstMapID });
    });

    public static void BuildCredit(Scene scene) => Build(scene, firstState: "Credits", isEnding: false, (kit, m) =>
    {
        AddMovie(kit, m, "Credits", Credits.Movie);
        m.State("Leave", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Title });
    });

    /// <summary>She says goodbye on a terrace at sunset; then comes the movie of the ending that the player has earned.</summary>
    public static void BuildEnding(Scene scene) => Build(scene, firstState: "Which?", isEnding: true, (kit, m) =>
    {
        BuildTerrace(kit);
        m.State("Which?",
            new UpdateTrophy { TrophyConditionId = "Ending" },
            new CheckAnotherEndingCondition { YesEvent = "OTHER", NoEvent = "FIRST" }).On("FIRST", "StayScene").On("OTHER", "LeaveScene");
        AddEnding("Stay", Endings.Stay,
            s => s.Wait(1).Say("VO_ENDING_OneGap_01", "VoAction_Think", Mood.Happy, Mood.Sad)
                .Say("VO_ENDING_Stay_01", "VoAction_Heart", Mood.Sad, Mood.Happy));
        AddEnding("Leave", Endings.Leave,
            s => s.Wait(1).Say("VO_ENDING_OneGap_01", "VoAction_Think", Mood.Happy, Mood.Sad)
                .Say("VO_ENDING_Eyes_01", "VoAction_Happy", Mood.Surprised, Mood.Happy));
        m.State("Leave", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Clear });

        void AddEnding(string name, Movie movie, Action<StoryScript> farewell)
        {
            var story = StoryScene.OnCue(kit.Put($"{name}Scene", default), farewell);
            story.Spot._UseStartFade = false;
            // The scene hands a black screen over to the movie, so a skip must not fade back in.
            story.Spot._UseSkipFade = false;
            m.State($"{name}Scene", story.Play("DONE")).On("DONE", $"{name}Fade");
            m.State($"{name}Fade", new SoundStopBGM { FadeOutTime = 1 }, new SoundStopEnvironmentSE(), new PlayFade { WaitFade = true })
                .Then($"{name}Movie");
            AddMovie(kit, m, $"{name}Movie", movie, loadByAddress: true);
        }
    });

    /// <summary>The player stands at the origin, where movies expect him. The flow needs a state "Leave".</summary>
    static void Build(Scene scene, string firstState, bool isEnding, Action<Kit, StateMachine> buildFlow) => scene.Create("Map", o =>
    {
        var kit = new Kit(o, Palette.SunsetIsles);
        o.Add(new Surroundings { Weather = kit.Palette.Weather with { SunYaw = 140 } });
        o.Add<NavSurface>();
        o.Add<MoviePlayer>();
        kit.Terrace(new(0, 0, 1.5f), radius: 4.4f);
        var settings = o.Add(new MapSettings
        {
            PlayerEntryPoint = o.Transform,
            PartnerEntryPoint = kit.Put("PartnerEntryPoint", StoryScript.DefaultPartnerPosition, yaw: 187).Transform,
            FettersEntryPoint = kit.Put("FettersEntryPoint", StoryScript.DefaultPartnerPosition + StoryScript.FettersOffset).Transform,
            EventSpotManager = o.Add(new EventSpotManager { _EventSkipCtrl = SkipPrompt.Build(o) }),
        });
        o.Add(new Map
        {
            _MapSettings = settings,
            _UseHandDeviceFunctionMask = true,
            _HandDeviceFunctionMask = HandDevice.Functions.HandMesh,
            _UseLinkFadeIn = isEnding,
            _BGMID = isEnding ? "BGM_TITLE" : null,
            _EnvironmentSEID = isEnding ? "SE_ENV_CH3" : null,
            AllowFadeInOnEnterMap = isEnding,
        });
        o.Child("Flow").Add<StateMachine>(m =>
        {
            m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", firstState);
            buildFlow(kit, m);
        });
        settings.TimelineInitializer = o.Add<TimelineInitializer>(t => t.CollectTimelines(scene));
    });

    /// <summary>
    /// Adds a state that shows a movie, from black to black, and then goes to "Leave". It is an event so that it can be skipped.
    /// </summary>
    static void AddMovie(Kit kit, StateMachine flow, string state, Movie movie, bool loadByAddress = false)
    {
        // The music is synthesised in the background; left until it plays, its first notes would be lost.
        SoundTables.ClipOf(movie.MusicId).Prepare();
        var player = kit.Root;
        var sequence = new Sequence(movie.SceneName);
        sequence.Track<TLPlayMovieTrack>()
            .At(0, movie.Seconds, new TLPlayMovie { _MoviePlayer = player.Get<MoviePlayer>(), _BGMID = movie.MusicId });
        sequence.Track<TLScreenFadeTrack>()
            .At(0, FadeSeconds, new TLScreenFade { _FadeType = TLScreenFade.FadeType.FadeIn, _FadeDuration = FadeSeconds })
            .At(movie.Seconds - FadeSeconds - 0.1f, FadeSeconds, new TLScreenFade { _FadeDuration = FadeSeconds });

        var spot = EventSpotBuilder.BuildWithoutRing(kit.Put(state, default), (m, spot) =>
        {
            var timeline = m.Object.Child("Timeline", t => t.Add(new Director { Sequence = sequence }));
            m.State("Prepare", new PrepareMovie { MoviePlayer = player, MovieSceneName = movie.SceneName, LoadByAddress = loadByAddress })
                .Then("Play");
            m.State("Play", new PlayTimeline { TimelineObject = timeline }, new WaitTimeline { TimelineObject = timeline }).Then("End");
            m.State("End", new EventSpotEndEvent { EventSpot = spot });
        });
        spot._UseStartFade = false;
        flow.State(state, new EventSpotStartEvent { EventSpot = spot },
            new EventSpotIsRunning { EventSpot = spot, NoEvent = "OVER", EveryFrame = true })
            .On("OVER", $"{state}Over");
        flow.State($"{state}Over", new StopMovie { MoviePlayer = player }).Then("Leave");
    }

    static void BuildTerrace(Kit kit)
    {
        kit.Isle(new(0, -0.1f, 2), 14, 14);
        kit.Gate(new(0, 0, 5.2f), width: 4.2f, height: 3.8f);
        kit.Tree(new(-5.4f, -0.1f, 4.6f), height: 4.6f);
        kit.Tree(new(5.6f, -0.1f, 3.4f), height: 3.6f);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.9f, 0, 4.2f));
        kit.Meadow(height: -0.1f, (-4, 6), (3.6f, 6.6f), (-5.4f, 1.6f), (1.2f, 7.4f));
        kit.Petals(new(0, 0, 3), width: 14);
        kit.Cranes(new(0, 9, 24), radius: 18, count: 5);
        kit.Vista(default, 45, 13);
    }
}
