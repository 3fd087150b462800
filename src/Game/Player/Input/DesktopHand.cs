namespace Game;

/// <summary>
/// One emulated hand of the desktop player. It rests beside the body and points where the player looks, unless it is given to the
/// partner. All positions are in tracking space, relative to its floor.
/// </summary>
sealed partial class DesktopHand(Const.LeftOrRight hand)
{
    // Offsets from the eyes (outwards, up, forward), in metres.
    static readonly Vector3 AimOffset = new(0.25f, -0.28f, 0.5f);
    static readonly Vector3 IdleOffset = new(0.3f, -0.75f, 0.05f);

    /// <summary>The fraction of the head's pitch that the hand's position follows.</summary>
    const float PitchWeight = 0.7f;

    // Smoothing rates, per second. The aim itself is not smoothed.
    const float FollowRate = 20;
    const float SideShiftRate = 10;

    // A held object is shifted sideways so that it does not block the view.
    const float SideShiftMetres = 0.45f;
    const float MaxSideShiftDegrees = 15;

    // The shift fades out between these downward pitches, so that the object lands where the player looks.
    const float FullShiftPitchDegrees = 5;
    const float NoShiftPitchDegrees = 20;

    /// <summary>The horizontal warp distance when the player looks at the horizon.</summary>
    const float MaxWarpMetres = 8.5f;

    /// <summary>How far the device extends in front of the hand, plus a margin.</summary>
    const float DeviceLengthMetres = 0.25f;

    readonly int _wallLayers = Layers.Mask("Default", "Pointable");
    readonly float _side = hand == Const.LeftOrRight.Left ? -1 : 1;
    Vector3 _position;
    bool _hasPosition;

    /// <summary>The blend weight (0 to 1) and the full angle in degrees of the held object's sideways shift.</summary>
    float _sideShift, _sideShiftDegrees;

    public Const.LeftOrRight Hand => hand;
    public Pose Pose { get; private set; }

    /// <summary>The object held by this hand's magnet.</summary>
    public Grabbable? Held => Player.IsExists ? Player.Instance.Hands[(int)hand].HoldGrabbable.Alive() : null;

    /// <summary>Skips the position smoothing on the next update.</summary>
    public void Reset() => _hasPosition = false;

    /// <summary>Aims at the point on the view ray at this distance.</summary>
    public void Aim(Vector3 head, float pitch, float yaw, float distance)
    {
        UpdateSideShift(head, pitch);
        UpdatePosition(head, Maths.Euler(pitch * PitchWeight, yaw, 0), AimOffset);
        // Aim farther ahead as the shift grows, so that objects crossing the view centre do not swing the held object.
        distance /= MathF.Max(1 - _sideShift, 0.01f);
        var aimRotation = Maths.Euler(pitch, yaw, 0) * Maths.Euler(0, _side * _sideShift * _sideShiftDegrees, 0);
        Pose = new Pose(_position, Maths.LookRotation(head + aimRotation.Forward() * distance - _position));
    }

    /// <summary>Aims the warp arc at the point on the view ray, or as far towards it as the arc reaches.</summary>
    public void AimWarp(HandDeviceWarpAction warp, Vector3 head, float pitch, float yaw, float distance)
    {
        UpdatePosition(head, Maths.Euler(pitch * PitchWeight, yaw, 0), AimOffset);
        var goal = head + Maths.Euler(pitch, yaw, 0).Forward() * distance;
        var horizontal = (goal - head).Flat();
        // Keep the target's height when it is below the floor, so that the arc still reaches lower ground.
        if (horizontal.Length() > MaxWarpMetres) goal = (head + horizontal.Normalized() * MaxWarpMetres) with { Y = MathF.Min(goal.Y, 0) };
        var toGoal = goal - _position;
        Pose = new Pose(_position, Maths.Euler(-warp.ElevationToReach(toGoal), Maths.LookRotation(toGoal).Yaw(), 0));
    }

    /// <summary>Lets the hand hang beside the body, out of view.</summary>
    public void Idle(Vector3 head, float yaw)
    {
        UpdatePosition(head, Maths.Euler(0, yaw, 0), IdleOffset);
        Pose = new Pose(_position, Maths.Euler(85, yaw, 0));
    }

    static Vector3 TrackingPositionOf(Transform it) => Devices.ToTrackingSpace(it.Position);

    void UpdateSideShift(Vector3 head, float pitch)
    {
        var wanted = 0f;
        if (Held is { } held)
        {
            wanted = Maths.InverseLerp(NoShiftPitchDegrees, FullShiftPitchDegrees, pitch);
            var distance = Vector3.Distance(head, TrackingPositionOf(held.Transform));
            _sideShiftDegrees = MathF.Min(MathF.Atan(SideShiftMetres / distance) * Maths.RadToDeg, MaxSideShiftDegrees);
        }
        _sideShift += (wanted - _sideShift) * DesktopPlayer.SmoothingFactor(SideShiftRate);
    }

    void UpdatePosition(Vector3 head, Quaternion rotation, Vector3 offset)
    {
        var position = AvoidWalls(head, head + rotation.Rotate(offset * new Vector3(_side, 1, 1)), rotation.Forward().Flat().Normalized());
        _position = _hasPosition ? Maths.Lerp(_position, position, DesktopPlayer.SmoothingFactor(FollowRate)) : position;
        _hasPosition = true;
    }

    /// <summary>Pulls the hand back near a wall, so that the device does not clip into it.</summary>
    Vector3 AvoidWalls(Vector3 head, Vector3 position, Vector3 ahead)
    {
        var shoulder = Devices.ToWorld(head with { Y = position.Y });
        var tip = Devices.ToWorld(position + ahead * DeviceLengthMetres);
        if (Held != null || !PhysicsUtils.LinecastNonAlloc(shoulder, tip, out var wall, _wallLayers, QueryTriggers.Ignore)) return position;
        return Devices.ToTrackingSpace(Devices.ToWorld(position) + wall.Normal * Vector3.Dot(wall.Point - tip, wall.Normal));
    }
}
