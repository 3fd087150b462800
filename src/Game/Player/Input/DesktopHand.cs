namespace Game;

/// <summary>The desktop player's view in tracking space, with its angles in degrees.</summary>
readonly record struct DesktopView(Vector3 Head, float Pitch, float Yaw)
{
    public Quaternion Rotation => Maths.Euler(Pitch, Yaw, 0);
    public Vector3 Centre(float distance) => Head + Rotation.Forward() * distance;
}

/// <summary>
/// One emulated hand of the desktop player. It aims from the eyes, so that nothing can block it that doesn't block the view, but it is
/// shown beside the body. A hand that is given to the partner or points at a menu is where it is shown. All positions are in tracking
/// space, relative to its floor.
/// </summary>
sealed partial class DesktopHand(Const.LeftOrRight hand)
{
    // Where the hand is shown, from the eyes (outwards, up, forward), in metres.
    static readonly Vector3 ReadyOffset = new(0.24f, -0.245f, 0.52f);
    static readonly Vector3 IdleOffset = new(0.3f, -0.75f, 0.05f);

    /// <summary>Puts the pointer's origin, at the device's tip, just before the eyes.</summary>
    const float AimOffsetMetres = -0.14f;

    /// <summary>The shown device points at the view ray at this distance, or at the object that it holds.</summary>
    const float ConvergenceMetres = 6;

    /// <summary>The fraction of the head's upward pitch that the shown hand's position follows. Downwards it follows fully.</summary>
    const float UpwardPitchWeight = 0.7f;

    // Smoothing rates, per second. The aim itself is not smoothed.
    const float FollowRate = 20;
    const float TurnRate = 12;
    const float CarryDropRate = 8;

    // A held object hangs below the view ray, so that the way ahead stays visible. The fetters hang lower, for the rider's sake.
    const float CarryDropMetres = 0.45f;
    const float FettersDropMetres = 1.15f;
    const float MaxCarryDropDegrees = 24;

    /// <summary>The drop never takes a held object nearer to the ground than this, so it lands where the player looks.</summary>
    const float CarryClearanceMetres = 0.1f;

    /// <summary>
    /// Ground deeper than this below the player's feet is a gap. A held object crosses it this far above the feet, or it would slide in
    /// at the far edge.
    /// </summary>
    const float GapDepthMetres = 1, GapClearanceMetres = 0.4f;

    /// <summary>On level ground the rider reaches eye height however low she is carried, so the fetters also hang this far aside.</summary>
    const float RiderShiftMetres = 0.65f;

    // The shift fades out between these downward pitches, so that she lands where the player looks.
    const float FullShiftPitchDegrees = 7;
    const float NoShiftPitchDegrees = 16;

    /// <summary>The horizontal warp distance when the player looks at the horizon.</summary>
    const float MaxWarpMetres = 8.5f;

    readonly int _groundLayers = Layers.Mask("Default", "Pointable");
    readonly float _side = hand == Const.LeftOrRight.Left ? -1 : 1;

    /// <summary>The shown hand's position, and its rotation relative to the view.</summary>
    Vector3 _position;
    Quaternion _turn = Quaternion.Identity;
    bool _hasPosition;

    float _carryDrop, _carryShift;

    public Const.LeftOrRight Hand => hand;
    public Pose Pose { get; private set; }
    public Pose ShownPose { get; private set; }

    /// <summary>The object held by this hand's magnet.</summary>
    public Grabbable? Held => Player.IsExists ? Player.Instance.Hands[(int)hand].HoldGrabbable.Alive() : null;

    Magnet Magnet => Player.Instance.Hands[(int)hand].Magnet;

    /// <summary>Skips the position smoothing on the next update.</summary>
    public void Reset() => _hasPosition = false;

    /// <summary>Moves the shown hand at once, so that it stays beside the body when the tracking space shifts.</summary>
    public void Shift(Vector3 offset) => _position += offset;

    /// <summary>Aims at a point in view.</summary>
    public void Aim(in DesktopView view, Vector3 point)
    {
        _carryDrop = _carryShift = 0;
        AimFromEyes(view, point);
        Show(view, view.Centre(ConvergenceMetres));
    }

    /// <summary>Points at a menu from the hand's usual place in the view, where it covers no button. Then it returns at once.</summary>
    public void AimAtMenu(in DesktopView view, Vector3 point)
    {
        var position = PositionAt(view, ReadyOffset);
        Pose = ShownPose = new Pose(position, Maths.LookRotation(point - position));
    }

