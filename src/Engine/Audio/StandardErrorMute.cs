using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Discards what native code writes to standard error until disposed. Linux's audio libraries print a line for every device they lack.
/// </summary>
sealed partial class StandardErrorMute : IDisposable
{
    const int StandardError = 2;

    readonly int _saved = -1;

    public StandardErrorMute()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var nothing = File.OpenHandle("/dev/null", FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
        _saved = dup(StandardError);
        if (_saved >= 0) _ = dup2((int)nothing.DangerousGetHandle(), StandardError);
    }

    public void Dispose()
    {
        if (_saved < 0) return;
        _ = dup2(_saved, StandardError);
        _ = close(_saved);
    }

    [LibraryImport("libc")] private static partial int dup(int descriptor);
    [LibraryImport("libc")] private static partial int dup2(int from, int to);
    [LibraryImport("libc")] private static partial int close(int descriptor);
}
