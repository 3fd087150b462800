namespace Content;

/// <summary>The tables that designers and translators edit, read from <c>Tables/</c> when they are first asked for.</summary>
public static class Tables
{
    static readonly PerGame<Dictionary<string, ISettingsTable>> Read = new(() => []);

    /// <summary>The file names of all tables, without their ending.</summary>
    public static IEnumerable<string> Names => typeof(Tables).Assembly.GetManifestResourceNames()
        .Where(n => n.EndsWith(".json", StringComparison.Ordinal)).Select(n => n[..^".json".Length]);

    /// <summary>The table of that file: <c>Tables.Get&lt;MapSO&gt;("maps")</c>.</summary>
    public static T Get<T>(string name) where T : ISettingsTable, new()
    {
        if (Read.Value.TryGetValue(name, out var known)) return (T)known;
        var table = new T();
        table.Read($"{name}.json", Text(name));
        Read.Value.Add(name, table);
        return table;
    }

    public static string Text(string name)
    {
        using var stream = typeof(Tables).Assembly.GetManifestResourceStream($"{name}.json")
            ?? throw new FileNotFoundException($"There is no table \"{name}.json\".");
        return new StreamReader(stream).ReadToEnd();
    }
}
