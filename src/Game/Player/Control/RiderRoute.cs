namespace Game;

/// <summary>
/// Leads the carried fetters with the partner on them past scenery that would catch or hide her: over railings, through doors after the
/// player, and never below the ground in front of him.
/// </summary>
sealed class RiderRoute
{
    /// <summary>
    /// The space that she takes up above the fetters' pivot. It is thinner than the colliders, even where her goal presses them into a
    /// wall. Otherwise, that wall would block every way, or a cast that starts there would miss it.
    /// </summary>
    const float LowerMetres = 0.2f, UpperMetres = 1.2f, RadiusMetres = 0.14f;

    /// <summary>How high above the goal or the player's feet she is lifted over an obstacle, in steps that are tried in turn.</summary>
    const float MaxLiftMetres = 1.7f, LiftStepMetres = 0.5f;

    /// <summary>This near to the player, she is lifted over railings only, or she would end up above him on a lamp.</summary>
    const float NearPlayerMetres = 1.7f, MaxNearLiftMetres = 1.2f;

    /// <summary>On the way from the player, ground that rises more than this on each step counts as a ceiling.</summary>
    const float GroundRiseMetres = 0.8f, GroundStepMetres = 1;
    const float GroundSearchMetres = 40;

    /// <summary>She is lowered farther than this below the player's feet only if the hand points steeply down.</summary>
    const float MaxDescentMetres = 1, SteepAimY = -0.6f;

    /// <summary>Step by which a position behind a closed door is moved back to the player's side.</summary>
    const float DoorStepMetres = 0.6f;

    /// <summary>A surface counts as ground if it is flatter than this, and walkable this near.</summary>
    const float GroundNormalY = 0.6f, StandingRoomMetres = 0.5f;

    /// <summary>A shorter way is left to the tether, or she would bob up and down before a wall.</summary>
    const float MinDetourMetres = 0.5f;

    /// <summary>Cosine of the angle up to which a way counts as leading straight away from the player.</summary>
    const float AwayDot = 0.95f;

    /// <summary>Except at a drop target, her goal is no nearer to the player than this, or she would end up in his head.</summary>
    public const float MinPlayerMetres = 1.1f;

    /// <summary>While the player walks, she lags behind her goal by this time, at most by this distance.</summary>
    const float LagSeconds = 0.25f, MaxLagMetres = 1;

    /// <summary>Cosine of the angle up to which a goal counts as ahead of the player.</summary>
    const float AheadDot = 0.8f;

    static readonly PerGame<int> Obstacles = new(() => Layers.Mask("Default", "Pointable"));

    readonly NavPath _path = new();
    Vector3 _lastFeet;

    /// <summary>
    /// Returns where the fetters should go next. The hand wants them at one position, or at the other if a wall is in between.
    /// </summary>
    public Vector3 NextGoal(Vector3 from, Vector3 wanted, Vector3 wantedBeforeWall, Vector3 aim)
    {
        var hasWall = wanted != wantedBeforeWall;
        wanted = Permitted(wanted, aim);
        wantedBeforeWall = hasWall ? Permitted(wantedBeforeWall, aim) : wanted;
        // Whoever looks down at the edge of a platform, or across a rising bridge, would not see her behind it.
        if (GroundBeforeEyes(wanted) is { } visible) wanted = wantedBeforeWall = visible;
        if ((FreeWay(from, wanted) ?? FreeWay(from, wantedBeforeWall)) is { } way) return way;
        // Pushed against an obstacle, she stays there. Otherwise, the way round it starts at the player.
        return LeadsAway(from, wantedBeforeWall) ? wantedBeforeWall : TowardsPlayer(from) ?? wantedBeforeWall;
    }

    /// <summary>
    /// Whether a closed door or gate keeps the player from the ground below a position. However low the gate, she isn't lifted over it.
    /// </summary>
    public static bool IsBehindClosedDoor(Vector3 position) => IsBehindClosedDoor(position, GroundBelow(position));

    static bool IsBehindClosedDoor(Vector3 position, float ground) =>
        NavMesh.IsClosedOff(Player.Instance.Transform.Position, position with { Y = ground }, Player.Instance.NavMeshQueryFilter);

    /// <summary>The ground that hides a position from the player, if any.</summary>
    static Vector3? GroundBeforeEyes(Vector3 position)
    {
        var eyes = Player.Instance.FaceTransform!.Position;
        var way = position + Vector3.UnitY * UpperMetres - eyes;
        return Cast(eyes, eyes, 0, way, out var hit) && IsGround(hit) ? hit.Point : null;
    }

    /// <summary>The nearest position that is above the ground and on the player's side of closed doors.</summary>
    static Vector3 Permitted(Vector3 position, Vector3 aim)
    {
        var feet = Player.Instance.Transform.Position;
        var ground = GroundBelow(position);
        if (IsBehindClosedDoor(position, ground))
        {
            var nearest = feet with { Y = position.Y };
            do position = Maths.MoveTowards(position, nearest, DoorStepMetres);
            while (position != nearest && IsBehindClosedDoor(position));
            ground = GroundBelow(position);
        }
        var isKeptLevel = ground < feet.Y - MaxDescentMetres && aim.Y > SteepAimY;
        return position with { Y = MathF.Max(position.Y, isKeptLevel ? feet.Y : ground) };
    }

