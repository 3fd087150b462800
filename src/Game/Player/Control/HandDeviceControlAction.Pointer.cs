using Game.Effect;
using static Game.HandDevice;

namespace Game;

public sealed partial class HandDeviceControlAction
{
    /// <summary>The last thing that the pointer met, and what can be pointed at there.</summary>
    public readonly record struct HitInfo(RayHit Hit, Pointable? Pointable);

    const float PointerRadius = 0.04f;

    /// <summary>Seconds for which the pointer stays away after its tip was in a wall.</summary>
    const float DevicePosInvalidCooldownTime = 0.1f;

    static readonly PerGame<RayHit[]> RaycastResultsCache = new(() => new RayHit[1000]);

    public HandDeviceAimLineRenderer _AimLineRenderer = null!;
    public float _MaxPointerLength = 40;

    /// <summary>What the pointer meets, as a mask of layers.</summary>
    public int _PointerHitLayerMask;

    readonly List<Collider> _ignoredColliders = [];
    bool _isPointerVisible = true, _wasPointableEnabled;
    float _cooldown;

    public Pointable? CurrentPointable { get; private set; }
    public HitInfo CurrentHitInfo { get; private set; }

    public void AddIgnorePointerRaycastCollider(Collider collider) => _ignoredColliders.Add(collider);
    public void RemoveIgnorePointerRaycastCollider(Collider collider) => _ignoredColliders.Remove(collider);

    public void SetPointerVisible(bool visible)
    {
        _isPointerVisible = visible;
        if (!visible) _AimLineRenderer.Length = 0;
    }

    void Point()
    {
        var pointable = CheckCurrentPointable(out var length);
        _AimLineRenderer.Length = length;
        if (pointable == CurrentPointable && (pointable?.IsEnabled ?? false) == _wasPointableEnabled) return;

        CurrentPointable.Alive()?.OnPointerExit(Device);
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
        if (!_player.IsPositionValid(true) || !Device.IsDevicePositionValid(_PointerHitLayerMask))
        {
            _cooldown = DevicePosInvalidCooldownTime;
            return null;
        }
        if (_cooldown > 0)
        {
            _cooldown -= Clock.Delta;
            return null;
        }
        length = _MaxPointerLength;
        return null;
    }
}
