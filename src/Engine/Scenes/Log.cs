namespace Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>The developer log. Listeners receive every message, even while terminal output is off.</summary>
public static class Log
{
    static readonly PerGame<bool> Output = new(() => true);
    static readonly PerGame<Action<LogLevel, string>?> Listeners = new(() => null);

    /// <summary>Whether messages are written to the terminal.</summary>
    public static bool Enabled { get => Output.Value; set => Output.Value = value; }

    public static event Action<LogLevel, string>? MessageLogged
    {
        add => Listeners.Value += value;
        remove => Listeners.Value -= value;
    }

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Logs an exception and adds it to the <see cref="FailureReport"/>.</summary>
    public static void Error(Exception error, string? context = null)
    {
        var text = context == null ? error.ToString() : $"{context}: {error}";
        Write(LogLevel.Error, text);
        // Keyed by where it was thrown, since the message may contain values that change in every frame.
        FailureReport.Current.Add(text, key: $"{error.GetType()}{error.StackTrace}");
    }

    /// <summary>Runs a callback and logs its exception instead of propagating it.</summary>
    public static void Catch(Action? call)
    {
        if (call != null) Catch(static c => c(), call);
    }

    public static void Catch<T>(Action<T> call, T with)
    {
        try
        {
            call(with);
        }
        catch (Exception error)
        {
            Error(error);
        }
    }

    static void Write(LogLevel level, string text)
    {
        if (Enabled) (level == LogLevel.Error ? Console.Error : Console.Out).WriteLine($"{level}: {text}");
        Listeners.Value?.Invoke(level, text);
    }
}
