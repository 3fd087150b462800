namespace Engine;

/// <summary>Maps CPU resources to their GPU copies, and evicts copies that have gone unused for some seconds.</summary>
sealed class GpuCache<TSource, TCopy>(Func<TCopy> create, Action<TCopy> delete) : IDisposable where TSource : notnull
{
    const int EvictAfterFrames = 600;

    sealed class Entry(TCopy copy)
    {
        public readonly TCopy Copy = copy;
        public int Version = -1, Used;
        public bool IsKept;
    }

    readonly Dictionary<TSource, Entry> _entries = [];
    int _frame;

    public int Count => _entries.Count;

    /// <summary>Returns the GPU copy, creating it if needed, and whether its data must be uploaded.</summary>
    /// <param name="keep">Whether it stays while it goes unused, until <see cref="ReleaseKept"/>.</param>
    public TCopy Get(TSource source, int version, out bool needsUpload, bool keep = false)
    {
        if (!_entries.TryGetValue(source, out var entry)) _entries[source] = entry = new Entry(create());
        entry.Used = _frame;
        entry.IsKept |= keep;
        needsUpload = entry.Version != version;
        entry.Version = version;
        return entry.Copy;
    }

    public void NextFrame()
    {
        if (++_frame % EvictAfterFrames != 0) return;
        foreach (var (source, entry) in _entries)
        {
            if (entry.IsKept || _frame - entry.Used < EvictAfterFrames) continue;
            delete(entry.Copy);
            _entries.Remove(source);
        }
    }

    public void ReleaseKept()
    {
        foreach (var entry in _entries.Values) entry.IsKept = false;
    }

    public void Dispose()
    {
        foreach (var entry in _entries.Values) delete(entry.Copy);
    }
}
