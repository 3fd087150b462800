namespace Game;

/// <summary>A table of settings that is filled from a file.</summary>
public interface ISettingsTable
{
    /// <summary>Appends the rows of a file.</summary>
    void Read(string file, string text);
}

/// <summary>A table of rows looked up by ID. It is not modified once the game runs.</summary>
public abstract class SODictionary<T> : ISettingsTable where T : class
{
    public List<T> _List = [];
    Dictionary<string, T>? _dic;

    public List<T> List => _List;

    public Dictionary<string, T> Dic
    {
        get
        {
            if (_dic == null) Initialize();
            return _dic!;
        }
        set => _dic = value;
    }

    public abstract string GetId(T row);

    /// <summary>Builds the index. For duplicate IDs the last row wins.</summary>
    public void Initialize()
    {
        _dic = [];
        foreach (var row in _List) _dic[GetId(row)] = row;
    }

    /// <summary>Returns the row with that ID; throws if there is none.</summary>
    public T Get(string id) =>
        Dic.TryGetValue(id, out var row) ? row : throw new KeyNotFoundException($"{GetType().Name} has no \"{id}\".");

    public bool TryGet(string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? result) => Dic.TryGetValue(id, out result);
    public bool Contains(string id) => Dic.ContainsKey(id);

    public void Read(string file, string text)
    {
        _List.AddRange(JsonTable.ReadRows<T>(file, text));
        _dic = null;
    }
}

/// <summary>A table of rows looked up by index.</summary>
public abstract class SOList<T> : ISettingsTable
{
    public List<T> _List = [];

    public int GetCount() => _List.Count;
    public T Get(int index) => _List[index];
    public T[] ToArray() => [.. _List];
    public void Read(string file, string text) => _List.AddRange(JsonTable.ReadRows<T>(file, text));
}

/// <summary>A table of rows looked up by index, held in a custom list type.</summary>
public abstract class SOReorderableList<T, L> where L : IList<T>
{
    public abstract L List { get; }
    public abstract void SetList(L list);

    public int GetCount() => List.Count;
    public T Get(int index) => List[index];
}
