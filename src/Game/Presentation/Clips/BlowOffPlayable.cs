/*
 * Carries a chosen target from where it stands to a locator over the length of a clip, with
 * collision detection off on its bodies. The clip holds the settings, and its behaviour resolves
 * the scene references on build, then takes the target and records its start position when the
 * clip starts. Each frame places the target between that start and the locator, and stopping lands
 * it and turns detection back on.
 */
namespace Game;

/// <summary>Moves the player, the partner, the fetters or an object to a locator, passing through whatever is in between.</summary>
public sealed class BlowOffPlayable : Clip<BlowOffPlayableBehaviour>
{
    public enum BlowOffTarget { Player, Partner, Fetters, Object }

    public BlowOffTarget _Target;
    public Exposed<Transform> _Object, _Locator;
    public Easing.Type _EasingType = Easing.Type.Linear;

    /// <summary>Uses the curve instead of the easing. The curve may overshoot.</summary>
    public bool _UseCurve;
    /// <summary>
    /// Maps clip progress to the share of the path covered: 0 is the start, 1 the locator, and 1.2
    /// lies a fifth of the path beyond it.
    /// </summary>
    public Curve _AnimationCurve = Curve.Linear(0, 0, 1, 1);
}

public sealed class BlowOffPlayableBehaviour : ClipBehaviour<BlowOffPlayable>
{
    Transform? _object, _locator, _target;
    Body?[] _bodies = [];
    Vector3 _initPos;

    public override void OnBuild(Director director)
    {
        _object = Clip._Object.Resolve(director);
        _locator = Clip._Locator.Resolve(director);
    }

    public override void OnStart(ClipFrame frame)
    {
        (_target, _bodies) = _locator.Alive() == null ? (null, []) : TakeTarget();
        // Without a locator or target the body list is empty too, so the later callbacks change
        // nothing.
        if (_target == null) return;
        _initPos = _target.Position;
        SetCollisions(false);
    }

    public override void OnFrame(ClipFrame frame)
    {
        if (_target.Alive() is not { } target || _locator.Alive() is not { } locator) return;
        var t = Maths.Clamp01(frame.Time / frame.Duration);
        // The start is fixed but the locator is read each frame, so a moving locator is followed.
        target.Position = Clip._UseCurve
            ? Vector3.Lerp(_initPos, locator.Position, Clip._AnimationCurve.At(t))
            : Easing.LerpByType(_initPos, locator.Position, t, Clip._EasingType);
    }

    /// <summary>A stop in mid-flight also lands the target: where it is, it may have no ground below it.</summary>
    public override void OnStop(ClipFrame frame, StopReason why)
    {
        // A pause leaves the target in mid-flight with detection still off.
        if (why == StopReason.Pause) return;
        // Landing comes before detection returns, so the bodies don't collide with what they were
        // passing through.
        if (_target.Alive() is { } target && _locator.Alive() is { } locator) target.Position = locator.Position;
        SetCollisions(true);
    }

    /// <summary>Frees the target from whatever else moves it.</summary>
    (Transform?, Body?[]) TakeTarget()
    {
        var player = Player.InstanceOrNull;
        var partner = Partner.InstanceOrNull;
        switch (Clip._Target)
        {
            case BlowOffPlayable.BlowOffTarget.Player when player != null:
                player.ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
                return (player.Transform, [player.Rigidbody]);
            case BlowOffPlayable.BlowOffTarget.Partner when partner != null:
                if (!partner.AI.IsIdle) partner.AI.ForceCancelAllChains(immediately: false);
                return (partner.Transform, [partner.Rigidbody]);
            case BlowOffPlayable.BlowOffTarget.Fetters when partner?.Fetters is { } fetters:
                player?.ForcedEndGrab(fetters.Grabbable, playSE: true, vibrate: true, forceResetPointer: false);
                // Only the fetters' transform is moved, but the chains' bodies must stop colliding
                // as well.
                return (fetters.Transform, [fetters.Rigidbody, .. fetters.Chains]);
            case BlowOffPlayable.BlowOffTarget.Object when _object.Alive() is { } transform:
                // An object without a body still moves; SetCollisions skips the null entry.
                return (transform, [transform.Object.Get<Body>()]);
            default:
                return (null, []);
        }
    }

    void SetCollisions(bool detect)
    {
        foreach (var listed in _bodies)
        {
            if (listed.Alive() is not { } body) continue;
            body.DetectCollisions = detect;
            // Gravity keeps accelerating a body that touches nothing.
            body.Velocity = Vector3.Zero;
        }
    }
}
