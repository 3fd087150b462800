using System.Diagnostics;
using System.Threading;

// Caps rendering where the driver doesn't wait for the display, at twice the display's rate or more: to sleep as well as to wait would make
// frames uneven.
const float FrameRateCap = 250;
const string Title = "Spirit Tether";

var controls = new Controls();
try
{
    using var folderLock = LockFolder(UserFolder());
    Startup.Begin((ulong)DateTime.UtcNow.Ticks, UserFolder(), Console.Error);
    using var window = new Window(Title, controls);
    using var screen = new Screen(window.Handle);
    using var speakers = AudioDevice.OpenSpeakers();
    Device.HasSoftwareRendering = screen.IsSoftware;
    var failures = FailureReport.Current;
    Play(window, screen);
    return failures.HasFailures ? 1 : 0;
}
catch (StartException failure)
{
    var text = Startup.TextOf(failure);
    Console.Error.WriteLine(text);
    // A game started from the desktop has no terminal that stays open.
    if (OperatingSystem.IsWindows() || Console.IsErrorRedirected) Window.ShowError(Title, text);
    return 1;
}

void Play(Window window, Screen screen)
{
    var player = new DesktopPlayer(controls);
    Devices.Source = player;
    KeyNames.Use(controls, window.NameOf);
    Startup.EnterBoot();

    using var endRequests = new EndRequests();
    var hasMap = false;
    var timestep = new FixedTimestep();
    var last = Stopwatch.GetTimestamp();
    Loop.RunUntilQuit(() =>
    {
        window.Poll();
        if (window.IsClosed || endRequests.IsAny) Loop.RequestQuit();

        var now = Stopwatch.GetTimestamp();
        var elapsed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        last = now;
        var steps = timestep.StepsFor(elapsed);
        controls.BeginFrame(steps);
        for (; steps > 0 && !Loop.IsQuitting; steps--) Loop.Step();

        window.Rumble(DesktopPlayer.Vibration, elapsed);
        // Until the first map is loaded there is only an empty sky to show; the window stays black.
        hasMap |= Map.Current != null;
        if (hasMap && !window.IsHidden)
        {
            screen.PendingLookDegrees = player.PendingLookDegrees;
            screen.Draw(timestep.Blend);
        }
        var minSeconds = window.IsHidden ? Clock.Step : 1 / MathF.Max(FrameRateCap, 2 * window.RefreshRate);
        var spare = minSeconds - Stopwatch.GetElapsedTime(now).TotalSeconds;
        if (spare > 0) Thread.Sleep(TimeSpan.FromSeconds(spare));
    });
}

// A lock file keeps a second instance from overwriting the saves. The OS releases it however the process ends.
static FileStream? LockFolder(string folder)
{
    try
    {
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, "running");
        return FileInUse.Retry(() => new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
    }
    catch (IOException error) when (FileInUse.IsCauseOf(error))
    {
        throw new StartException(StartException.Kind.AlreadyRunning);
    }
    catch (Exception error) when (error is IOException or UnauthorizedAccessException)
    {
        // Where the game can't write, there is nothing to overwrite.
        return null;
    }
}

// DoNotVerify: by default this is an empty path if the folder doesn't exist yet.
static string UserFolder() =>
    Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "SpiritTether");
