namespace Game;

/// <summary>
/// Keeps the magnet from grabbing the fetters for as long as anybody holds a lock on them. A black lock also shows.
/// </summary>
sealed class FettersLock
{
    readonly Fetters _fetters;
    readonly AnimatorParameter _blackMode = AnimatorParameter.Bool("Effect_BlackMode", true);
    readonly Holds _locks, _blackLocks;
    bool _isLocked, _isBlack;

    public FettersLock(Fetters fetters)
    {
        _fetters = fetters;
        _locks = new Holds(Update);
        _blackLocks = new Holds(Update);
    }

    public IDisposable Add(object owner, bool isBlack) => (isBlack ? _blackLocks : _locks).Add(owner);

    public void ReleaseAll()
    {
        _locks.ReleaseAll();
        _blackLocks.ReleaseAll();
    }

    /// <summary>Must also be called every frame, because no callback tells when a hold ends with its owner's destruction.</summary>
    public void Update()
    {
        var isBlack = _blackLocks.Any;
        if (isBlack != _isBlack)
        {
            _isBlack = isBlack;
            if (isBlack) _blackMode.ApplyTo(_fetters.Animator);
            else _blackMode.ClearValue(_fetters.Animator);
        }
        var isLocked = isBlack || _locks.Any;
        if (isLocked == _isLocked) return;
        _isLocked = isLocked;
        _fetters.Grabbable.IsEnabled = !isLocked;
        if (isLocked) _fetters.SetEmissionMode(Fetters.EmissionMode.Idle);
    }
}
