using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Failures that must be seen even while the <see cref="Log"/> is off: exceptions, failed saves and damaged saves.
/// Each distinct one is written once. An instance may be used from any thread, <see cref="Current"/> only from the main thread.
/// </summary>
public sealed class FailureReport
{
    static readonly PerGame<FailureReport> Shared = new(() => new FailureReport());

    readonly Lock _lock = new();
    readonly HashSet<string> _seen = [];

    public static FailureReport Current => Shared.Value;

    /// <summary>Problems with stored data that the window still has to tell the player about.</summary>
    public ConcurrentQueue<StorageTrouble> StorageTroubles { get; } = new();

    /// <summary>Standard error in the desktop program.</summary>
    public TextWriter Output { get; set; } = TextWriter.Null;

    public bool HasFailures
    {
        get
        {
            lock (_lock) return _seen.Count > 0;
        }
    }

    /// <summary>Writes the text unless a failure with the same key, by default the text itself, was written before.</summary>
    public void Add(string text, string? key = null)
    {
        lock (_lock)
        {
            if (!_seen.Add(key ?? text)) return;
            try
            {
                Output.WriteLine(text);
            }
            catch (IOException)
            {
                // The game can outlive the terminal from which it was started.
            }
        }
    }
}
