namespace Game;

/// <summary>
/// One emulated hand of the desktop player. It rests beside the body and points where the player looks, unless it is given to the
/// partner. All positions are in tracking space, relative to its floor.
/// </summary>
sealed partial class DesktopHand(Const.LeftOrRight hand)
{
    // Offsets from the eyes (outwards, up, forward), in metres.
    static readonly Vector3 AimOffset = new(0.24f, -0.245f, 0.52f);
    static readonly Vector3 IdleOffset = new(0.3f, -0.75f, 0.05f);

    /// <summary>Where the hand goes when something blocks its ray but not the view: almost onto the view ray.</summary>
    static readonly Vector3 InnerOffset = new(0.02f, -0.04f, 0.5f);

    /// <summary>The number of positions tried between the usual offset and the inner one.</summary>
    const int InwardSteps = 5;

    /// <summary>A little wider than the pointer's ray and a spirit in flight.</summary>
    const float ClearanceMetres = 0.06f;

    /// <summary>The fraction of the head's upward pitch that the hand's position follows. Downwards it follows fully.</summary>
    const float UpwardPitchWeight = 0.7f;

    // Smoothing rates, per second. The aim itself is not smoothed.
    const float FollowRate = 20;
    const float CarryDropRate = 8;

    // A held object hangs below the view ray, so that the way ahead stays visible. The fetters hang lower, for the rider's sake.
    const float CarryDropMetres = 0.45f;
    const float FettersDropMetres = 1.15f;
    const float MaxCarryDropDegrees = 24;

    /// <summary>The drop never takes a held object nearer to the ground than this, so it lands where the player looks.</summary>
    const float CarryClearanceMetres = 0.6f;

    /// <summary>On level ground the rider reaches eye height however low she is carried, so the fetters also hang this far aside.</summary>
    const float RiderShiftMetres = 0.65f;

    // The shift fades out between these downward pitches, so that she lands where the player looks.
    const float FullShiftPitchDegrees = 7;
    const float NoShiftPitchDegrees = 16;

    /// <summary>The horizontal warp distance when the player looks at the horizon.</summary>
    const float MaxWarpMetres = 8.5f;

    /// <summary>How far the device extends in front of the hand, plus a margin.</summary>
    const float DeviceLengthMetres = 0.25f;

    readonly int _solidLayers = Layers.Mask("Default");
    readonly int _groundLayers = Layers.Mask("Default", "Pointable");
    readonly int _blockingLayers = Layers.Mask("Default", "Pointable", "Partner", "Fetters");
    readonly float _side = hand == Const.LeftOrRight.Left ? -1 : 1;
    Vector3 _position;
    bool _hasPosition;

    float _carryDrop, _carryShift;

    public Const.LeftOrRight Hand => hand;
    public Pose Pose { get; private set; }

    /// <summary>The object held by this hand's magnet.</summary>
    public Grabbable? Held => Player.IsExists ? Player.Instance.Hands[(int)hand].HoldGrabbable.Alive() : null;

    /// <summary>Skips the position smoothing on the next update.</summary>
    public void Reset() => _hasPosition = false;

    /// <summary>Aims at the point on the view ray at this distance.</summary>
    public void Aim(Vector3 head, float pitch, float yaw, float distance) =>
        AimFrom(head, FollowedRotation(pitch, yaw), AimOffset, head + Maths.Euler(pitch, yaw, 0).Forward() * distance);

    /// <summary>Points at a menu from the hand's usual place in the view, where it covers no button.</summary>
    public void AimAtMenu(Vector3 head, float pitch, float yaw, Vector3 point)
    {
        _position = PositionAt(head, Maths.Euler(pitch, yaw, 0), AimOffset);
        Pose = new Pose(_position, Maths.LookRotation(point - _position));
    }

    /// <summary>Aims at a target in view, moving inwards as far as needed to get a free line to it.</summary>
    public void AimAt(Vector3 head, float pitch, float yaw, in ViewTarget target)
    {
        var point = Devices.ToTrackingSpace(target.Point);
        for (var step = 0; step <= InwardSteps; step++)
        {
            var inward = (float)step / InwardSteps;
            var rotation = Maths.Slerp(FollowedRotation(pitch, yaw), Maths.Euler(pitch, yaw, 0), inward);
            var offset = Vector3.Lerp(AimOffset, InnerOffset, inward);
            if (!HasFreeLine(PositionAt(head, rotation, offset), target)) continue;
            AimFrom(head, rotation, offset, point);
            return;
        }
        AimFrom(head, Maths.Euler(pitch, yaw, 0), InnerOffset, point);
    }

