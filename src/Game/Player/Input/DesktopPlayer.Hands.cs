namespace Game;

// Hand placement and aiming.
public sealed partial class DesktopPlayer
{
    const float MinAimMetres = 1.2f;
    const float MaxAimMetres = 30;

    /// <summary>The smoothing rate of the aim distance, per second.</summary>
    const float AimDistanceRate = 18;

    /// <summary>How far the idle hand is lowered while the other one points at a menu.</summary>
    const float MenuIdleDropMetres = 0.35f;

    readonly int _menuLayers = Layers.Mask("UI");
    readonly int _aimLayers = Layers.Mask(
        "Default", "Pointable", "PointableBullet", "Partner", "Fetters", "SpiritObject",
        "Boss", "BossBullet", "BossGimmick", "ShieldGimmick", "Mob");
    readonly RayHit[] _hits = new RayHit[64];

    /// <summary>The reciprocal of each hand's aim distance.</summary>
    readonly float[] _inverseDistances = [1 / MaxAimMetres, 1 / MaxAimMetres];

    bool IsAnyHandGiven => _hands[0].IsGiven || _hands[1].IsGiven;

    /// <summary>The right hand, unless the partner holds it.</summary>
    DesktopHand MenuHand => IsOnlyFreeHand(_hands[0]) ? _hands[0] : _hands[1];

    /// <summary>True if this hand is free and the partner holds the other one.</summary>
    bool IsOnlyFreeHand(DesktopHand hand) => !hand.IsGiven && _hands[1 - (int)hand.Hand].IsGiven;

    /// <summary>The hand's warp action while the stick is pushed in warp mode; otherwise null.</summary>
    HandDeviceWarpAction? WarpOf(DesktopHand hand)
    {
        if (!Player.IsExists || MoveStick == Vector2.Zero) return null;
        var device = Player.Instance.Hands[(int)hand.Hand];
        return device is { MoveMode: PlayerOptions.MoveMode.WarpMove, IsMoveStrafeController: true } ? device._WarpAction : null;
    }

    /// <summary>Aims both hands at the object in the centre of the view.</summary>
    void PointAhead(Vector3 head)
    {
        var direction = Maths.Euler(_pitch, _yaw, 0).Forward();
        foreach (var hand in _hands)
        {
            if (hand.TryReachForPartner(head)) continue;
            // A warp ignores characters and aims at the ground behind them.
            var warp = WarpOf(hand);
            var distance = DistanceAlong(head, direction, warp?.HitLayers ?? _aimLayers);
            // Smooth the inverse distance, so that a gap between two near objects does not swing the hands apart.
            ref var inverseDistance = ref _inverseDistances[(int)hand.Hand];
            inverseDistance += (1 / distance - inverseDistance) * SmoothingFactor(AimDistanceRate);
            if (warp != null) hand.AimWarp(warp, head, _pitch, _yaw, 1 / inverseDistance);
            else hand.Aim(head, _pitch, _yaw, 1 / inverseDistance);
        }
    }

    /// <summary>Only one hand may point at a menu: two pointers would block each other's buttons.</summary>
    void PointAtMenu(Vector3 head)
    {
        var pitch = Math.Clamp(_pitch + _pointer.Y, -MaxPitchDegrees, MaxPitchDegrees);
        var yaw = _yaw + _pointer.X;
        foreach (var hand in _hands)
        {
            if (hand == MenuHand) hand.Aim(head, pitch, yaw, DistanceAlong(head, Maths.Euler(pitch, yaw, 0).Forward(), _menuLayers));
            else if (!hand.TryReachForPartner(head)) hand.Idle(head - Vector3.UnitY * MenuIdleDropMetres, _yaw);
        }
    }

    /// <summary>Raycasts for the distance to the nearest object, ignoring held objects.</summary>
    float DistanceAlong(Vector3 head, Vector3 direction, int mask)
    {
        if (Devices.Space is not { } space) return MaxAimMetres;
        var count = Physics.RayAll(Devices.ToWorld(head), space.Transform.DirectionToWorld(direction), MaxAimMetres, _hits, mask);
        var distance = MaxAimMetres;
        for (var i = 0; i < count; i++)
            if (_hits[i].Distance < distance && !IsHeld(_hits[i].Collider!)) distance = _hits[i].Distance;
        return MathF.Max(distance, MinAimMetres);
    }

    bool IsHeld(Collider it)
    {
        foreach (var hand in _hands)
            if (hand.Held is { } held && it.Transform.IsSelfOrDescendantOf(held.Transform)) return true;
        return false;
    }
}
