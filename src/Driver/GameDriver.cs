using System.Runtime.CompilerServices;

namespace Driver;

/// <summary>
/// Plays the game by script: no window, a fixed seed, an empty store of its own, and no frame limit.
/// A logged error, an unknown sound ID or an unknown shader value throws from the step, unless <see cref="Expect"/> allows it.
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
    readonly LogMonitor _monitor = new();
    DateTime _startTime = new(2024, 1, 1, 12, 0, 0, DateTimeKind.Utc);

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
        Device.UseClock(() => _startTime.AddSeconds(Clock.RealNow));
        Engine.Log.Enabled = false;
        Engine.Log.MessageLogged += _monitor.Record;
        SoundManager.UnknownIdRequested += id => Engine.Log.Error($"There is no sound \"{id}\".");
        Audio.Started += source => _sounds.Add(source.Clip!.Name);
        Devices.Source = _devices;
    }

    /// <summary>Raised after every step.</summary>
    public event Action? Stepped;

    public DriverHead Head { get; }
    public DriverHand LeftHand { get; }
    public DriverHand RightHand { get; }

    /// <summary>The mouse, keyboard and gamepad. They only count after <see cref="UseDesktopControls"/>.</summary>
    public Controls DesktopControls { get; private set; } = new();

    /// <summary>Enters a scene directly, without the menus and maps around it.</summary>
    public static GameDriver Scene(string name, ulong seed = 1)
    {
        var game = new GameDriver(seed);
        Scenes.Load(name);
        return game.Step();
    }

    /// <summary>Enters a scene built by the caller.</summary>
    public static GameDriver Scene(Action<Scene> build, ulong seed = 1)
    {
        var game = new GameDriver(seed);
        Catalogue.AddScene("Scene", build);
        Scenes.Load("Scene");
        return game.Step();
    }

    /// <summary>Boots the game as the program does and waits at the title.</summary>
    public static GameDriver Boot(ulong seed = 1) => Scene("Boot", seed).RunUntil(static () => GameManager.IsExists).Arrive();

    /// <summary>Starts a new game at that map, as <see cref="GoTo"/> does.</summary>
    public static GameDriver Enter(string mapId, ulong seed = 1) => Boot(seed).GoTo(mapId);

    /// <summary>Enters a map from its start: chapter maps in a fresh first save slot, others without a slot.</summary>
    public GameDriver GoTo(string mapId)
    {
        var saves = SaveDataManager.Instance;
        saves.CurrentSaveSlot = GameManager.Instance.MapManager.GetMapDataByID(mapId)?.IsIngameMap() == true ? 0 : -1;
        if (saves.GetCurrentUserData() is { } slot)
        {
            slot.Reset();
            slot.CurrentMap = slot.CurrentStartMap = mapId;
            saves.SaveCurrentUserData();
        }
        GameManager.Instance.ChangeMap(mapId);
        Arrive();
        if (GameManager.Instance.CurrentMapData?.Id != mapId) throw new InvalidOperationException($"\"{mapId}\" can't be entered.");
        return this;
    }

    /// <summary>Simulates a killed process: restarts the game with only what it had stored.</summary>
    public GameDriver Kill() => Restart(static () => { });

    /// <summary>Quits as the closed window does, and starts the game again.</summary>
    public GameDriver Quit() => Restart(Loop.End);

    GameDriver Restart(Action end)
    {
        _screen?.Dispose();
        _screen = null;
        var now = Device.UtcNow;
        end();
        _startTime = now;
        Begin(seed: 1);
        Scenes.Load("Boot");
        return RunUntil(static () => GameManager.IsExists).Arrive();
    }

    /// <summary>Runs until the map change and its fade are over.</summary>
    public GameDriver Arrive() => RunUntil(static () => !GameManager.Instance.IsLoading && !ScreenFade.IsPlaying(), seconds: 30);

    /// <summary>Switches to desktop controls: the returned mouse, keyboard and gamepad now drive head and hands.</summary>
    public Controls UseDesktopControls()
    {
        DesktopControls = new Controls();
        Devices.Source = new DesktopPlayer(DesktopControls);
        return DesktopControls;
    }

    /// <summary>Changes saved options and applies them to the player, as the option menu does when it closes.</summary>
    public GameDriver ChangeOptions(Action<SystemData> change)
    {
        var saves = SaveDataManager.Instance;
        change(saves.SystemData);
        Player.Instance.SetOptionParams(saves.SystemData, saves.GetCurrentUserData());
        return this;
    }

    /// <summary>Holds a key for some frames and releases it.</summary>
    public GameDriver Press(KeyCode key, int frames = 3)
    {
        DesktopControls.Set(key, true);
        Step(frames);
        DesktopControls.Set(key, false);
        return Step();
    }

    /// <summary>Turns the view to a point with the mouse, and waits half a second until the hands have followed.</summary>
    public GameDriver LookAt(Vector3 point)
    {
        for (var i = 0; i < 30; i++) TurnTo(point).Step();
        return this;
    }

    /// <summary>Moves the mouse so that the view turns to a point in the next step.</summary>
    public GameDriver TurnTo(Vector3 point)
    {
        DesktopControls.MoveMouse(Devices.Space!.Head!.AnglesTo(point) / DesktopPlayer.MouseDegreesPerCount);
        return this;
    }

    public GameDriver Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            Loop.Step();
            _monitor.ThrowIfFailed();
            Stepped?.Invoke();
        }
        return this;
    }

    /// <summary>Allows logged messages that contain this text from now on.</summary>
    public GameDriver Expect(string textPart)
    {
        _monitor.Expect(textPart);
        return this;
    }

    /// <summary>Makes unexpected warnings fail the script too, such as an animation wait that timed out.</summary>
    public GameDriver FailOnWarnings()
    {
        _monitor.FailLevel = LogLevel.Warning;
        return this;
    }

    public GameDriver Run(float seconds) => Step((int)MathF.Round(seconds / Clock.Step));

    /// <summary>Runs until the condition is true; throws if it isn't within the given time.</summary>
    public GameDriver RunUntil(Func<bool> test, float seconds = 10, [CallerArgumentExpression(nameof(test))] string what = "")
    {
        for (var left = seconds; !test(); left -= Clock.Step)
        {
            if (left <= 0) throw new TimeoutException($"After {seconds} s this is still false: {what}");
            Step();
        }
        return this;
    }

    public void Dispose()
    {
        _screen?.Dispose();
        Loop.End();
        Directory.Delete(_folder, recursive: true);
        _monitor.ThrowIfFailed();
    }
}