    /// <summary>Aims so that the held object hangs below the view ray, but no farther away than the surface in view.</summary>
    public void Carry(in DesktopView view, Grabbable held, float surfaceDistance)
    {
        var toHeld = TrackingPositionOf(held.Transform) - view.Head;
        var distance = Math.Clamp(toHeld.Length(), DesktopPlayer.MinAimMetres, surfaceDistance);
        var onViewRay = view.Centre(distance);
        var drop = held.Object.Layer == Const.LayerFetters ? FettersDropMetres : CarryDropMetres;
        drop = MathF.Min(drop, distance * MathF.Tan(MaxCarryDropDegrees * Maths.DegToRad));
        // Measured along the view, since the drop itself makes the distance to an object at a wall longer.
        var isBeforeSurface = Vector3.Dot(toHeld, view.Rotation.Forward()) < surfaceDistance;
        drop = isBeforeSurface ? LimitDrop(Devices.ToWorld(onViewRay), drop) : 0;
        _carryDrop += (drop - _carryDrop) * DesktopPlayer.SmoothingFactor(CarryDropRate);

        var shift = held.Object.Layer == Const.LayerFetters ? Maths.InverseLerp(NoShiftPitchDegrees, FullShiftPitchDegrees, view.Pitch) : 0;
        _carryShift += (shift * RiderShiftMetres - _carryShift) * DesktopPlayer.SmoothingFactor(CarryDropRate);
        var goal = onViewRay + Maths.Euler(0, view.Yaw, 0).Rotate(new Vector3(_side * _carryShift, -_carryDrop, 0));
        AimFromEyes(view, goal);
        Show(view, goal);
    }

    /// <summary>Limits how far below the view ray an object is held, so that it clears the ground and doesn't sink into gaps.</summary>
    float LimitDrop(Vector3 onViewRay, float drop)
    {
        var feet = Player.Instance.Transform.Position.Y;
        var lowest = ViewTarget.Surface(onViewRay, -Vector3.UnitY, _groundLayers).Point.Y + CarryClearanceMetres;
        var isOverGap = lowest < feet - GapDepthMetres;
        if (isOverGap) lowest = feet + GapClearanceMetres;
        return Math.Clamp(onViewRay.Y - Magnet.HangMetres - lowest, isOverGap ? -Magnet.HangMetres : 0, drop);
    }

    /// <summary>Aims the warp arc at the point on the view ray, or as far towards it as the arc reaches.</summary>
    public void AimWarp(in DesktopView view, HandDeviceWarpAction warp, float distance)
    {
        var goal = view.Centre(distance);
        var horizontal = (goal - view.Head).Flat();
        // Keep the target's height when it is below the floor, so that the arc still reaches lower ground.
        if (horizontal.Length() > MaxWarpMetres)
            goal = (view.Head + horizontal.Normalized() * MaxWarpMetres) with { Y = MathF.Min(goal.Y, 0) };
        var position = view.Head + Maths.Polar(view.Yaw, AimOffsetMetres);
        var rotation = Maths.Euler(-warp.ElevationToReach(goal - position), view.Yaw, 0);
        Pose = new Pose(position, rotation);
        Show(view, view.Head + rotation.Forward() * ConvergenceMetres);
    }

    /// <summary>Lets the hand hang beside the body, out of view.</summary>
    public void Idle(Vector3 head, float yaw)
    {
        MoveTo(PositionAt(new(head, 0, yaw), IdleOffset));
        Pose = ShownPose = new Pose(_position, Maths.Euler(85, yaw, 0));
    }

    static Vector3 TrackingPositionOf(Transform it) => Devices.ToTrackingSpace(it.Position);

    Vector3 PositionAt(in DesktopView view, Vector3 offset) => view.Head + view.Rotation.Rotate(offset * new Vector3(_side, 1, 1));

    /// <summary>Aims at a point along a line through the eyes.</summary>
    void AimFromEyes(in DesktopView view, Vector3 point)
    {
        var toPoint = point - view.Head;
        var rotation = toPoint.Normalized() == Vector3.Zero ? view.Rotation : Maths.LookRotation(toPoint);
        Pose = new Pose(view.Head + rotation.Forward() * AimOffsetMetres, rotation);
    }

    /// <summary>Shows the hand beside the body, with its device turning softly towards a point.</summary>
    void Show(in DesktopView view, Vector3 towards)
    {
        MoveTo(PositionAt(view.Pitch > 0 ? view : view with { Pitch = view.Pitch * UpwardPitchWeight }, ReadyOffset));
        var turn = view.Rotation.Inverse() * Maths.LookRotation(towards - _position);
        _turn = Maths.Slerp(_turn, turn, DesktopPlayer.SmoothingFactor(TurnRate));
        ShownPose = new Pose(_position, view.Rotation * _turn);
    }

    void MoveTo(Vector3 position)
    {
        _position = _hasPosition ? Maths.Lerp(_position, position, DesktopPlayer.SmoothingFactor(FollowRate)) : position;
        _hasPosition = true;
    }
}
