namespace Game;

/// <summary>
/// A log filter that the components of one character share. A filtered channel is null, so
/// <c>logger.Info?.Invoke($"…")</c> does not even format its text.
/// </summary>
public sealed class Logger(LogLevel level)
{
    public static readonly Logger Default = new(LogLevel.Warning);

    public LogLevel Level { get; } = level;

    public Action<string>? Info => Level <= LogLevel.Info ? Log.Info : null;
    public Action<string>? Warning => Level <= LogLevel.Warning ? Log.Warning : null;
}
