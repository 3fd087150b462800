using System.Text.Json;

namespace Engine;

/// <summary>
/// A string key-value store in one JSON file. Saves are atomic (write a temporary file, flush, rename),
/// so a crash at any moment leaves a complete file.
/// </summary>
public sealed class Store
{
    static readonly PerGame<string?> PlayersFolder = new(() => null);
    static readonly PerGame<Store> Saves = new(() => new Store("saves.json"));

    readonly Lock _lock = new();
    readonly Dictionary<string, string> _values = [];
    readonly StorageTrouble.Kind _setAsideNotice;
    readonly FailureReport _failures = FailureReport.Current;

    /// <summary>The file holds data that the store doesn't know, so it must be renamed before the first save.</summary>
    bool _isUnreadable;
    Dictionary<string, string>? _queued;
    Thread? _writer;
    Exception? _error;
    volatile bool _unsaved;

    /// <summary>The writer waits for another program to close the file.</summary>
    volatile bool _isBlocked;

    /// <summary>
    /// Opens a file in <see cref="Folder"/>. One that is damaged or can't be read is renamed and kept, and the store starts empty.
    /// </summary>
    /// <exception cref="StartException">Another program has the file open. It may be complete, so it stays as it is.</exception>
    public Store(string fileName, StorageTrouble.Kind setAsideNotice = StorageTrouble.Kind.SavesSetAside)
    {
        _setAsideNotice = setAsideNotice;
        if (Folder == null) return;
        FilePath = Path.Combine(Folder, fileName);
        try
        {
            // Reading as text skips a byte-order mark.
            _values = JsonSerializer.Deserialize<Dictionary<string, string>>(FileInUse.Retry(() => File.ReadAllText(FilePath)))
                ?? throw new JsonException("There is no data in it.");
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
        }
        catch (IOException error) when (FileInUse.IsCauseOf(error))
        {
            throw new StartException(StartException.Kind.SavesInUse, FilePath);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
            _isUnreadable = true;
            try
            {
                SetAside(FilePath);
            }
            catch (Exception locked) when (locked is IOException or UnauthorizedAccessException)
            {
                ReportUnsaved(locked);
            }
        }
    }

    /// <summary>The player's data folder. While it is null, nothing is persisted.</summary>
    public static string? Folder => PlayersFolder.Value;

    /// <summary>The saved games of this player.</summary>
    public static Store Current => Saves.Value;

    /// <summary>Null if nothing is persisted.</summary>
    public string? FilePath { get; }

    public IReadOnlyDictionary<string, string> Values => _values;

    /// <summary>Sets the player's data folder and opens the saved games in it.</summary>
    public static void Open(string folder)
    {
        PlayersFolder.Value = folder;
        _ = Current;
    }

    /// <summary>Test hook, called after each file operation of a save. Throwing from it aborts the save there.</summary>
    public Action? AfterFileOperation { get; set; }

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

    /// <summary>Queues a snapshot for the writer thread and returns. A newer snapshot replaces one that is still queued.</summary>
    public void Save()
    {
        if (FilePath == null || !_unsaved) return;
        _unsaved = false;
        lock (_lock)
        {
            _queued = new Dictionary<string, string>(_values);
            if (_writer != null) return;
            // A foreground thread keeps the process alive until the write is done.
            _writer = new Thread(WriteAll) { Name = "Store", IsBackground = false };
            _writer.Start();
        }
    }

    /// <summary>Saves and blocks until the write is done. Returns false if it failed.</summary>
    /// <param name="isPlaying">If another program has the file open, don't block, but leave the save to the writer thread.</param>
    public bool SaveAndWait(bool isPlaying = false)
    {
        Save();
        Thread? writer;
        lock (_lock) writer = _writer;
        while (writer?.Join(millisecondsTimeout: 1) == false)
            if (isPlaying && _isBlocked) return true;
        if (_error != null) Log.Error(_error.ToString());
        return _error == null;
    }

    void SetAside(string path)
    {
        if (File.Exists(path))
        {
            var backup = $"{path}.damaged-{DateTime.UtcNow.Ticks}";
            FileInUse.Retry(() => File.Move(path, backup), Block);
            Report(_setAsideNotice, backup, $"{path} can't be read and was renamed to {backup}.");
        }
        _isUnreadable = false;
    }

    void ReportUnsaved(Exception error) =>
        Report(StorageTrouble.Kind.NotSaved, FilePath!, $"{FilePath} could not be saved. {error.Message}");

    void Report(StorageTrouble.Kind trouble, string path, string message)
    {
        _failures.Add(message);
        _failures.StorageTroubles.Enqueue(new(trouble, path));
    }

    void WriteAll()
    {
        while (true)
        {
            Dictionary<string, string> state;
            lock (_lock)
            {
                if (_queued == null)
                {
                    _writer = null;
                    return;
                }
                state = _queued;
                _queued = null;
            }
            try
            {
                Write(state, FilePath!);
                _error = null;
            }
            catch (Exception error)
            {
                _error = error;
                _unsaved = true;
                ReportUnsaved(error);
            }
            _isBlocked = false;
        }
    }

    void Write(Dictionary<string, string> state, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (_isUnreadable) SetAside(path);
        var temporary = path + ".new";
        using (var file = FileInUse.Retry(() => new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None), Block))
        {
            AfterFileOperation?.Invoke();
            JsonSerializer.Serialize(file, state);
            AfterFileOperation?.Invoke();
            file.Flush(flushToDisk: true);
            AfterFileOperation?.Invoke();
        }
        FileInUse.Retry(() => File.Move(temporary, path, overwrite: true), Block);
        AfterFileOperation?.Invoke();
    }

    void Block() => _isBlocked = true;
}
