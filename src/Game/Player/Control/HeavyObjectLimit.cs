namespace Game;

/// <summary>Holds a heavy (level-2) object down while the partner doesn't help: it rises only slightly, and not sideways.</summary>
sealed class HeavyObjectLimit(HandDeviceControlAction action, MagnetTether tether)
{
    /// <summary>Speed in m/s at which an object above the height limit sinks back.</summary>
    const float SinkingSpeed = 10;

    Body? _body;
    Freeze? _originalConstraints;

    /// <summary>The object's position at the start of the grab, in the target tether's local space.</summary>
    Vector3 _objectInTetherSpace;

    public void Begin(Grabbable grabbable)
    {
        _body = grabbable._Rigidbody;
        _objectInTetherSpace = action._TargetTether.Transform.PointToLocal(_body.Transform.Position);
    }

    /// <summary>
    /// Restricts the object to vertical motion below the height limit. Returns how many metres the tether pulls beyond the limit, or
    /// null when it doesn't.
    /// </summary>
    public float? Apply()
    {
        var body = _body!;
        var bounds = tether.Held.Bounds;
        var position = body.Transform.Position;
        var limit = Player.Instance.Transform.Position.Y + action._Lv2MagnetHeightLimit + position.Y - bounds.Min.Y;
        var overshoot = action._TargetTether.Transform.PointToWorld(_objectInTetherSpace).Y - limit;
        // Always follow a hand that pulls downwards, even while the target tether is still above the limit.
        if (overshoot < 0 || action._HandTether.Transform.Position.Y < tether.GrabPoint.Y)
        {
            AddConstraints(Freeze.PositionX | Freeze.PositionZ);
            return null;
        }
        AddConstraints(Freeze.Position);

        var speed = SinkingSpeed;
        if (position.Y >= limit)
        {
            var bottom = position with { Y = bounds.Min.Y };
            if (tether.Held.RaycastNearest(bottom, -Vector3.UnitY, position.Y - limit, action._PointerHitLayerMask) is { } ground)
                limit = MathF.Max(limit, position.Y + ground.Point.Y - bounds.Min.Y);
        }
        else
        {
            speed = MathF.Max(0.1f, body.Velocity.Y);
            var top = position with { Y = bounds.Max.Y };
            if (tether.Held.RaycastNearest(top, Vector3.UnitY, limit - position.Y, action._PointerHitLayerMask) is { } ceiling)
                limit = MathF.Min(limit, position.Y + ceiling.Point.Y - bounds.Max.Y);
        }
        body.Transform.Position = position with { Y = Maths.MoveTowards(position.Y, limit, speed * Clock.Step) };
        return overshoot;
    }

    /// <summary>Restores the body's own constraints.</summary>
    public void Revert()
    {
        if (_originalConstraints is { } original) _body!.Freeze = original;
        _originalConstraints = null;
    }

    void AddConstraints(Freeze more)
    {
        _originalConstraints ??= _body!.Freeze;
        _body!.Freeze = _originalConstraints.Value | more;
    }
}
