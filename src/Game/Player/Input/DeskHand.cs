namespace Game;

/// <summary>
/// One hand of a player at a desk. It keeps its place beside the body and points where the player looks,
/// unless it has been laid on the partner's. All places are in the tracked space, above its floor.
/// </summary>
sealed class DeskHand(Const.LeftOrRight hand)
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

    /// <summary>The arm's length from the neck, which lies that far below the eyes, and the speed at which it reaches out.</summary>
    const float ArmLength = 0.8f, Neck = 0.25f, ReachSpeed = 3;

    /// <summary>A hand closes on another one in the first distance and is free of it beyond the second.</summary>
    const float Touching = 0.1f, Clear = 0.35f;

    /// <summary>For nobody farther off, in metres, does it leave its place.</summary>
    const float Inviting = 2;

    /// <summary>The line of a warp: metres a second, metres from the hand to where it begins to fall, and how far it gets over level ground.</summary>
    const float WarpSpeed = 9, WarpStem = 0.54f, WarpReach = 8.5f;

    /// <summary>How far what it holds reaches ahead of it, in metres, and a little more.</summary>
    const float DeviceLength = 0.25f;

    readonly int _walls = Layers.Mask("Default", "Pointable");
    readonly float _side = hand == Const.LeftOrRight.Left ? -1 : 1;
    Vector3 _place;
    float _aside, _asideAngle;
    bool _isPlaced, _hasClosed;
    Transform? _hers, _left;

    public Const.LeftOrRight Hand => hand;
    public Pose Pose { get; private set; }

    /// <summary>What this hand's magnet holds.</summary>
    public Grabbable? Held => !Player.IsExists ? null :
        (hand == Const.LeftOrRight.Left ? Player.Instance._LeftHandDevice : Player.Instance._RightHandDevice)?.HoldGrabbable.Alive();

    /// <summary>It was given to the partner, or is on its way to her.</summary>
    public bool IsGiven => _hers != null;

    /// <summary>It is closed as it was last, or open for the partner's hand.</summary>
    public bool Grips(bool carries) => _hers != null ? _hasClosed : carries && _left == null;

    /// <summary>Takes its place at once the next time.</summary>
    public void Reset() => _isPlaced = false;

    /// <summary>Reaches for the partner's hand if she offers one to this hand.</summary>
    public void Give()
    {
        if (Held != null || OfferedHand() is not { } offered) return;
        (_hers, _left, _hasClosed) = (offered, null, false);
    }

    public void LetGo() => (_left, _hers) = (_hers, null);

    /// <summary>Points along the view at something in that distance.</summary>
    public void Aim(Vector3 head, float pitch, float yaw, float distance)
    {
        if (Held is { } held) _asideAngle = MathF.Min(MathF.Atan(Aside / Vector3.Distance(head, PlaceOf(held.Transform))) * Maths.Deg, AsideAngle);
        _aside += ((Held != null ? Maths.InverseLerp(LooksDown, LooksAhead, pitch) : 0) - _aside) * DeskPlayer.Share(TurnAside);
        Place(head, Maths.Euler(pitch * PitchShare, yaw, 0), Rest);
        // Far off to its side, nothing that passes the middle of the view swings what it holds.
        distance /= MathF.Max(1 - _aside, 0.01f);
        PointAt(head + (Maths.Euler(pitch, yaw, 0) * Maths.Euler(0, _side * _aside * _asideAngle, 0)).Forward() * distance);
    }

    public void PointAt(Vector3 point) => Pose = new Pose(_place, Maths.LookRotation(point - _place));

    /// <summary>Throws the line of a warp to a place in the view, or as far as it gets that way.</summary>
    public void Throw(Vector3 head, float pitch, float yaw, float distance)
    {
        Place(head, Maths.Euler(pitch * PitchShare, yaw, 0), Rest);
        var goal = head + Maths.Euler(pitch, yaw, 0).Forward() * distance;
        var way = (goal - head).Flat();
        if (way.Length() > WarpReach) goal = head.Flat() + way.Normal() * WarpReach;
        var angle = 0f;
        // The line leaves the hand straight, and how high it then begins follows from the angle.
        for (var i = 0; i < 3; i++) angle = ThrowingAngle(goal - _place - Maths.Euler(-angle, yaw, 0).Forward() * WarpStem);
        Pose = new Pose(_place, Maths.Euler(-angle, Maths.LookRotation(goal - _place).Yaw(), 0));
    }

    /// <summary>At which something comes down on a place, or flies as far as it can.</summary>
    static float ThrowingAngle(Vector3 way)
    {
        float far = way.Flat().Length(), gravity = -Physics.Gravity.Y, square = WarpSpeed * WarpSpeed;
        var root = square * square - gravity * (gravity * far * far + 2 * way.Y * square);
        return root < 0 ? 45 : MathF.Atan2(square - MathF.Sqrt(root), gravity * far) * Maths.Deg;
    }

    /// <summary>Hangs down beside the body, out of the view, and points at nothing.</summary>
    public void Idle(Vector3 head, float yaw)
    {
        Place(head, Maths.Euler(0, yaw, 0), Hip);
        Pose = new Pose(_place, Maths.Euler(85, yaw, 0));
    }

    /// <summary>Lies on the partner's hand, as far as the arm reaches. False when it was not given to her.</summary>
    public bool Reach(Vector3 head)
    {
        if (_left != null && (OfferedHand() != _left || Vector3.Distance(_place, PlaceOf(_left)) > Clear)) _left = null;
        if (_hers != null && OfferedHand() != _hers) LetGo();
        if (_hers == null) return false;

        var neck = head - Vector3.UnitY * Neck;
        var hers = PlaceOf(_hers);
        var goal = neck + (hers - neck).Normal() * MathF.Min(Vector3.Distance(hers, neck), ArmLength);
        _hasClosed |= Vector3.Distance(_place, hers) < Touching;
        _place = Maths.MoveTowards(_place, goal, ReachSpeed * Clock.RealDelta);
        var turn = Maths.LookRotation(goal - neck);
        Pose = new Pose(_place - turn.Rotate(DeskPlayer.Palm), turn);
        return true;
    }

    Transform? OfferedHand() => Partner.IsExists && Partner.Instance.GetOfferedHand(hand).Alive() is { } hers
        && Vector3.Distance(hers.Position, Player.Instance.FaceTransform!.Position) < Inviting ? hers : null;

    static Vector3 PlaceOf(Transform it) => Devices.ToSpace(it.Position);

    void Place(Vector3 head, Quaternion turn, Vector3 rest)
    {
        var place = DrawBack(head, head + turn.Rotate(rest * new Vector3(_side, 1, 1)), turn.Forward().Flat().Normal());
        _place = _isPlaced ? Maths.Lerp(_place, place, DeskPlayer.Share(Follow)) : place;
        _isPlaced = true;
    }

    /// <summary>Close to a wall the arm bends, or the device would be stuck in there.</summary>
    Vector3 DrawBack(Vector3 head, Vector3 place, Vector3 ahead)
    {
        var tip = Devices.ToWorld(place + ahead * DeviceLength);
        if (Held != null || !PhysicsUtils.LinecastNonAlloc(Devices.ToWorld(head with { Y = place.Y }), tip, out var wall, _walls, QueryTriggers.Ignore)) return place;
        return Devices.ToSpace(Devices.ToWorld(place) + wall.Normal * Vector3.Dot(wall.Point - tip, wall.Normal));
    }
}