    /// <summary>Aims so that the held object hangs below the view ray, but no farther away than the surface in view.</summary>
    public void Carry(Vector3 head, float pitch, float yaw, Grabbable held, float surfaceDistance)
    {
        var distance = Math.Clamp(Vector3.Distance(head, TrackingPositionOf(held.Transform)), DesktopPlayer.MinAimMetres, surfaceDistance);
        var onViewRay = head + Maths.Euler(pitch, yaw, 0).Forward() * distance;
        var drop = held.Object.Layer == Const.LayerFetters ? FettersDropMetres : CarryDropMetres;
        drop = MathF.Min(drop, distance * MathF.Tan(MaxCarryDropDegrees * Maths.DegToRad));
        var above = Devices.ToWorld(onViewRay);
        var height = above.Y - ViewTarget.Surface(above, -Vector3.UnitY, _groundLayers).Point.Y;
        drop = distance < surfaceDistance ? Math.Clamp(height - CarryClearanceMetres, 0, drop) : 0;
        _carryDrop += (drop - _carryDrop) * DesktopPlayer.SmoothingFactor(CarryDropRate);

        var shift = held.Object.Layer == Const.LayerFetters ? Maths.InverseLerp(NoShiftPitchDegrees, FullShiftPitchDegrees, pitch) : 0;
        _carryShift += (shift * RiderShiftMetres - _carryShift) * DesktopPlayer.SmoothingFactor(CarryDropRate);
        var offset = Maths.Euler(0, yaw, 0).Rotate(new Vector3(_side * _carryShift, -_carryDrop, 0));
        AimFrom(head, FollowedRotation(pitch, yaw), AimOffset, onViewRay + offset);
    }

    /// <summary>Aims the warp arc at the point on the view ray, or as far towards it as the arc reaches.</summary>
    public void AimWarp(HandDeviceWarpAction warp, Vector3 head, float pitch, float yaw, float distance)
    {
        UpdatePosition(head, FollowedRotation(pitch, yaw), AimOffset);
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

    static Quaternion FollowedRotation(float pitch, float yaw) => Maths.Euler(pitch > 0 ? pitch : pitch * UpwardPitchWeight, yaw, 0);

    Vector3 PositionAt(Vector3 head, Quaternion rotation, Vector3 offset) => head + rotation.Rotate(offset * new Vector3(_side, 1, 1));

    void AimFrom(Vector3 head, Quaternion rotation, Vector3 offset, Vector3 point)
    {
        if (Held == null) _carryDrop = _carryShift = 0;
        UpdatePosition(head, rotation, offset);
        Pose = new Pose(_position, Maths.LookRotation(point - _position));
    }

    /// <summary>Whether nothing but the target itself, or what lies right beside it, is on the line from a hand position.</summary>
    bool HasFreeLine(Vector3 position, in ViewTarget target)
    {
        const float BesideMetres = 0.25f;
        // The last fraction of the line runs beside the view ray and is not tested: moving the hand inwards would not clear it.
        const float ConvergedFraction = 0.17f;
        var from = Devices.ToWorld(position);
        var line = target.Point - from;
        var length = line.Length() - (target.IsPointable ? 0 : MathF.Max(BesideMetres, line.Length() * ConvergedFraction));
        if (length <= 0 || !Physics.Sphere(from, ClearanceMetres, line.Normalized(), out var hit, length, _blockingLayers)) return true;
        return hit.Collider == target.Collider || target.Collider?.Object.Layer == Const.LayerFetters
            || hit.Collider!.Object.GetInParents<Pointable>() is { } owner && owner == target.Collider?.Object.GetInParents<Pointable>()
            || hit.Distance > line.Length() - 2 * ClearanceMetres;
    }

    void UpdatePosition(Vector3 head, Quaternion rotation, Vector3 offset)
    {
        var position = AvoidWalls(head, PositionAt(head, rotation, offset), rotation.Forward());
        _position = _hasPosition ? Maths.Lerp(_position, position, DesktopPlayer.SmoothingFactor(FollowRate)) : position;
        _hasPosition = true;
    }

    /// <summary>
    /// Pulls the hand back near a wall, or near a pointable that it could not point at from inside. It goes towards the chest, where the
    /// device neither clips nor fills the view.
    /// </summary>
    Vector3 AvoidWalls(Vector3 head, Vector3 position, Vector3 ahead)
    {
        var eyes = Devices.ToWorld(head);
        var toTip = Devices.ToWorld(position + ahead * DeviceLengthMetres) - eyes;
        var layers = Held == null ? _groundLayers : _solidLayers;
        if (!Physics.Sphere(eyes, ClearanceMetres, toTip.Normalized(), out var wall, toTip.Length(), layers)) return position;
        var free = MathF.Max(wall.Distance - DeviceLengthMetres, 0) / (toTip.Length() - DeviceLengthMetres);
        return Vector3.Lerp(head - Vector3.UnitY * EyesToNeckMetres, position, free);
    }
}
