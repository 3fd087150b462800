namespace Game;

/// <summary>
/// One hand of a player at a desk. It keeps its place beside the body and points where the player looks,
/// unless it has been given to the partner. All places are in the tracked space, above its floor.
/// </summary>
sealed partial class DeskHand(Const.LeftOrRight hand)
{
    /// <summary>To the side, up and forward from the eyes.</summary>
    static readonly Vector3 Rest = new(0.25f, -0.28f, 0.5f), Hip = new(0.3f, -0.75f, 0.05f);

    /// <summary>The share of the head's nodding that the hand takes part in.</summary>
    const float PitchShare = 0.7f;

    /// <summary>How quickly it follows, as a rate for each second. Its aim is exact all the while.</summary>
    const float Follow = 20, TurnAside = 10;

    /// <summary>Something held stays beside the view, so that it doesn't hide what lies ahead: by so many metres, but by no more than the angle.</summary>
    const float Aside = 0.45f, AsideAngle = 15;

    /// <summary>Degrees by which the view falls: from the first to the second, the held thing comes to the spot on the ground that the player looks at.</summary>
    const float LooksAhead = 5, LooksDown = 20;

    /// <summary>Towards the horizon a warp is aimed so far, in metres.</summary>
    const float WarpReach = 8.5f;

    /// <summary>How far what it holds reaches ahead of it, in metres, and a little more.</summary>
    const float DeviceLength = 0.25f;

    readonly int _walls = Layers.Mask("Default", "Pointable");
    readonly float _side = hand == Const.LeftOrRight.Left ? -1 : 1;
    Vector3 _place;
    bool _isPlaced;

    /// <summary>How far what it holds is out of the view's way, 0 to 1, and how many degrees that is.</summary>
    float _aside, _asideAngle;

    public Const.LeftOrRight Hand => hand;
    public Pose Pose { get; private set; }

    /// <summary>What this hand's magnet holds.</summary>
    public Grabbable? Held => Player.IsExists ? Player.Instance.Hands[(int)hand].HoldGrabbable.Alive() : null;

    /// <summary>Takes its place at once the next time.</summary>
    public void Reset() => _isPlaced = false;

    /// <summary>Points along the view at something in that distance.</summary>
    public void Aim(Vector3 head, float pitch, float yaw, float distance)
    {
        StepAside(head, pitch);
        Place(head, Maths.Euler(pitch * PitchShare, yaw, 0), Rest);
        // The farther aside, the farther ahead it points: what passes the middle of the view doesn't swing what it holds.
        distance /= MathF.Max(1 - _aside, 0.01f);
        var way = Maths.Euler(pitch, yaw, 0) * Maths.Euler(0, _side * _aside * _asideAngle, 0);
        Pose = new Pose(_place, Maths.LookRotation(head + way.Forward() * distance - _place));
    }

    /// <summary>Throws the line of a warp to a place in the view, or as far as it gets that way.</summary>
    public void Throw(HandDeviceWarpAction warp, Vector3 head, float pitch, float yaw, float distance)
    {
        Place(head, Maths.Euler(pitch * PitchShare, yaw, 0), Rest);
        var goal = head + Maths.Euler(pitch, yaw, 0).Forward() * distance;
        var level = (goal - head).Flat();
        // Ground that lies lower is still met there.
        if (level.Length() > WarpReach) goal = (head + level.Normal() * WarpReach) with { Y = MathF.Min(goal.Y, 0) };
        var way = goal - _place;
        Pose = new Pose(_place, Maths.Euler(-warp.AngleTo(way), Maths.LookRotation(way).Yaw(), 0));
    }

    /// <summary>Hangs down beside the body, out of the view, and points at nothing.</summary>
    public void Idle(Vector3 head, float yaw)
    {
        Place(head, Maths.Euler(0, yaw, 0), Hip);
        Pose = new Pose(_place, Maths.Euler(85, yaw, 0));
    }

    static Vector3 PlaceOf(Transform it) => Devices.ToSpace(it.Position);

    void StepAside(Vector3 head, float pitch)
    {
        var wanted = 0f;
        if (Held is { } held)
        {
            wanted = Maths.InverseLerp(LooksDown, LooksAhead, pitch);
            _asideAngle = MathF.Min(MathF.Atan(Aside / Vector3.Distance(head, PlaceOf(held.Transform))) * Maths.Deg, AsideAngle);
        }
        _aside += (wanted - _aside) * DeskPlayer.Share(TurnAside);
    }

    void Place(Vector3 head, Quaternion turn, Vector3 rest)
    {
        var place = DrawBack(head, head + turn.Rotate(rest * new Vector3(_side, 1, 1)), turn.Forward().Flat().Normal());
        _place = _isPlaced ? Maths.Lerp(_place, place, DeskPlayer.Share(Follow)) : place;
        _isPlaced = true;
    }

    /// <summary>Close to a wall the arm bends, or the device would be stuck in there.</summary>
    Vector3 DrawBack(Vector3 head, Vector3 place, Vector3 ahead)
    {
        var (shoulder, tip) = (Devices.ToWorld(head with { Y = place.Y }), Devices.ToWorld(place + ahead * DeviceLength));
        if (Held != null || !PhysicsUtils.LinecastNonAlloc(shoulder, tip, out var wall, _walls, QueryTriggers.Ignore)) return place;
        return Devices.ToSpace(Devices.ToWorld(place) + wall.Normal * Vector3.Dot(wall.Point - tip, wall.Normal));
    }
}
