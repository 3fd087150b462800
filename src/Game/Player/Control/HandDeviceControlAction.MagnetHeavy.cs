namespace Game;

// Magnet: heavy (level-2) objects rise only slightly unless the partner holds the player's other hand.
public sealed partial class HandDeviceControlAction
{
    /// <summary>Speed in m/s at which a heavy object above the height limit sinks back.</summary>
    const float SinkingSpeed = 10;

    /// <summary>How far above the player's feet the level-1 magnet lifts a heavy object, in metres.</summary>
    public float _Lv2MagnetHeightLimit = 0.3f;

    Freeze? _originalConstraints;

    /// <summary>The object's position at the start of the grab, in the target tether's local space.</summary>
    Vector3 _objectInTetherSpace;

    /// <summary>True while the partner holds the player's hand, which lets the magnet carry heavy objects.</summary>
    public bool IsLevelUpMagnet { get; private set; }

    static bool IsPartnerHoldingHand => Partner.IsExists && Partner.Instance.IsHoldingHand;
    bool IsTooHeavy => GrabObject!.IsLv2Grabbable && !IsLevelUpMagnet;

    /// <summary>
    /// Levels the magnet up when the partner takes the player's hand. When she lets go, breaks the grab and returns false.
    /// </summary>
    bool ChangeLevel()
    {
        if (IsLevelUpMagnet)
        {
            EndGrab(isBreak: true);
            return false;
        }
        IsLevelUpMagnet = true;
        ApplyTetherParams(CurrentTetherParams);
        _MagnetConnectionEffect.SetLevelUp(true);
        return true;
    }

    /// <summary>
    /// Restricts a heavy object to vertical motion below the height limit. Returns how many metres the tether pulls beyond the limit,
    /// or null when the object is not being held down.
    /// </summary>
    float? LimitHeavyObject()
    {
        if (!IsTooHeavy)
        {
            RevertConstraints();
            return null;
        }
        var body = GrabObject!._Rigidbody;
        var bounds = HeldBounds;
        var position = body.Transform.Position;
        var limit = _player.Transform.Position.Y + _Lv2MagnetHeightLimit + position.Y - bounds.Min.Y;
        var overshoot = _TargetTether.Transform.PointToWorld(_objectInTetherSpace).Y - limit;
        // Always follow a hand that pulls downwards, even while the target tether is still above the limit.
        if (overshoot < 0 || _HandTether.Transform.Position.Y < GrabPoint.Y)
        {
            OverwriteConstraints(Freeze.PositionX | Freeze.PositionZ);
            return null;
        }
        OverwriteConstraints(Freeze.Position);

        var speed = SinkingSpeed;
        if (position.Y >= limit)
        {
            var ground = RaycastNearest(position with { Y = bounds.Min.Y }, -Vector3.UnitY, position.Y - limit, _PointerHitLayerMask);
            if (ground is { } under) limit = MathF.Max(limit, position.Y + under.Point.Y - bounds.Min.Y);
        }
        else
        {
            speed = MathF.Max(0.1f, body.Velocity.Y);
            var ceiling = RaycastNearest(position with { Y = bounds.Max.Y }, Vector3.UnitY, limit - position.Y, _PointerHitLayerMask);
            if (ceiling is { } above) limit = MathF.Min(limit, position.Y + above.Point.Y - bounds.Max.Y);
        }
        body.Transform.Position = position with { Y = Maths.MoveTowards(position.Y, limit, speed * Clock.Step) };
        return overshoot;
    }

    void OverwriteConstraints(Freeze more)
    {
        var body = GrabObject!._Rigidbody;
        _originalConstraints ??= body.Freeze;
        body.Freeze = _originalConstraints.Value | more;
    }

    void RevertConstraints()
    {
        if (_originalConstraints is { } original) GrabObject!._Rigidbody.Freeze = original;
        _originalConstraints = null;
    }
}
