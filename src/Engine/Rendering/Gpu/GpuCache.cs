namespace Engine;

/// <summary>Maps CPU resources to their GPU copies, and evicts copies that have gone unused for some seconds.</summary>
sealed class GpuCache<TSource, TCopy>(Func<TCopy> make, Action<TCopy> delete) : IDisposable where TSource : notnull
{
    const int Patience = 600;

    sealed class Entry(TCopy copy)
    {
        public readonly TCopy Copy = copy;
        public int Version = -1, Used;
    }

    readonly Dictionary<TSource, Entry> _entries = [];
    int _picture;

    public int Count => _entries.Count;

    /// <summary>Returns the GPU copy, creating it if needed, and whether its data must be uploaded.</summary>
    public TCopy Of(TSource source, int version, out bool isOld)
    {
        if (!_entries.TryGetValue(source, out var entry)) _entries[source] = entry = new Entry(make());
        entry.Used = _picture;
        isOld = entry.Version != version;
        entry.Version = version;
        return entry.Copy;
    }

    public void NextPicture()
    {
        if (++_picture % Patience != 0) return;
        foreach (var (source, entry) in _entries)
        {
            if (_picture - entry.Used < Patience) continue;
            delete(entry.Copy);
            _entries.Remove(source);
        }
    }

    public void Dispose()
    {
        foreach (var entry in _entries.Values) delete(entry.Copy);
    }
}
