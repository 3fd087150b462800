namespace Content;

/// <summary>
/// Plays the game by script: no window, a fixed seed, an empty store of its own, steps as fast as they come.
/// <code>
/// using var game = GameDriver.Scene("Yard");
/// game.RightHand.Hold(Button.Grip).AimAt("Gong").Press(Button.Trigger);
/// game.Run(seconds: 1);
/// </code>
/// </summary>
public sealed partial class GameDriver : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    readonly ScriptedDevices _devices = new();
    Controls _desk = new();

    GameDriver(ulong seed)
    {
        Begin(seed);
        Head = new DriverHead(this, _devices);
        LeftHand = new DriverHand(this, _devices.Left);
        RightHand = new DriverHand(this, _devices.Right);
    }

    void Begin(ulong seed)
    {
        Startup.Begin(seed, _folder);
        Device.Language = DeviceLanguage.English;
        Device.StartTime = new DateTime(2024, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        Engine.Log.Enabled = false;
        Engine.Log.Heard += (level, text) => _log.Add((level, text));
        Audio.Began += source => _sounds.Add(source.Clip!.Name);
        Devices.Source = _devices;
    }

    public DriverHead Head { get; }
    public DriverHand LeftHand { get; }
    public DriverHand RightHand { get; }

    /// <summary>Enters a scene directly, without the menus and maps around it.</summary>
    public static GameDriver Scene(string name, ulong seed = 1)
    {
        var game = new GameDriver(seed);
        Scenes.Load(name);
        return game.Step();
    }

    /// <summary>Enters a scene that is built on the spot.</summary>
    public static GameDriver Scene(Action<Scene> build, ulong seed = 1)
    {
        var game = new GameDriver(seed);
        Catalogue.AddScene("Scene", build);
        Scenes.Load("Scene");
        return game.Step();
    }

    /// <summary>Comes up as the player sees it and waits at the title.</summary>
    public static GameDriver Boot(ulong seed = 1) => Scene("Boot", seed).RunUntil(static () => GameManager.IsExists).Arrive();

    /// <summary>Begins a new game at that map, as <see cref="GoTo"/> does.</summary>
    public static GameDriver Enter(string mapId, ulong seed = 1) => Boot(seed).GoTo(mapId);

    /// <summary>Plays that map anew: those of the chapters in the first slot, others without one.</summary>
    public GameDriver GoTo(string mapId)
    {
        var isIngame = GameManager.Instance.MapManager.GetMapDataByID(mapId)?.IsIngameMap() == true;
        if (isIngame) SaveDataManager.Instance.GetUserData(0).Reset();
        var start = SceneObject.Create("Start").Add(new SaveSlotGate { _Slot = isIngame ? 0 : -1, _FirstMapID = mapId });
        start.Open();
        Arrive();
        if (GameManager.Instance.CurrentMapData?.Id != mapId) throw new InvalidOperationException($"\"{mapId}\" can't be entered.\n{string.Join('\n', Errors)}");
        return this;
    }

    /// <summary>The game dies on the spot and comes up again with what it has stored.</summary>
    public GameDriver Kill(ulong seed = 1)
    {
        _screen?.Dispose();
        _screen = null;
        Begin(seed);
        Scenes.Load("Boot");
        return RunUntil(static () => GameManager.IsExists).Arrive();
    }

    /// <summary>Runs until the change to another map is over and the view is clear.</summary>
    public GameDriver Arrive() => RunUntil(static () => !GameManager.Instance.IsLoading && !ScreenFade.IsPlaying(), seconds: 30);

    /// <summary>From now on somebody sits at the desk: what is done to these mouse, keys and gamepad moves head and hands.</summary>
    public Controls SitDown()
    {
        _desk = new Controls();
        Devices.Source = new DeskPlayer(_desk);
        return _desk;
    }

    /// <summary>Holds a key of the desk for some frames and lets go of it.</summary>
    public GameDriver Press(KeyCode key, int frames = 3)
    {
        _desk.Set(key, true);
        Step(frames);
        _desk.Set(key, false);
        return Step();
    }

    public GameDriver Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) Loop.Step();
        return this;
    }

    public GameDriver Run(float seconds) => Step((int)MathF.Round(seconds / Clock.Step));

    /// <summary>Runs until something holds; that it never does within the given time is an error.</summary>
    public GameDriver RunUntil(Func<bool> test, float seconds = 10, [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(test))] string what = "")
    {
        for (var left = seconds; !test(); left -= Clock.Step)
        {
            if (left <= 0) throw new TimeoutException($"After {seconds} s it does not hold: {what}\n{string.Join('\n', Errors)}");
            Loop.Step();
        }
        return this;
    }

    public void Dispose()
    {
        _screen?.Dispose();
        Loop.End();
        Directory.Delete(_folder, recursive: true);
    }
}
