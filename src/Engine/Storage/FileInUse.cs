using System.Threading;

namespace Engine;

/// <summary>Files that another program, such as a virus scanner or a backup, has open.</summary>
public static class FileInUse
{
    const int Attempts = 20;

    /// <summary>Sharing and lock violation on Windows, and EWOULDBLOCK on Linux and macOS.</summary>
    static readonly int[] Codes = [unchecked((int)0x80070020), unchecked((int)0x80070021), 11, 35];

    static readonly PerGame<Action> WaitCall = new(() => static () => Thread.Sleep(100));

    /// <summary>Called between two attempts. A test replaces it to close the file.</summary>
    public static Action Wait { get => WaitCall.Value; set => WaitCall.Value = value; }

    public static bool IsCauseOf(Exception error) => error is IOException && Codes.Contains(error.HResult);

    /// <summary>Repeats a file operation for two seconds until the file is free, then throws what the operation throws.</summary>
    public static T Retry<T>(Func<T> operation, Action? whenInUse = null)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return operation();
            }
            catch (Exception error) when (attempt < Attempts && (IsCauseOf(error) || IsReplacementDenied(error)))
            {
                whenInUse?.Invoke();
                Wait();
            }
        }
    }

    /// <inheritdoc cref="Retry{T}"/>
    public static void Retry(Action operation, Action? whenInUse = null) => Retry(() =>
    {
        operation();
        return true;
    }, whenInUse);

    /// <summary>Windows denies access to replace a file that is open elsewhere.</summary>
    static bool IsReplacementDenied(Exception error) => OperatingSystem.IsWindows() && error is UnauthorizedAccessException;
}
