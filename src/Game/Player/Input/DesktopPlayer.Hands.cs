namespace Game;

// Hand placement and aiming.
public sealed partial class DesktopPlayer
{
    internal const float MinAimMetres = 1.2f;

    /// <summary>The smoothing rate of the aim distance, per second.</summary>
    const float AimDistanceRate = 18;

    /// <summary>How far the idle hand is lowered while the other one points at a menu.</summary>
    const float MenuIdleDropMetres = 0.35f;

    readonly int _menuLayers = Layers.Mask("UI");
    readonly int _aimLayers = Layers.Mask(
        "Default", "Pointable", "PointableBullet", "Partner", "Fetters", "SpiritObject",
        "Boss", "BossBullet", "BossGimmick", "ShieldGimmick", "Mob");
    readonly int _characterLayers = Layers.Mask("Partner", "Fetters", "Mob");

    /// <summary>The reciprocal of each hand's aim distance.</summary>
    readonly float[] _inverseDistances = [1 / ViewTarget.MaxDistanceMetres, 1 / ViewTarget.MaxDistanceMetres];

    /// <summary>How far ahead the menu pointer is. Beside a panel it keeps the panel's distance, so that it moves on steadily.</summary>
    float _menuDistance = 1;

    /// <summary>The menu pointer's place in the world.</summary>
    public Vector3 MenuPoint { get; private set; }

    /// <summary>In the centre of the view is something that a click would act on if it were nearer.</summary>
    public bool IsTargetTooFar { get; private set; }

    /// <summary>True while a hand holds the partner's, or is on its way there.</summary>
    public bool IsAnyHandGiven => _hands[0].IsGiven || _hands[1].IsGiven;

    /// <summary>Only a cure takes both hands.</summary>
    bool AreBothHandsGiven => _hands[0].IsGiven && _hands[1].IsGiven;
    bool HasJoinedBothHands => _hands[0].HasHeld && _hands[1].HasHeld;

    /// <summary>True while the key would take a hand that the partner offers.</summary>
    public bool IsAnyHandOffered => _hands[0].IsOfferedHand || _hands[1].IsOfferedHand;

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

    /// <summary>Aims both hands at what is in the centre of the view; a warp and a carried object go to the ground behind it.</summary>
    void PointAhead(Vector3 head)
    {
        var view = new DesktopView(head, _pitch, _yaw);
        var eyes = Devices.ToWorld(head);
        var direction = Devices.DirectionToWorld(view.Rotation.Forward());
        var target = ViewTarget.Find(eyes, direction, _aimLayers);
        _isOnTarget = Player.IsExists && !Player.Instance.IsGrabbing(null) && target.Collider?.Object.Layer != Const.LayerPartner
            && (target.IsPointable || SpiritCollisionController.IsTarget(target.Collider));
        IsTargetTooFar = IsTooFar(
            eyes, target.Collider == null ? ViewTarget.Surface(eyes, direction, _aimLayers, HandPointer.SightMetres) : target);
        foreach (var hand in _hands)
        {
            if (hand.TryReachForPartner(view)) continue;
            if (WarpOf(hand) is { } warp) hand.AimWarp(view, warp, GroundDistance(hand, warp.HitLayers));
            else if (hand.Held is { } held) hand.Carry(view, held, GroundDistance(hand, _aimLayers & ~_characterLayers));
            else hand.Aim(view, Devices.ToTrackingSpace(AimPoint(hand)));
            hand.TurnFromAbsorption(view, IsTugging);
        }

        Vector3 AimPoint(DesktopHand hand)
        {
            if (!Player.IsExists || Player.Instance.Hands[(int)hand.Hand] is not { HoldSpirit: not null } device) return target.Point;
            return ViewTarget.Find(eyes, direction, _aimLayers, isShooting: true)
                .MeetingPoint(eyes, direction, device._ControlAction!._SpiritShootSpeed, _aimLayers);
        }

        // Smooth the inverse distance, so that a gap between two near objects does not swing what the hand carries.
        float GroundDistance(DesktopHand hand, int layers)
        {
            var ground = ViewTarget.Surface(eyes, direction, layers).Point;
            ref var inverseDistance = ref _inverseDistances[(int)hand.Hand];
            inverseDistance += (1 / AimDistance(eyes, ground) - inverseDistance) * SmoothingFactor(AimDistanceRate);
            return MathF.Max(1 / inverseDistance, MinAimMetres);
        }
    }

    static bool IsTooFar(Vector3 eyes, in ViewTarget seen)
    {
        if (seen.Collider == null || !Player.IsExists) return false;
        foreach (var hand in Player.Instance.Hands)
            if (hand._ControlAction!.IsOutOfReach(seen.Collider, Vector3.Distance(eyes, seen.Point))) return true;
        return false;
    }

    /// <summary>Only one hand may point at a menu: two pointers would block each other's buttons.</summary>
    void PointAtMenu(Vector3 head)
    {
        var view = new DesktopView(head, ShownPitch, _yaw);
        // The pointer moves in the plane of the screen, not on a sphere, so a sideways move stays on a row of buttons.
        var inView = new Vector3(MathF.Tan(_pointer.X * Maths.DegToRad), -MathF.Tan(_pointer.Y * Maths.DegToRad), 1);
        var direction = Devices.DirectionToWorld(view.Rotation.Rotate(inView).Normalized());
        var panel = ViewTarget.Surface(Devices.ToWorld(head), direction, _menuLayers);
        if (panel.Collider != null) _menuDistance = Vector3.Dot(Devices.ToTrackingSpace(panel.Point) - head, view.Rotation.Forward());
        var point = head + view.Rotation.Rotate(inView) * _menuDistance;
        MenuPoint = Devices.ToWorld(point);
        foreach (var hand in _hands)
        {
            if (hand == MenuHand) hand.AimAtMenu(view, point);
            else if (!hand.TryReachForPartner(view)) hand.Idle(head - Vector3.UnitY * MenuIdleDropMetres, _yaw);
        }
    }

    static float AimDistance(Vector3 eyes, Vector3 point) => MathF.Max(Vector3.Distance(eyes, point), MinAimMetres);
}
