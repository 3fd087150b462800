namespace Game;

// What is too heavy for the magnet alone comes only a little off the ground, until the partner takes the player's other hand.
public sealed partial class HandDeviceControlAction
{
    /// <summary>The speed at which it sinks back when it has got too high.</summary>
    const float SinkingSpeed = 10;

    /// <summary>How far above the player's feet the magnet alone lifts it.</summary>
    public float _Lv2MagnetHeightLimit = 0.3f;

    Freeze? _originalConstraints;

    /// <summary>Where it would be if nothing held it down, seen from the tether's end.</summary>
    Vector3 _objectPlace;

    /// <summary>The partner helps, so that heavy things can be carried too.</summary>
    public bool IsLevelUpMagnet { get; private set; }

    static bool IsPartnerHelping => Partner.IsExists && Partner.Instance.IsHoldingHand;
    bool IsTooHeavy => GrabObject!.IsLv2Grabbable && !IsLevelUpMagnet;

    /// <summary>The partner has taken the player's hand, or left it: then what is held falls. False when it does.</summary>
    bool ChangeLevel()
    {
        if (IsLevelUpMagnet)
        {
            LetGo(isBreak: true);
            return false;
        }
        IsLevelUpMagnet = true;
        ApplyTetherParams(TetherSet);
        _MagnetConnectionEffect.SetLevelUp(true);
        return true;
    }

    /// <summary>Lets it rise only straight up and only a little. How far the tether would lift it beyond, in metres; none while it may follow.</summary>
    float? HoldDown()
    {
        if (!IsTooHeavy)
        {
            RevertConstraints();
            return null;
        }
        var body = GrabObject!._Rigidbody;
        var (bounds, place) = (HeldBounds, body.Transform.Position);
        var limit = _player.Transform.Position.Y + _Lv2MagnetHeightLimit + place.Y - bounds.Min.Y;
        var over = _TargetTether.Transform.PointToWorld(_objectPlace).Y - limit;
        // A hand that wants it lower takes it along, wherever its tether hangs by now.
        if (over < 0 || _HandTether.Transform.Position.Y < GrabPoint.Y)
        {
            OverwriteConstraints(Freeze.PositionX | Freeze.PositionZ);
            return null;
        }
        OverwriteConstraints(Freeze.Position);

        var speed = SinkingSpeed;
        if (place.Y >= limit)
        {
            var ground = NearestTo(place with { Y = bounds.Min.Y }, -Vector3.UnitY, place.Y - limit, _PointerHitLayerMask);
            if (ground is { } under) limit = MathF.Max(limit, place.Y + under.Point.Y - bounds.Min.Y);
        }
        else
        {
            speed = MathF.Max(0.1f, body.Velocity.Y);
            var ceiling = NearestTo(place with { Y = bounds.Max.Y }, Vector3.UnitY, limit - place.Y, _PointerHitLayerMask);
            if (ceiling is { } above) limit = MathF.Min(limit, place.Y + above.Point.Y - bounds.Max.Y);
        }
        body.Transform.Position = place with { Y = Maths.MoveTowards(place.Y, limit, speed * Clock.Step) };
        return over;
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
