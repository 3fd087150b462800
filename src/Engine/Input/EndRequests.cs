using System.Runtime.InteropServices;
using System.Threading;
using Microsoft.Win32;

namespace Engine;

/// <summary>
/// Notices when a terminal or the system wants the program to end. Windows ends it as soon as the request is answered, so the answer waits
/// until this is disposed after the last save.
/// </summary>
public sealed class EndRequests : IDisposable
{
    readonly ManualResetEventSlim _hasEnded = new();
    readonly PosixSignalRegistration[] _signals;
    volatile bool _isAny;

    public EndRequests()
    {
        PosixSignal[] signals = [PosixSignal.SIGINT, PosixSignal.SIGQUIT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];
        _signals = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, Answer));
        // A program with a window gets no signal when the user signs out or shuts down.
        if (OperatingSystem.IsWindows()) SystemEvents.SessionEnded += Answer;
    }

    public bool IsAny => _isAny;

    public void Dispose()
    {
        // First of all, because a handler that still waits would block its own removal.
        _hasEnded.Set();
        foreach (var signal in _signals) signal.Dispose();
        if (OperatingSystem.IsWindows()) SystemEvents.SessionEnded -= Answer;
    }

    void Answer(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Answer();
    }

    void Answer(object? sender, SessionEndedEventArgs end) => Answer();

    void Answer()
    {
        _isAny = true;
        if (OperatingSystem.IsWindows()) _hasEnded.Wait();
    }
}
