namespace Driver;

/// <summary>
/// Records the log of a scripted game and turns unexpected messages into exceptions.
/// The engine catches and logs what components throw, so without this a test would pass over it.
/// </summary>
sealed class LogMonitor
{
    readonly List<(LogLevel Level, string Text)> _messages = [];
    readonly List<string> _expected = [];
    readonly List<string> _unexpected = [];

    public IReadOnlyList<(LogLevel Level, string Text)> Messages => _messages;

    /// <summary>The lowest level that counts as a failure.</summary>
    public LogLevel FailLevel { get; set; } = LogLevel.Error;

    public void Expect(string textPart) => _expected.Add(textPart);

    public void Record(LogLevel level, string text)
    {
        _messages.Add((level, text));
        if (level >= FailLevel && !_expected.Exists(text.Contains)) _unexpected.Add($"{level}: {text}");
    }

    /// <summary>Throws once for the unexpected messages since the last call.</summary>
    public void ThrowIfFailed()
    {
        if (_unexpected.Count == 0) return;
        var report = string.Join('\n', _unexpected.Distinct());
        _unexpected.Clear();
        throw new InvalidOperationException($"The game logged what the script did not expect:\n{report}");
    }
}
