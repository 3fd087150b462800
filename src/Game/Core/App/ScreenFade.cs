using Game.Effect;

namespace Game;

/// <summary>Full-screen colour fade, used for map changes, death and events. One caller can lock it exclusively.</summary>
public sealed class ScreenFade : SingletonMonoBehaviour<ScreenFade>
{
    const float HidingAlpha = 0.9f;

    public PlayerEyeEffectManager? _EyeEffectManager;

    Color _target, _begin, _perSecond;
    Curve? _curve;
    float _elapsed;
    bool _isFading;
    int _fadeId;
    uint _nextHandle = 1, _lock;

    public Color CurrentColor { get; private set; }

    /// <summary>Starts a linear fade. Without the lock, pass handle 0; the call is then ignored while the fade is locked.</summary>
    public static void Play(Color newColor, float duration, uint handle)
    {
        if (MayPlay(handle)) Instance.Begin(newColor, duration);
    }

    /// <summary>Fades along a curve from 0 (the current colour) to 1 (the new one). The curve's last key ends the fade.</summary>
    public static void Play(Color newColor, Curve curve, uint handle)
    {
        if (MayPlay(handle)) Instance.Begin(newColor, curve);
    }

    /// <summary>Starts a fade and makes the calling coroutine wait for its end.</summary>
    public static Wait Until(Color newColor, float duration, uint handle = 0)
    {
        return Wait.Steps(Steps());

        IEnumerator<Wait> Steps()
        {
            Play(newColor, duration, handle);
            while (IsPlaying()) yield return Wait.Frame;
        }
    }

    /// <summary>
    /// Cuts a clear screen to black. Returns an action that clears the fade unless another one has started since,
    /// or null if the screen is tinted, fading or locked.
    /// </summary>
    public static Action? Cover()
    {
        if (!Exists() || Instance is not { _isFading: false, CurrentColor.A: 0 } it || !MayPlay(0)) return null;
        it.Begin(Color.Black, 0);
        var begun = it._fadeId;
        return () =>
        {
            if (it._fadeId == begun) it.Begin(Color.Clear, 0);
        };
    }

    public static bool IsPlaying() => Exists() && Instance._isFading;

    /// <summary>Whether a fade hides the picture, whatever its colour. It may be held so long after the fade has ended.</summary>
    public static bool HidesPicture => InstanceOrNull?.CurrentColor.A > HidingAlpha;

    /// <summary>Locks the fade and gives the handle to play and release with. Fails with handle 0 if already locked.</summary>
    public static bool TryObtainExclusiveLockHandle(out uint handle)
    {
        handle = 0;
        if (!Exists()) return false;
        var it = Instance;
        if (it._lock != 0)
        {
            Log.Warning($"フェードは既にロックされている {it._lock}");
            return false;
        }
        handle = it._lock = it._nextHandle++;
        Log.Info($"フェード排他ロック取得: {handle}");
        return true;
    }

    public static void ReleaseExclusiveLockHandle(uint handle)
    {
        if (!Exists()) return;
        var it = Instance;
        if (it._lock == 0 || it._lock != handle)
        {
            Log.Warning($"フェードはロックされていない ({it._lock})、もしくは handle ({handle}) が違い");
            return;
        }
        it._lock = 0;
        Log.Info($"フェード排他ロック解除: {handle}");
    }

    static bool Exists()
    {
        if (!IsExists) Log.Warning("フェード用カメラが存在しません");
        return IsExists;
    }

    static bool MayPlay(uint handle)
    {
        if (!Exists()) return false;
        var holder = Instance._lock;
        if (holder == 0 || holder == handle) return true;
        Log.Info($"フェード排他ロック中: {holder}");
        return false;
    }

    protected override void Step()
    {
        if (!_isFading) return;
        if (_curve == null) StepLinear();
        else StepCurve(_curve);
        Draw();
    }

    void Begin(Color color, float duration)
    {
        _fadeId++;
        _curve = null;
        _target = color;
        _isFading = duration > 0;
        if (_isFading) _perSecond = (Color)(((Vector4)color - CurrentColor) / duration);
        else Show(color);
    }

    void Begin(Color color, Curve curve)
    {
        _fadeId++;
        _target = color;
        _begin = CurrentColor;
        _elapsed = 0;
        _isFading = curve.Keys.Length > 1;
        _curve = _isFading ? curve : null;
        if (!_isFading) Show(color);
    }

    void StepLinear()
    {
        CurrentColor = new Color(
            Towards(CurrentColor.R, _target.R, _perSecond.R),
            Towards(CurrentColor.G, _target.G, _perSecond.G),
            Towards(CurrentColor.B, _target.B, _perSecond.B),
            Towards(CurrentColor.A, _target.A, _perSecond.A));
        FinishIfAtTarget();

        static float Towards(float from, float to, float perSecond) => Maths.MoveTowards(from, to, MathF.Abs(perSecond) * Clock.Delta);
    }

    void StepCurve(Curve curve)
    {
        _elapsed += Clock.Delta;
        CurrentColor = _elapsed >= curve.Length ? _target : Color.Lerp(_begin, _target, curve.At(_elapsed));
        FinishIfAtTarget();
    }

    void FinishIfAtTarget()
    {
        if (Vector4.DistanceSquared(CurrentColor, _target) >= 1e-10f) return;
        CurrentColor = _target;
        _curve = null;
        _isFading = false;
    }

    void Show(Color color)
    {
        CurrentColor = color;
        Draw();
    }

    void Draw() => _EyeEffectManager.Alive()?.SetScreenFade(CurrentColor.A, CurrentColor);
}
