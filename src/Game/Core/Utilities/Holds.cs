namespace Game;

/// <summary>
/// Lets several owners hold something off: it stays off until every one of them has let go.
/// A hold ends when it is disposed, when its owner is destroyed, or with <see cref="ReleaseAll"/>.
/// </summary>
/// <param name="changed">Called when a hold begins or is let go, but not when its owner is destroyed.</param>
public sealed class Holds(Action? changed = null)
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
        changed?.Invoke();
        return hold;
    }

    /// <summary>Ends every hold, for example when a map is left.</summary>
    public void ReleaseAll()
    {
        _holds.Clear();
        changed?.Invoke();
    }

    void Release(Hold hold)
    {
        if (_holds.Remove(hold)) changed?.Invoke();
    }

    sealed class Hold(Holds holds, object owner) : IDisposable
    {
        public object Owner => owner;
        public void Dispose() => holds.Release(this);
    }
}
