using System.Text.Json;
using System.Threading;

namespace Engine;

/// <summary>
/// Texts under keys, kept in one file. Each save writes the newest state beside that file and puts it in the file's place,
/// so a complete state is found whatever ended the game.
/// </summary>
public sealed class Store
{
    static readonly PerGame<string?> PlayersFolder = new(() => null);
    static readonly PerGame<Store> Saves = new(() => new Store("saves.json"));

    readonly Lock _gate = new();
    readonly Dictionary<string, string> _values = [];
    readonly string? _path;
    Dictionary<string, string>? _next;
    Thread? _writer;
    Exception? _error;
    volatile bool _unsaved;

    /// <summary>Opens a file in <see cref="Folder"/>. One that is damaged is kept beside the new one.</summary>
    public Store(string fileName)
    {
        if (Folder == null) return;
        _path = Path.Combine(Folder, fileName);
        if (!File.Exists(_path)) return;
        try
        {
            _values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(_path)) ?? [];
        }
        catch (JsonException error)
        {
            var aside = $"{_path}.damaged-{DateTime.UtcNow.Ticks}";
            File.Move(_path, aside);
            Log.Error($"{_path} is damaged and now called {aside}. {error.Message}");
        }
    }

    /// <summary>Where the player's files are. The start-up sets it first of all; without one nothing outlasts the game.</summary>
    public static string? Folder { get => PlayersFolder.Value; set => PlayersFolder.Value = value; }

    /// <summary>The saved games of this player.</summary>
    public static Store Current => Saves.Value;

    public IReadOnlyDictionary<string, string> Values => _values;

    /// <summary>Called after each file operation of a save; what it throws ends the save there. Tests break saves with it.</summary>
    public Action? FileTouched { get; set; }

    public string? Get(string key) => _values.GetValueOrDefault(key);

    public void Set(string key, string value)
    {
        _values[key] = value;
        _unsaved = true;
    }

    public void Delete(string key)
    {
        if (_values.Remove(key)) _unsaved = true;
    }

    /// <summary>Hands the present state to the writer and goes on. Of several states that wait, only the newest is written.</summary>
    public void Save()
    {
        if (_path == null || !_unsaved) return;
        _unsaved = false;
        lock (_gate)
        {
            _next = new Dictionary<string, string>(_values);
            if (_writer != null) return;
            // In the foreground, so that the process lives until it has written.
            _writer = new Thread(WriteAll) { Name = "Store", IsBackground = false };
            _writer.Start();
        }
    }

    /// <summary>Saves and waits for it; whether the present state is on the disk.</summary>
    public bool SaveAndWait()
    {
        Save();
        Thread? writer;
        lock (_gate) writer = _writer;
        writer?.Join();
        if (_error != null) Log.Error(_error);
        return _error == null;
    }

    void WriteAll()
    {
        while (true)
        {
            Dictionary<string, string> state;
            lock (_gate)
            {
                if (_next == null)
                {
                    _writer = null;
                    return;
                }
                state = _next;
                _next = null;
            }
            try
            {
                Write(state, _path!);
                _error = null;
            }
            catch (Exception error)
            {
                _error = error;
                _unsaved = true;
            }
        }
    }

    void Write(Dictionary<string, string> state, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var beside = path + ".new";
        using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            FileTouched?.Invoke();
            JsonSerializer.Serialize(file, state);
            FileTouched?.Invoke();
            file.Flush(flushToDisk: true);
            FileTouched?.Invoke();
        }
        File.Move(beside, path, overwrite: true);
        FileTouched?.Invoke();
    }
}
