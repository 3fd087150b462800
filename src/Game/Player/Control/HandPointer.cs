using static Game.HandDevice;

namespace Game;

/// <summary>Finds the target that the hand aims at, and shows it through the pointer effects and the aim line.</summary>
public sealed partial class HandPointer
{
    internal const float PointerRadius = 0.04f;
    const float DirectRadius = 0.001f;

    /// <summary>Targets farther than this are too small to be taken for one.</summary>
    internal const float SightMetres = 90;

    /// <summary>How closely a shot must pass by a target to be meant for it.</summary>
    const float ShotMargin = 0.5f;

    /// <summary>Her collider is slimmer than she looks.</summary>
    const float PartnerMargin = 0.15f;

    /// <summary>Seconds for which the pointer stays off after the tip has left a wall.</summary>
    const float DevicePosInvalidCooldownTime = 0.1f;

    static readonly PerGame<RayHit[]> RaycastResultsCache = new(() => new RayHit[1000]);

    readonly HandDeviceControlAction _action;
    readonly List<Collider> _ignoredColliders = [];
    bool _isPointerVisible = true, _wasPointableEnabled, _couldActivate;
    float _cooldown;

    public HandPointer(HandDeviceControlAction action)
    {
        _action = action;
        RefreshPointer = () => ChangePointer(CurrentPointable.Alive());
    }

    public Pointable? CurrentPointable { get; private set; }
    public HandDeviceControlAction.HitInfo CurrentHitInfo { get; private set; }

    HandDevice Device => _action.Device;

    /// <summary>Bosses' gimmicks, such as swords, stop only the aim of a spirit, which can hit them.</summary>
    int HitLayerMask => _action._PointerHitLayerMask | (_action.Spirits.HoldSpirit == null ? 0 : 1 << Const.LayerBossGimmick);

    public void AddIgnorePointerRaycastCollider(Collider collider) => _ignoredColliders.Add(collider);
    public void RemoveIgnorePointerRaycastCollider(Collider collider) => _ignoredColliders.Remove(collider);

    public void SetPointerVisible(bool visible)
    {
        _isPointerVisible = visible;
        if (!visible) _action._AimLineRenderer.Length = 0;
    }

    internal void Update()
    {
        var pointable = CheckCurrentPointable(out var length);
        ShowAimLine(CrossesHeldObject && pointable == null ? 0 : length);
        var canActivate = pointable is Triggerable { CanActivate: true };
        if (pointable == CurrentPointable && (pointable?.IsEnabled ?? false) == _wasPointableEnabled)
        {
            if (canActivate != _couldActivate) ChangePointer(pointable);
            _couldActivate = canActivate;
            return;
        }

        CurrentPointable.Alive()?.OnPointerExit(Device);
        CurrentPointable = pointable;
        pointable?.OnPointerEnter(Device);
        _wasPointableEnabled = pointable?.IsEnabled ?? false;
        _couldActivate = canActivate;
        ChangePointer(pointable);
    }

    /// <summary>
    /// The hand may have turned since the last step, which on a slow machine is a long time. A free hand that now points at nothing useful
    /// still gets what the player saw marked.
    /// </summary>
    internal void UpdateForPress()
    {
        var marked = CurrentHitInfo;
        if (_action.CanUse(CheckCurrentPointable(out _)) || _action.Spirits.HoldSpirit != null) Update();
        else CurrentHitInfo = marked;
    }

    internal void LeavePointable()
    {
        CurrentPointable.Alive()?.OnPointerExit(Device);
        CurrentPointable = null;
    }

    /// <summary>
    /// With mouse and keys both hands point at the same spot, so a free hand's line runs across whatever the other one carries.
    /// </summary>
    bool CrossesHeldObject => Device._Shown.LocalPose != Pose.Identity && IsOtherHandGrabbing;

    /// <summary>Draws the line from the shown device's tip to the end of the pointer's ray.</summary>
    void ShowAimLine(float rayLength)
    {
        var line = _action._AimLineRenderer;
        var end = Device._Tip.Position + Device._Tip.Forward * rayLength;
        line.Length = rayLength == 0 ? 0 : Vector3.Distance(line.Transform.Position, end);
        if (rayLength > 0) line.Transform.LookAt(end);
    }

    Pointable? CheckCurrentPointable(out float length)
    {
        length = 0;
        if (!_isPointerVisible || !Device.Has(ControlFunctionsMask)) return null;
        if (!IsOutsideWalls)
        {
            _cooldown = DevicePosInvalidCooldownTime;
            return FindAroundTip();
        }
        if (_cooldown > 0)
        {
            _cooldown -= Clock.Delta;
            return null;
        }

        // A target straight ahead comes before one that only the margin of the ray grazes.
        if (Cast(DirectRadius, out length) is { } direct) return direct;
        return IsShootingAt(CurrentHitInfo.Hit.Collider) ? null : Cast(PointerRadius, out length);
    }

