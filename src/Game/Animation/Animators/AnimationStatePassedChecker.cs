namespace Game;

/// <summary>
/// Waits until an animator layer has entered one of the given states and left it again. Poll it once per frame. A timeout ends the wait if
/// the state is never reached.
/// </summary>
public sealed class AnimationStatePassedChecker(Animator? animator, int layer)
{
    Animator? _animator = animator;
    int[] _stateShortNameHashes = [];
    float _checkRestTime = -1;
    string _hint = "";

    public bool IsActive { get; set; }

    /// <summary>True once a watched state has been entered since registration.</summary>
    public bool IsInState { get; set; }

    /// <summary>The layer's state at the last check.</summary>
    public AnimatorStateInfo CurrentStateInfo { get; set; }

    public void Register(int stateShortNameHash, string hint, float timeout) => Register([stateShortNameHash], hint, timeout);

    public void Register(int[] stateShortNameHash, string hint, float timeout)
    {
        _stateShortNameHashes = stateShortNameHash;
        _hint = hint;
        _checkRestTime = timeout;
        IsActive = true;
        IsInState = false;
        CurrentStateInfo = default;
    }

    public void SetAnimator(Animator? animator) => _animator = animator ?? _animator;

    /// <summary>Releases the animator; the checker is unusable until it is given another.</summary>
    public void Destroy()
    {
        _animator = null;
        CurrentStateInfo = default;
    }

    /// <summary>Returns true when the wait is over or none is active.</summary>
    public bool UpdateCheck()
    {
        if (_animator.Alive() is not { } animator)
        {
            Log.Error("Animatorがセットされていません");
            return false;
        }
        if (!IsActive) return true;

        CurrentStateInfo = animator.Current(layer);
        var isWatched = Array.IndexOf(_stateShortNameHashes, CurrentStateInfo.ShortName) >= 0;
        if (IsInState && !isWatched)
        {
            Unregister();
            return true;
        }
        IsInState = isWatched;

        _checkRestTime -= Clock.Delta;
        if (_checkRestTime > 0) return false;

        Log.Warning($"{animator.Name} のステート[{_stateShortNameHashes}]のチェックがタイムアウトしました (Hint={_hint})");
        Unregister();
        return true;
    }

    void Unregister()
    {
        Register([], "", -1);
        IsActive = false;
    }
}