    /// <summary>
    /// Moves a goal that is too near to the player out to where the hand points: a wall or a closed door before him can leave no room.
    /// If that is behind the door, she stays where she is.
    /// </summary>
    public Vector3 ClearOfPlayer(Vector3 from, Vector3 position, Vector3 aim)
    {
        var feet = Player.Instance.Transform.Position;
        var walked = feet - _lastFeet;
        _lastFeet = feet;
        var offset = (position - feet).Flat();
        if (offset.Length() >= MinPlayerMetres) return position;

        var ahead = aim.Flat().Normalized();
        var distance = MinPlayerMetres;
        // Along a wall, he would catch up with her.
        if (Vector3.Dot(offset.Normalized(), ahead) > AheadDot)
            distance += Math.Clamp(Vector3.Dot(walked, ahead) / Clock.Step * LagSeconds, 0, MaxLagMetres);
        var clear = (feet + ahead * distance) with { Y = position.Y };
        return IsBehindClosedDoor(clear) ? from : clear;
    }

    static bool LeadsAway(Vector3 from, Vector3 to)
    {
        var fromPlayer = (from - Player.Instance.Transform.Position).Flat();
        return Vector3.Dot(fromPlayer.Normalized(), (to - from).Flat().Normalized()) > AwayDot;
    }

    /// <summary>The way there, straight or over obstacles; null if there is none.</summary>
    static Vector3? FreeWay(Vector3 from, Vector3 to)
    {
        if (Vector3.Distance(from, to) < MinDetourMetres || IsFree(from, to)) return to;
        var feet = Player.Instance.Transform.Position;
        var isNearPlayer = (from - feet).Flat().Length() < NearPlayerMetres;
        var highest = isNearPlayer ? feet.Y + MaxNearLiftMetres : MathF.Max(to.Y, feet.Y) + MaxLiftMetres;
        // The last step ends at the limit, or she would sink back halfway up.
        for (var above = from; IsFree(from, above); above.Y = MathF.Min(above.Y + LiftStepMetres, highest))
        {
            // From there she must get to her goal, or she would stay on top of a jar, or below a bridge.
            var end = to with { Y = above.Y };
            if (IsFree(above, end) && IsFree(end, to)) return above == from ? end : above;
            if (above.Y >= highest) break;
        }
        return null;
    }

    /// <summary>
    /// The height of the ground, or of the player's feet over an abyss. It is followed from the player on, because the far end of a rising
    /// bridge is higher than his head.
    /// </summary>
    static float GroundBelow(Vector3 position)
    {
        var feet = Player.Instance.Transform.Position;
        var way = (position - feet).Flat();
        var steps = MathF.Max(MathF.Ceiling(way.Length() / GroundStepMetres), 1);
        var height = feet.Y;
        for (var i = 1; i <= steps; i++)
        {
            var origin = (feet + way * (i / steps)) with { Y = MathF.Max(height, feet.Y) + GroundRiseMetres };
            height = Cast(origin, origin, 0, -Vector3.UnitY * GroundSearchMetres, out var ground) ? ground.Point.Y : feet.Y;
        }
        return height;
    }

    /// <summary>The player has come through every door on the way, so the path to him leads out from behind a wall.</summary>
    Vector3? TowardsPlayer(Vector3 from)
    {
        var player = Player.Instance;
        var isConnected = NavMeshUtils.CalculatePath(from, player.Transform.Position, player.NavMeshQueryFilter, _path)
            && _path.Status == NavPathStatus.Complete && _path.Corners.Length > 1;
        return isConnected ? _path.Corners[1] with { Y = MathF.Max(_path.Corners[1].Y, from.Y) } : null;
    }

    /// <summary>Whether she fits through between two positions of the fetters. Ground on the way doesn't block her.</summary>
    static bool IsFree(Vector3 from, Vector3 to)
    {
        Vector3 bottom = from + Vector3.UnitY * LowerMetres, top = from + Vector3.UnitY * UpperMetres;
        return !Cast(bottom, top, RadiusMetres, to - from, out var hit) || IsGround(hit);
    }

    /// <summary>Whether there is room to stand. The top of a jar or a lantern is an obstacle like its sides.</summary>
    static bool IsGround(in RayHit hit) =>
        hit.Normal.Y > GroundNormalY && NavMesh.Sample(hit.Point, StandingRoomMetres, Player.Instance.NavMeshQueryFilter, out _);

    static bool Cast(Vector3 bottom, Vector3 top, float radius, Vector3 way, out RayHit hit) => PhysicsUtils.CapsuleCastNonAlloc(
        bottom, top, radius, way.Normalized(), out hit, way.Length(), Obstacles.Value, QueryTriggers.Ignore, Player.Instance.FootCollider);
}
