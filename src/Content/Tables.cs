namespace Content;

/// <summary>The tables that designers and translators edit, loaded from <c>Tables/</c> on first use.</summary>
public static class Tables
{
    static readonly PerGame<Dictionary<string, ISettingsTable>> Loaded = new(() => []);

    /// <summary>The file names of all tables, without extension.</summary>
    public static IEnumerable<string> Names => typeof(Tables).Assembly.GetManifestResourceNames()
        .Where(n => n.EndsWith(".json", StringComparison.Ordinal)).Select(n => n[..^".json".Length]);

    /// <summary>
    /// Returns a table by name: <c>Tables.Get&lt;MapSO&gt;("maps")</c>.
    /// A table may be split: "captions" holds the rows of captions.json and of every captions-*.json.
    /// </summary>
    public static T Get<T>(string name) where T : ISettingsTable, new()
    {
        if (Loaded.Value.TryGetValue(name, out var known)) return (T)known;
        var table = new T();
        var parts = Names.Where(n => n.StartsWith($"{name}-", StringComparison.Ordinal)).Order(StringComparer.Ordinal);
        foreach (var file in parts.Prepend(name)) table.Read($"{file}.json", Text(file));
        Loaded.Value.Add(name, table);
        return table;
    }

    public static string Text(string name)
    {
        using var stream = typeof(Tables).Assembly.GetManifestResourceStream($"{name}.json")
            ?? throw new FileNotFoundException($"There is no table \"{name}.json\".");
        return new StreamReader(stream).ReadToEnd();
    }
}
