/*
 * Casts a thin sphere from the tip of the hand device to find what the player points at, and
 * notifies the old and new target when that changes. Point drives it: CheckCurrentPointable rules
 * out a hidden pointer or a tip in a wall, ChooseHit picks one hit of the cast, FillHitInfo stores
 * it with its Pointable, and MayPointAt applies the device's functions. Point then makes the exit
 * and enter calls and switches the effect through ChangePointer. CurrentHitInfo holds what was
 * last met, whereas CurrentPointable holds a target that passed those checks, so the two can
 * differ.
 */
using Game.Effect;
using static Game.HandDevice;

namespace Game;

// What the hand points at.
public sealed partial class HandDeviceControlAction
{
    /// <summary>The last thing that the pointer met, and what can be pointed at there.</summary>
    public readonly record struct HitInfo(RayHit Hit, Pointable? Pointable);

    const float PointerRadius = 0.04f;

    /// <summary>Seconds for which the pointer stays away after its tip was in a wall.</summary>
    const float DevicePosInvalidCooldownTime = 0.1f;

    /// <summary>
    /// Scratch buffer for the sphere cast, reused so that pointing allocates no array per call. Its
    /// contents mean nothing outside CheckCurrentPointable.
    /// </summary>
    static readonly PerGame<RayHit[]> RaycastResultsCache = new(() => new RayHit[1000]);

    public HandDeviceAimLineRenderer _AimLineRenderer = null!;
    public float _MaxPointerLength = 40;

    /// <summary>What the pointer meets, as a mask of layers.</summary>
    public int _PointerHitLayerMask;

    /// <summary>
    /// Being a list, it keeps a collider that was added twice until that collider has been removed
    /// twice.
    /// </summary>
    readonly List<Collider> _ignoredColliders = [];
    bool _isPointerVisible = true, _wasPointableEnabled;
    float _cooldown;

    public Pointable? CurrentPointable { get; private set; }
    public HitInfo CurrentHitInfo { get; private set; }

    public void AddIgnorePointerRaycastCollider(Collider collider) => _ignoredColliders.Add(collider);
    public void RemoveIgnorePointerRaycastCollider(Collider collider) => _ignoredColliders.Remove(collider);

    /// <summary>
    /// Hiding cuts the line at once, but the current target gets its exit call only from the next
    /// Point, which then finds nothing.
    /// </summary>
    public void SetPointerVisible(bool visible)
    {
        _isPointerVisible = visible;
        if (!visible) _AimLineRenderer.Length = 0;
    }

    void Point()
    {
        var pointable = CheckCurrentPointable(out var length);
        _AimLineRenderer.Length = length;
        // LeavePointable clears the target but not _wasPointableEnabled, so the next Point can get
        // past this check and refresh the effect even when it meets nothing.
        if (pointable == CurrentPointable && (pointable?.IsEnabled ?? false) == _wasPointableEnabled) return;

        CurrentPointable.Alive()?.OnPointerExit(Device);
        // Replaced before OnPointerEnter runs, so code called from there already sees the new
        // target. The enabled state is read afterwards because entering may change it.
        CurrentPointable = pointable;
        pointable?.OnPointerEnter(Device);
        _wasPointableEnabled = pointable?.IsEnabled ?? false;
        ChangePointer(pointable);
    }

    void LeavePointable()
    {
        CurrentPointable.Alive()?.OnPointerExit(Device);
        CurrentPointable = null;
    }

    Pointable? CheckCurrentPointable(out float length)
    {
        length = 0;
        if (!_isPointerVisible || !Device.Has(ControlFunctionsMask)) return null;
        if (!IsInTheOpen)
        {
            _cooldown = DevicePosInvalidCooldownTime;
            return null;
        }
        // With 0.04 s per call, the 0.1 s cooldown goes to 0.06, 0.02 and -0.02: three calls find
        // nothing and the fourth casts again.
        if (_cooldown > 0)
        {
            _cooldown -= Clock.Delta;
            return null;
        }

        length = _MaxPointerLength;
        var hits = RaycastResultsCache.Value;
        PhysicsUtils.SphereCastAllNonAlloc(Device._Tip.Position, PointerRadius, Device._Tip.Forward, out _, out var count, hits, length,
            _PointerHitLayerMask, fromCollider: _player._FootCollider, ignoreColliders: _ignoredColliders);
        var hit = ChooseHit(hits.AsSpan(0, count));
        // The chosen hit is already copied out, and clearing the used entries stops the buffer
        // from keeping colliders referenced.
        Array.Clear(hits, 0, count);
        // Set before the blocker test, so that the line ends at a blocker although nothing can be
        // pointed at there. CurrentHitInfo then keeps its older value.
        if (hit.Collider != null) length = hit.Distance;
        if (hit.Collider?.Object.AdvancedCompareTag(Const.TagPointerBlocker) == true) return null;

        FillHitInfo(hit);
        return CurrentHitInfo.Pointable.Alive() is { IsEnabled: true } pointable && MayPointAt(pointable) ? pointable : null;
    }

