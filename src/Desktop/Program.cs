using System.Diagnostics;
using System.Threading;

// Caps rendering at 250 frames a second.
const double MinFrameSeconds = 1 / 250.0;

var controls = new Controls();
try
{
    using var folderLock = LockFolder(UserFolder());
    using var window = new Window("Spirit Tether", controls);
    using var screen = new Screen(window.Handle);
    using var speakers = AudioDevice.OpenSpeakers();
    Startup.Begin((ulong)DateTime.UtcNow.Ticks, UserFolder());
    Device.HasSoftwareRendering = screen.IsSoftware;
    var failures = FailureReport.Current;
    failures.Output = Console.Error;
    Play(window, screen);
    return failures.HasFailures ? 1 : 0;
}
catch (NotSupportedException error)
{
    Console.Error.WriteLine(error.Message);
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
        var spare = (window.IsHidden ? Clock.Step : MinFrameSeconds) - Stopwatch.GetElapsedTime(now).TotalSeconds;
        if (spare > 0) Thread.Sleep(TimeSpan.FromSeconds(spare));
    });
}

// A lock file keeps a second instance from overwriting the saves. The OS releases it however the process ends.
static FileStream? LockFolder(string folder)
{
    var lockFile = Path.Combine(folder, "running");
    try
    {
        Directory.CreateDirectory(folder);
        return new FileStream(lockFile, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }
    catch (Exception error) when (error is IOException or UnauthorizedAccessException)
    {
        // Where the game can't write, there is nothing to overwrite.
        return IsLocked(lockFile) ? throw new NotSupportedException("The game is already running.") : null;
    }
}

static bool IsLocked(string file)
{
    if (!File.Exists(file)) return false;
    try
    {
        using var unlocked = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None);
        return false;
    }
    catch (Exception error) when (error is IOException or UnauthorizedAccessException)
    {
        return error is IOException;
    }
}

// DoNotVerify: by default this is an empty path if the folder doesn't exist yet.
static string UserFolder() =>
    Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "SpiritTether");
