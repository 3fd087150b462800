/*
 * Plays through map changes from the title "Main" and checks where the player ends up, what the
 * save slot holds and what is left behind. The constructor registers the test maps and settles the
 * game at the title, and Begin then opens the first slot. Go suits changes that run through by
 * themselves, while ChooseInResultRoom answers the room that opens when a result is to be shown.
 * Slot is the save in memory and SlotOnDisk the stored one, so a test can tell whether a change
 * has been written.
 */
using Content;
using static Game.GameManager;

namespace Tests;

/// <summary>Map changes in the running game. "Yard" and "Tower" are scored maps of a chapter.</summary>
public sealed class MapChangeTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Scene("Boot");

    public MapChangeTests()
    {
        // The maps are added before the game first runs, so they are known by the time the title
        // is reached.
        TestMaps.Add("Yard");
        TestMaps.Add("Tower");
        Settle();
        Assert.Equal("Main", CurrentMapID);
    }

    public void Dispose() => _game.Dispose();

    static GameManager Manager => GameManager.Instance;
    static string? CurrentMapID => Manager.CurrentMapData?.Id;
    static UserData Slot => SaveDataManager.Instance.UserDataList[0];

    /// <summary>
    /// Also waits for the fade, since the picture is still dark for a while after loading ends.
    /// </summary>
    void Settle() => _game.RunUntil(() => GameManager.IsExists && !Manager.IsLoading && !ScreenFade.IsPlaying(), seconds: 30);

    void Go(string map, MapChangeOption option = DefaultMapChangeOption, bool isRetry = false, bool clearProgress = false)
    {
        Manager.ChangeMap(map, isRetry, option, clearProgress);
        Settle();
    }

    /// <summary>Begins a new game in the first slot.</summary>
    void Begin(string map = "Yard")
    {
        OpenSlot(map);
        Settle();
        Assert.Equal(map, CurrentMapID);
    }

    /// <summary>
    /// Does not settle, because opening a slot with a pending result leads to the result room,
    /// where the caller has to choose first.
    /// </summary>
    void OpenSlot(string firstMap = "Yard") => _game.ContinueFirstSlot(firstMap);

    /// <summary>
    /// Decodes the stored slot with the manager's key and IV and bypasses its objects in memory, so
    /// unsaved changes don't show.
    /// </summary>
    static UserData SlotOnDisk()
    {
        var saves = SaveDataManager.Instance;
        return (UserData)new SaveCodec(saves._Key, saves._IV).Read(new Store("saves.json").Get("UserDataKey0")!, typeof(UserData));
    }

    /// <summary>
    /// Expects a change that leads to the result room to be under way already. It waits for the
    /// room, presses the button, compares disk and memory as soon as the room closes, and then lets
    /// the chosen map load.
    /// </summary>
    void ChooseInResultRoom(MapResultRoom.Action action)
    {
        var room = _game.The<MapResultRoom>();
        _game.RunUntil(() => room.Object.Active);
        Action press = action switch
        {
            MapResultRoom.Action.Retry => room.OnRetryPressed,
            MapResultRoom.Action.Next => room.OnNextPressed,
            MapResultRoom.Action.Title => room.OnTitlePressed,
            _ => room.OnMapSelectPressed,
        };
        press();
        // Checked before the next map loads, which saves again: quitting right after the choice must not lose it.
        _game.RunUntil(() => !room.Object.Active);
        var saved = SlotOnDisk();
        Assert.Equal((Slot.CurrentMap, Slot.IsMapCleared), (saved.CurrentMap, saved.IsMapCleared));
        Settle();
        Assert.False(room.Object.Active);
    }

    /// <summary>
    /// Next and MapSelect move the slot on to "Tower", and Retry keeps it at "Yard". Title decides
    /// nothing: the slot stays at "Yard" with its result pending, so opening it again brings the
    /// room back, and Next then leads to "Tower".
    /// </summary>
    [Theory]
    [InlineData(MapResultRoom.Action.Next, "Tower", "Tower", false)]
    [InlineData(MapResultRoom.Action.Retry, "Yard", "Yard", false)]
    [InlineData(MapResultRoom.Action.Title, "Main", "Yard", true)]
    [InlineData(MapResultRoom.Action.MapSelect, "Main", "Tower", false)]
    public void The_result_room_choice_picks_the_next_map_and_is_saved(
        MapResultRoom.Action action, string map, string continuesAt, bool isPending)
    {
        Begin();
        // The choice of a map is tested in a slot that has finished the game.
        if (action == MapResultRoom.Action.MapSelect) Slot.ConfirmGameCleared();
        // The score must be determined before the change, as it is what gives the room a result to
        // show.
        Manager.CurrentMap!.DetermineMapClearScoreAndRank();
        Manager.ChangeMap("Tower", option: DefaultMapChangeOption);
        ChooseInResultRoom(action);
        Assert.Equal((map, continuesAt, isPending), (CurrentMapID, Slot.CurrentMap, Slot.IsMapCleared));
        // A missing board counts as not shown. Only MapSelect may open it at the title.
        Assert.Equal(action == MapResultRoom.Action.MapSelect, _game.TryObject("MapBoard")?.Active == true);
        if (!isPending) return;

        OpenSlot();
        ChooseInResultRoom(MapResultRoom.Action.Next);
        Assert.Equal(("Tower", false), (CurrentMapID, Slot.IsMapCleared));
    }

    [Fact]
    public void A_win_is_saved_before_the_picture_fades()
    {
        Begin();
        Manager.CurrentMap!.DetermineMapClearScoreAndRank();
        Manager.ChangeMap("Tower", option: DefaultMapChangeOption);
        // One step is far too short for the fade, so the win must be written at the very start of
        // the change.
        _game.Step();
        Assert.Equal(("Tower", true), (SlotOnDisk().TempNextMap, SlotOnDisk().IsMapCleared));
    }

    /// <summary>
    /// Leaving without a score leaves nothing pending, and going to the title drops a score that
    /// was determined. With both options a result passes through "Yard" unshown and stays pending.
    /// The next change asks for it with ResultFromPrevious alone, which opens the room.
    /// </summary>
    [Fact]
    public void A_pending_result_is_held_until_a_map_change_asks_for_it()
    {
        Begin();
        Go("Tower");
        Assert.False(Slot.IsMapCleared);

        Manager.CurrentMap!.DetermineMapClearScoreAndRank();
        Go("Main");
        Assert.False(Slot.IsMapCleared);

        Slot.SetTempClearInfo("Tower", new MapRun(), 1, 1);
        Go("Yard", MapChangeOption.ResultFromPrevious | MapChangeOption.HoldResultToNext);
        Assert.True(Slot.IsMapCleared);
        Manager.ChangeMap("Tower", option: MapChangeOption.ResultFromPrevious);
        ChooseInResultRoom(MapResultRoom.Action.Next);
        Assert.Equal(("Tower", false), (CurrentMapID, Slot.IsMapCleared));
    }

    /// <summary>
    /// A retry starts the clock at the stored 65,432 ms if the progress belongs to that map. The
    /// upper bounds leave room for the time that passes while settling. Asking to clear the
    /// progress removes it and starts near zero, and progress of another map is removed as well.
    /// </summary>
    [Fact]
    public void Area_progress_is_resumed_only_in_its_own_map()
    {
        Begin();
        Slot.AreaProgress = new UserData.AreaProgressRecord { MapID = "Yard", ProgressTimeMs = 65432 };
        Go("Yard", isRetry: true);
        Assert.InRange(Manager.CurrentMap!.GetClearTimeMs(), 65432, 67000);

        Go("Yard", isRetry: true, clearProgress: true);
        Assert.Null(Slot.AreaProgress);
        Assert.InRange(Manager.CurrentMap!.GetClearTimeMs(), 0, 2000);

        Slot.AreaProgress = new UserData.AreaProgressRecord { MapID = "Tower" };
        Go("Yard", isRetry: true);
        Assert.Null(Slot.AreaProgress);
    }

    [Fact]
    public void Hands_lose_their_functions_at_once_but_stay_visible_until_the_picture_is_black()
    {
        Begin();
        var hand = Player.Instance.RightHandDevice;
        Manager.ChangeMap("Tower");
        // At 0.3 s the change has begun but the picture is not yet black. Hiding the hands now
        // would be seen.
        _game.Run(0.3f);
        Assert.Equal((false, true), (hand.Has(HandDevice.DisableFunctionMaskOnEventMode), hand._PlayerHand!._HandMeshRoot!.Active));
        Settle();
    }

    /// <summary>
    /// Each row names a fault, the map to go to and, if needed, a builder for the scene "Hole". The
    /// last row goes to a valid map, and its fault is put into the map being left.
    /// </summary>
    public static TheoryData<string, string, Action<Scene>?> Faults => new()
    {
        { "the map table has no such map", "Nowhere", null },
        { "the scene has no map", "Hole", scene => scene.Create("Nothing") },
        { "the scene can't be built", "Hole", _ => throw new InvalidDataException("a fault in the scene") },
        { "the map can't be entered", "Hole", scene => scene.Create("Map", o => o.Add<Map>()) },
        { "the old map can't be left", "Tower", null },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_change_that_fails_leads_back_to_the_title(string fault, string next, Action<Scene>? scene)
    {
        Begin();
        // The texts of all the cases are expected in every case, so one that does not appear is no
        // failure. The check for a non-empty error list makes sure that something was reported.
        _game.Expect("Nowhere").Expect("Hole").Expect("a fault in the scene").Expect(nameof(NullReferenceException));
        if (scene != null) TestMaps.AddScene("Hole", scene);
        // The null light makes leaving the old map throw.
        if (fault == "the old map can't be left") Manager.CurrentMap!._MapSettings._LightObjects = [null!];
        Go(next);

        Assert.NotEmpty(_game.Errors);
        AssertRuns("Main");
        // No half-loaded scene may remain next to the title.
        Assert.Equal(["Persistent", "Game", "Main"], Scenes.All.Select(s => s.Name));

        // The game must be playable after the failure, not merely show the title.
        OpenSlot();
        Settle();
        AssertRuns("Yard");
    }

    [Fact]
    public void When_the_title_fails_too_the_view_clears_all_the_same()
    {
        _game.Expect("が見つからなかった");
        Begin();
        // Removed only now, because the start of the test still needs the title. The fallback then
        // fails like the change itself, and no map is left.
        Tables.Get<MapSO>("maps").Dic.Remove("Main");
        Go("Nowhere");
        AssertRuns(null);
    }

    /// <summary>
    /// Checks that a change, failed or not, leaves a clear view and a free fade lock. The lock is
    /// given back at once, as a test may call this twice.
    /// </summary>
    static void AssertRuns(string? map)
    {
        Assert.Equal(map, CurrentMapID);
        Assert.Equal(Color.Clear, ScreenFade.Instance.CurrentColor);
        Assert.True(ScreenFade.TryObtainExclusiveLockHandle(out var handle));
        ScreenFade.ReleaseExclusiveLockHandle(handle);
    }

    /// <summary>
    /// The slot's own map wins over the "Yard" that OpenSlot passes. A test map runs without a
    /// slot, so it has no user data and no map name. Determining a score there and leaving again
    /// must still work.
    /// </summary>
    [Fact]
    public void The_title_continues_a_slot_or_enters_a_test_map_without_one()
    {
        Begin();
        Slot.CurrentMap = Slot.CurrentStartMap = "Tower";
        Go("Main");
        OpenSlot();
        Settle();
        Assert.Equal("Tower", CurrentMapID);

        Go("Main");
        _game.The<VRUIButton>("TestMaps/Course").OnButtonRelease();
        Settle();
        Assert.Equal("Test_Gimmicks", CurrentMapID);
        Assert.Null(Manager.CurrentMap!.GetCurrentMapName());
        Assert.Null(SaveDataManager.Instance.GetCurrentUserData());
        Manager.CurrentMap!.DetermineMapClearScoreAndRank();
        Go("Yard");
    }

    /// <summary>
    /// Starts one endless loop on its first step and doesn't stop it, so a loop that outlives its
    /// map shows up in the count.
    /// </summary>
    sealed class Hum : Component
    {
        SoundManager.Handle? _hum;

        protected override void Step() => _hum ??= SoundManager.Instance.Play2D("HUM", isLoop: true);
    }

    [Fact]
    public void Map_changes_leak_no_components_sounds_or_memory()
    {
        SoundManager.Instance.AddSoundResource(new SoundResourceSO
        {
            _List = [new() { Id = "HUM", AudioClips = [new AudioClip("HUM", 1, () => [])] }],
        });
        TestMaps.Add("Mill", map => map.Object.Add<Hum>());
        Begin("Mill");
        // The GPU cache evicts unused resources only after many rendered frames.
        using var screen = RunLength.IsLong ? Engine.Screen.OffScreen(4, 4, isPrewarmed: true) : null;
        // The first round of changes fills caches and gives the baseline. Five more rounds must
        // leave the same counts and at most 1% more memory.
        var (counts, memory) = LeftBy(changes: 2);
        var (countsNow, memoryNow) = LeftBy(changes: 10);
        Assert.Equal(counts, countsNow);
        Assert.InRange(memoryNow, 0, (long)(memory * 1.01));

        ((int Components, int Loops, int? GpuResources), long Memory) LeftBy(int changes)
        {
            // Each pass makes two changes, away and back, so the argument has to be even and the
            // counts are taken in the same map.
            for (; changes > 0; changes -= 2)
            {
                Go("Test_Gimmicks");
                screen?.Draw();
                Go("Mill");
            }
            RenderSettings.Current.Shadows = false;
            // Does nothing without a screen. The resource count is then null in both measurements,
            // and these still compare as equal.
            for (var i = 0; i < 1300; i++) screen?.Draw();
            // The forced collection leaves out garbage, so only memory that is still referenced
            // counts.
            return ((Scenes.All.Sum(s => s.GetAll<Component>().Count), SoundManager.Instance.GetLoopSoundHandles([]),
                screen?.GpuResourceCount),
                GC.GetTotalMemory(forceFullCollection: true));
        }
    }
}