    /// <summary>The player stands where he may, and the tip is not in a wall.</summary>
    bool IsInTheOpen => _player.IsPositionValid(true) && Device.IsDevicePositionValid(_PointerHitLayerMask);

    /// <summary>The nearest, except that the fetters are found behind the partner and behind walls.</summary>
    RayHit ChooseHit(ReadOnlySpan<RayHit> hits)
    {
        var nearest = SkipLv2Chargers(hits);
        // Without a usable hit the method returns here, which also keeps hits[1..] from slicing an
        // empty span. Hits on a wall, a box and the fetters yield the fetters; a wall, a blocker
        // and the fetters yield the wall.
        if (nearest.Collider?.Object.Layer is not { } layer || layer != Const.LayerDefault && layer != Const.LayerPartner) return nearest;
        if (nearest.Collider.Object.AdvancedCompareTag(Const.TagPointerBlocker)) return nearest;

        foreach (ref readonly var hit in hits[1..])
        {
            if (hit.Collider!.Object.AdvancedCompareTag(Const.TagPointerBlocker)) break;
            if (hit.Collider.Object.Layer == Const.LayerFetters) return hit;
        }
        return nearest;
    }

    /// <summary>
    /// A charger's wide collider makes it easy to aim at when it can level up the held spirit, and lets the pointer pass at any other time.
    /// </summary>
    RayHit SkipLv2Chargers(ReadOnlySpan<RayHit> hits)
    {
        // The first acceptable hit wins, so the hits must come ordered from near to far.
        foreach (ref readonly var hit in hits)
        {
            var collider = hit.Collider!;
            if (collider.Object.Layer != Const.LayerChargerLv2) return hit;
            // A disabled charger, or a collider that is not the charger's level-2 one, counts as
            // an ordinary obstacle and ends the search.
            if (collider.Object.GetAbove<Pointable>() is not Charger { IsEnabled: true } charger || !charger.IsLv2Collider(collider)) return hit;
            if (HoldSpirit is { IsLevelUp: false } spirit && spirit.Type == charger.SpiritType && IsInSight(charger, hit)) return hit;
        }
        return default;
    }

    bool IsInSight(Charger charger, in RayHit hit)
    {
        if (charger.Lv1Collider is not { } core) return false;
        // Runs from where the pointer met the wide collider to the nearest point of the core.
        // Meeting the core itself first does not count as blocked.
        var isBlocked = PhysicsUtils.LinecastNonAlloc(hit.Point, core.ClosestPoint(hit.Point), out var first, _PointerHitLayerMask, fromCollider: hit.Collider);
        return !isBlocked || charger.IsLv1Collider(first.Collider);
    }

    void FillHitInfo(in RayHit hit)
    {
        // Staying on one collider reuses its Pointable, which saves the lookup and keeps
        // FindPointable from logging its warnings on each call.
        var pointable = hit.Collider == CurrentHitInfo.Hit.Collider ? CurrentHitInfo.Pointable : FindPointable(hit.Collider);
        CurrentHitInfo = new HitInfo(hit, pointable);
    }

    static Pointable? FindPointable(Collider? collider)
    {
        if (collider == null) return null;
        if (!GameUtils.IsPointableTargetLayer(collider.Object.Layer) && !collider.Object.AdvancedCompareTag(Const.TagPointable)) return null;

        var pointable = collider.Object.GetAbove<Pointable>();
        if (pointable == null) Log.Warning($"不明なタイプのPointableです ({collider.Name})");
        else if (pointable is Triggerable and not (WarpStone or Lever or PartnerGimmickRetryable))
            Log.Warning($"デバッグ用のTriggerableです ({pointable.GetType().Name})");
        return pointable;
    }

    /// <summary>
    /// A WarpStone is also a Triggerable, so its arm must come first; the Triggerable arm would
    /// refuse it.
    /// </summary>
    bool MayPointAt(Pointable pointable) => pointable switch
    {
        Charger => Device.Has(Functions.Spirit),
        Grabbable => Device.Has(Functions.Magnet) && !IsOtherHandGrabbing,
        WarpStone => Device.Has(Functions.WarpStone) && !IsOtherHandGrabbing,
        Triggerable => pointable is Lever or PartnerGimmickRetryable,
        _ => true,
    };

    bool IsOtherHandGrabbing
    {
        get
        {
            foreach (var other in Device.OtherHandDevices)
                if (other.IsGrabbing(null)) return true;
            return false;
        }
    }
}
