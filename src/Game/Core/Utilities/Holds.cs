namespace Game;

/// <summary>
/// Lets several owners hold something off: it stays off until every one of them has let go.
/// A hold ends when it is disposed, when its owner is destroyed, or with <see cref="ReleaseAll"/>.
/// </summary>
public sealed class Holds
{
    readonly List<Hold> _holds = [];

    public bool Any
    {
        get
        {
            for (var i = _holds.Count - 1; i >= 0; i--)
                if (_holds[i].Owner is IDestroyable { IsAlive: false }) _holds.RemoveAt(i);
            return _holds.Count > 0;
        }
    }

    /// <summary>Dispose the returned hold to let go. Disposing it twice, or after <see cref="ReleaseAll"/>, does nothing.</summary>
    public IDisposable Add(object owner)
    {
        var hold = new Hold(this, owner);
        _holds.Add(hold);
        return hold;
    }

    /// <summary>Ends every hold, for example when a map is left.</summary>
    public void ReleaseAll() => _holds.Clear();

    sealed class Hold(Holds holds, object owner) : IDisposable
    {
        public object Owner => owner;
        public void Dispose() => holds._holds.Remove(this);
    }
}