    bool IsShootingAt(Collider? collider) => _action.Spirits.HoldSpirit != null && SpiritCollisionController.IsTarget(collider);

    /// <summary>The tip can be inside a large loose object, which has no wall's effect: it can still be caught.</summary>
    Grabbable? FindAroundTip()
    {
        if (!Player.Instance.IsPositionValid(true) || !Device.IsTipBlocked(_action._PointerHitLayerMask, out var hit)) return null;
        FillHitInfo(hit);
        return CurrentHitInfo.Pointable.Alive() is Grabbable { IsEnabled: true } thing && MayPointAt(thing) ? thing : null;
    }

    /// <summary>Casts the pointer's ray, and returns what the hand may point at there.</summary>
    Pointable? Cast(float radius, out float length)
    {
        length = _action._MaxPointerLength;
        var hits = RaycastResultsCache.Value;
        PhysicsUtils.SphereCastAllNonAlloc(Device._Tip.Position, radius, Device._Tip.Forward, out _, out var count, hits, length,
            HitLayerMask, fromCollider: Player.Instance._FootCollider, ignoreColliders: _ignoredColliders);
        var hit = ChooseHit(hits.AsSpan(0, count));
        Array.Clear(hits, 0, count);
        if (hit.Collider != null) length = hit.Distance;
        if (hit.Collider?.Object.AdvancedCompareTag(Const.TagPointerBlocker) == true) return null;

        FillHitInfo(hit);
        if (CurrentHitInfo.Pointable.Alive() is not { IsEnabled: true } pointable || !MayPointAt(pointable)) return null;
        return pointable is Charger charger && KeepsSpiritFrom(charger, hit) ? null : pointable;
    }

    /// <summary>
    /// A strong spirit is never exchanged by a press that may be meant as a shot: at something beside or behind the charger, or at the
    /// partner in front of it. Any other spirit is kept for a mob there that is weak to it.
    /// </summary>
    bool KeepsSpiritFrom(Charger charger, in RayHit hit)
    {
        if (_action.Spirits.HoldSpirit is not { } spirit || spirit.Type == charger.SpiritType) return false;
        var tip = Device._Tip;
        if (!spirit.IsLevelUp) return WouldPassTarget(hit, weakness: spirit.Type);
        return Physics.Sphere(tip.Position, PartnerMargin, tip.Forward, out _, hit.Distance, 1 << Const.LayerPartner)
            || WouldPassTarget(hit);
    }

    /// <summary>Why the hand can't use what lies straight ahead. Also returns the charger, if it is an empty one.</summary>
    internal ClickRefusal FindRefusal(out Charger? emptyCharger)
    {
        emptyCharger = null;
        if (_action.CanUseTarget || _action.Magnet.IsHolding || !Device.Has(ControlFunctionsMask)) return ClickRefusal.None;
        if (!Meets(Device._Tip.Position, SightMetres, out var hit)) return ClickRefusal.None;
        if (_action.IsOutOfReach(hit.Collider!, hit.Distance)) return ClickRefusal.TooFar;
        if (hit.Distance > _action._MaxPointerLength) return ClickRefusal.None;
        var isShot = _action.Spirits.HoldSpirit != null;
        if (hit.Collider!.Object.Get<Lattice>() != null)
        {
            MeetsBehind(hit.Point, out var behind);
            var isSeenTarget = isShot ? SpiritCollisionController.IsTarget(behind.Collider)
                : behind.Collider?.Object.GetInParents<Pointable>() is { IsEnabled: true } seen && MayPointAt(seen);
            return isSeenTarget ? ClickRefusal.BehindLattice : ClickRefusal.None;
        }
        if (isShot)
        {
            // Spirits fly over chargers, so the player may mean something behind it.
            if (!Charger.IsEmptyTarget(hit.Collider) || WouldPassTarget(hit)) return ClickRefusal.None;
            emptyCharger = hit.Collider.Object.Get<Charger>()!;
            return emptyCharger.Refusal;
        }
        var pointable = hit.Collider.Object.GetInParents<Pointable>();
        emptyCharger = pointable as Charger;
        return pointable switch
        {
            null => ClickRefusal.None,
            Grabbable or WarpStone when IsOtherHandGrabbing => ClickRefusal.CarriesAlready,
            _ => pointable.Refusal,
        };
    }

    bool Meets(Vector3 from, float range, out RayHit hit) => PhysicsUtils.RaycastNonAlloc(
        from, Device._Tip.Forward, out hit, range, HitLayerMask, fromCollider: Player.Instance._FootCollider);

    /// <summary>Finds what lies behind a surface. A ray doesn't meet the collider that it starts in.</summary>
    bool MeetsBehind(Vector3 surface, out RayHit hit) =>
        Meets(surface + Device._Tip.Forward * 0.01f, _action._MaxPointerLength, out hit);

