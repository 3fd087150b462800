using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Threading;

// More pictures than this in a second would only warm the room.
const double ShortestPicture = 1 / 250.0;

var controls = new Controls();
try
{
    using var saves = Claim(UserFolder());
    using var window = new Window("Spirit Tether", controls);
    using var screen = new Screen(window.Handle);
    using var speakers = AudioDevice.OpenSpeakers();
    Play(window, screen);
    return 0;
}
catch (NotSupportedException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

void Play(Window window, Screen screen)
{
    Startup.Begin((ulong)DateTime.UtcNow.Ticks, UserFolder());
    var player = new DeskPlayer(controls);
    Devices.Source = player;
    KeyNames.Use(controls, window.NameOf);
    Startup.EnterBoot();

    // Asked to end by the terminal or the system, the game saves like after a closed window.
    var isCancelled = false;
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Cancel);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Cancel);
    void Cancel(PosixSignalContext signal) => isCancelled = signal.Cancel = true;

    var pace = new FixedTimestep();
    var last = Stopwatch.GetTimestamp();
    while (!Loop.IsQuitting)
    {
        window.Poll();
        if (window.IsClosed || Volatile.Read(ref isCancelled)) Loop.AskToQuit();

        var now = Stopwatch.GetTimestamp();
        var passed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        last = now;
        var steps = pace.StepsFor(passed);
        controls.Share(steps);
        for (; steps > 0 && !Loop.IsQuitting; steps--) Loop.Step();

        window.Rumble(MathF.Max(Devices.Hand(Hand.Left).Amplitude, Devices.Hand(Hand.Right).Amplitude), passed);
        if (!window.IsHidden)
        {
            screen.UnseenTurn = player.UnseenTurn;
            screen.Draw(pace.Blend);
        }
        var spare = (window.IsHidden ? Clock.Step : ShortestPicture) - Stopwatch.GetElapsedTime(now).TotalSeconds;
        if (spare > 0) Thread.Sleep(TimeSpan.FromSeconds(spare));
    }
    Loop.End();
}

// Two games at a time would overwrite each other's saves. The system takes the claim back however a game ends.
static FileStream? Claim(string folder)
{
    var claim = Path.Combine(folder, "running");
    try
    {
        Directory.CreateDirectory(folder);
        return new FileStream(claim, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }
    catch (IOException) when (File.Exists(claim))
    {
        throw new NotSupportedException("The game is already running.");
    }
    catch (Exception error) when (error is IOException or UnauthorizedAccessException)
    {
        // Where nothing can be written, nothing can be lost.
        return null;
    }
}

static string UserFolder() =>
    Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "SpiritTether");