    /// <summary>
    /// Whether a shot over the charger would come close to something that it acts on, before, beside or behind it. If a weakness is given,
    /// only mobs that have it count.
    /// </summary>
    bool WouldPassTarget(in RayHit charger, Spirit.SpiritType? weakness = null)
    {
        var tip = Device._Tip;
        var range = charger.Distance + (MeetsBehind(charger.Point, out var behind) ? behind.Distance : _action._MaxPointerLength);
        var hits = RaycastResultsCache.Value;
        PhysicsUtils.SphereCastAllNonAlloc(tip.Position, ShotMargin, tip.Forward, out _, out var count, hits, range, HitLayerMask);
        var isAny = false;
        for (var i = 0; i < count && !isAny; i++)
            isAny = weakness == null ? SpiritCollisionController.IsTarget(hits[i].Collider)
                : hits[i].Collider?.Body?.Get<Mob>()?.MobParamData.WeakSpiritType == weakness;
        Array.Clear(hits, 0, count);
        // Whoever shoots at a walking mob aims ahead of it, where nothing is yet.
        return isAny || Map.Current?.MobSpawnerManager.WouldShotMeetMob(
            tip.Position, tip.Forward * _action._SpiritShootSpeed, range, ShotMargin, weakness) == true;
    }

    /// <summary>Neither the player nor the device's tip is inside a wall. What only makes a charger easier to hit is none.</summary>
    internal bool IsOutsideWalls => Player.Instance.IsPositionValid(true)
        && Device.IsDevicePositionValid(_action._PointerHitLayerMask & ~(1 << Const.LayerChargerLv2));

    /// <summary>Returns the nearest hit, except that the fetters can be targeted through the partner and through walls.</summary>
    RayHit ChooseHit(ReadOnlySpan<RayHit> hits)
    {
        var nearest = FirstUsefulHit(hits);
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
    /// Returns the first hit, skipping empty chargers, and wide colliders of those that can't level up the held spirit. What the spirit
    /// would hit also comes before a wide collider.
    /// </summary>
    RayHit FirstUsefulHit(ReadOnlySpan<RayHit> hits)
    {
        RayHit levelUp = default;
        foreach (ref readonly var hit in hits)
        {
            var collider = hit.Collider!;
            if (Charger.IsEmptyTarget(collider)) continue;
            if (collider.Object.Layer != Const.LayerChargerLv2)
                return levelUp.Collider == null || IsShootingAt(collider) ? hit : levelUp;
            if (collider.Object.GetInParents<Pointable>() is not Charger { IsEnabled: true } charger || !charger.IsLv2Collider(collider))
                return hit;
            if (levelUp.Collider == null && charger.CanLevelUp(Device) && IsInSight(charger, hit)) levelUp = hit;
        }
        return levelUp;
    }

    bool IsInSight(Charger charger, in RayHit hit)
    {
        if (charger.Lv1Collider is not { } core) return false;
        var isBlocked = PhysicsUtils.LinecastNonAlloc(hit.Point, core.ClosestPoint(hit.Point), out var first, _action._PointerHitLayerMask,
            fromCollider: hit.Collider);
        return !isBlocked || charger.IsLv1Collider(first.Collider);
    }

    void FillHitInfo(in RayHit hit)
    {
        var pointable = hit.Collider == CurrentHitInfo.Hit.Collider ? CurrentHitInfo.Pointable : FindPointable(hit.Collider);
        CurrentHitInfo = new HandDeviceControlAction.HitInfo(hit, pointable);
    }

    static Pointable? FindPointable(Collider? collider)
    {
        if (collider == null) return null;
        if (!GameUtils.IsPointableTargetLayer(collider.Object.Layer) && !collider.Object.AdvancedCompareTag(Const.TagPointable))
            return null;

        var pointable = collider.Object.GetInParents<Pointable>();
        if (pointable == null) Log.Warning($"不明なタイプのPointableです ({collider.Name})");
        else if (pointable is Triggerable and not (WarpStone or Lever or PartnerGimmickRetryable))
            Log.Warning($"デバッグ用のTriggerableです ({pointable.GetType().Name})");
        return pointable;
    }

    internal bool MayPointAt(Pointable pointable) => pointable switch
    {
        Charger => Device.Has(Functions.Spirit),
        Grabbable => Device.Has(Functions.Magnet) && !IsOtherHandGrabbing,
        WarpStone => Device.Has(Functions.WarpStone) && !IsOtherHandGrabbing,
        Triggerable => pointable is Lever or PartnerGimmickRetryable,
        _ => true,
    };

    internal bool IsOtherHandGrabbing
    {
        get
        {
            foreach (var other in Device.OtherHandDevices)
                if (other.IsGrabbing(null)) return true;
            return false;
        }
    }
}
