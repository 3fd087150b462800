namespace Game;

/// <summary>The desktop player's way to a place where the partner's hands can be taken.</summary>
static class WayToPartner
{
    /// <summary>Where the player stands to take her hands, in front of her.</summary>
    public const float MeetingDistanceMetres = 1.05f;

    /// <summary>He walks up to her from no farther away than this: as far as she calls.</summary>
    const float MaxApproachMetres = 10.5f;

    /// <summary>Within this distance, and with nothing in between, he steps straight up to her.</summary>
    const float StraightMetres = 2.5f;

    /// <summary>How far round to her side he can stand to take her hands.</summary>
    const float MaxMeetingAngleDegrees = 50;

    /// <summary>How far he walks round her in one go, so that he doesn't walk through her.</summary>
    const float RoundStepDegrees = 40;

    /// <summary>Turns from her front to other places round her, in case something stands there. She turns to the player herself.</summary>
    static readonly float[] PlaceAngles = [0, 30, -30, 60, -60, 90, -90, 135, -135, 180];

    /// <summary>How far from his place an edge may stop him, so that he still reaches her hands.</summary>
    const float ReachOverEdgeMetres = 0.4f;

    static readonly float[] StepBackAngles = [0, 45, -45, 75, -75];

    static readonly NavPath Path = new();

    /// <summary>The result of <see cref="Exists"/>, and the frame that it is valid for.</summary>
    static readonly PerGame<(bool Exists, int Frame)> Answer = new(static () => default);

    public static bool IsNear => Partner.Instance.IsPlayerWithin(MaxApproachMetres);

    /// <summary>Includes some play, so that he doesn't walk and step back in turn.</summary>
    public static bool IsAtMeetingDistance => Distance < MeetingDistanceMetres + 0.1f;

    /// <summary>From where he stands straight up to that distance, or to the edge of the ground.</summary>
    public static Vector3 StepUp
    {
        get
        {
            var step = -FromPartner.Normalized() * MathF.Max(Distance - MeetingDistanceMetres, 0);
            var isCutOff = NavMesh.Ray(Position, Position + step, Player.Instance.NavMeshQueryFilter, out var edge);
            return isCutOff ? (edge.Position - Position).Flat() : step;
        }
    }

    /// <summary>
    /// From beside her front to the place straight before her; zero if he can't stand there. From beside, all joined hands would hang to
    /// one side of his view.
    /// </summary>
    public static Vector3 StepRound
    {
        get
        {
            if (!Player.Instance.AllowMove || !IsInFront(FromPartner)) return Vector3.Zero;
            var partner = Partner.Instance;
            var step = partner.Transform.Forward.Flat().Normalized() * Distance - FromPartner;
            // If she has no room in front, she may turn away as he steps, and their hands would part.
            var hasRoom = partner.JoinHandCure._TurnCheck.HasRoom(partner.Transform.Position, partner.Transform.Forward);
            return hasRoom && IsOnGround(Position, Position + step) ? step : Vector3.Zero;
        }
    }

    /// <summary>From where he stands to that distance: straight back or, with his back to a wall, along it.</summary>
    public static Vector3 StepBack
    {
        get
        {
            const float FreeMetres = 0.3f;
            var missing = MeetingDistanceMetres - Distance;
            if (missing <= 0) return Vector3.Zero;
            var back = FromPartner.Normalized() * missing;
            foreach (var angle in StepBackAngles)
            {
                var step = Maths.Euler(0, angle, 0).Rotate(back);
                if (IsOnGround(Position, Position + step.ClampMagnitude(0, FreeMetres))) return step;
            }
            return back;
        }
    }

    /// <summary>Where an event forbids walking, only the eyes come nearer, so the feet don't count.</summary>
    static Vector3 Position => Player.Instance.FaceTransform!.Position with { Y = Player.Instance.Transform.Position.Y };
    static Vector3 FromPartner => (Position - Partner.Instance.Transform.Position).Flat();
    static float Distance => FromPartner.Length();

    static bool IsStraight => PartnerHandAction.IsWayFree && Distance < StraightMetres
        && (FromPartner + StepUp).Length() < MeetingDistanceMetres + ReachOverEdgeMetres;

    /// <summary>Searched for only once a frame, since hands, view and key hints ask up to 20 times.</summary>
    public static bool Exists
    {
        get
        {
            if (Answer.Value.Frame != Clock.Frame) Answer.Value = (IsStraight || TryFind(), Clock.Frame);
            return Answer.Value.Exists;
        }
    }

    /// <summary>
    /// The vector to the next corner of the way round her, or round what stands between the two; null once he only has to step up to her.
    /// </summary>
    public static Vector3? ToNextCorner()
    {
        if (!Player.Instance.AllowMove) return null;
        if (!IsStraight) return TryFind() ? ToCornerOfPath : Vector3.Zero;
        if (IsInFront(FromPartner)) return null;
        if (ToNextPlaceRoundHer() is { } toNext) return toNext;
        // She turns to him instead, unless she has no room there. Then he squeezes past her.
        var hasTurned = Partner.Instance.JoinHandCure.CurrentState == JoinHandCure.State.CureGuide;
        return hasTurned && TryFind(MaxMeetingAngleDegrees) ? ToCornerOfPath : null;
    }

    static Vector3 ToCornerOfPath => Path.Corners.Length > 1 ? (Path.Corners[1] - Position).Flat() : Vector3.Zero;

    /// <summary>The vector to the next place on the circle round her that leads to her front; null if an edge cuts it off.</summary>
    static Vector3? ToNextPlaceRoundHer()
    {
        Vector3? toNext = null;
        var position = Position;
        var angle = AngleOf(FromPartner);
        while (MathF.Abs(angle) > MaxMeetingAngleDegrees)
        {
            angle = Maths.MoveTowards(angle, 0, RoundStepDegrees);
            var next = PlaceAt(angle);
            if (!IsOnGround(position, next)) return null;
            toNext ??= (next - position).Flat();
            position = next;
        }
        return toNext;
    }

    static Vector3 PlaceAt(float angle)
    {
        var partner = Partner.Instance.Transform;
        return partner.Position + Maths.Euler(0, angle, 0).Rotate(partner.Forward.Flat().Normalized()) * MeetingDistanceMetres;
    }

    /// <summary>Whether he can walk straight from one place to the other.</summary>
    static bool IsOnGround(Vector3 from, Vector3 to) => !NavMesh.Ray(from, to, Player.Instance.NavMeshQueryFilter, out _);

    static float AngleOf(Vector3 fromPartner) => MathUtils.SignedAngleY(Partner.Instance.Transform.Forward, fromPartner);
    static bool IsInFront(Vector3 fromPartner) => MathF.Abs(AngleOf(fromPartner)) <= MaxMeetingAngleDegrees;

    static bool TryFind(float maxAngle = 180)
    {
        var player = Player.Instance;
        if (!player.AllowMove) return false;
        var partner = Partner.Instance.Transform.Position;
        var toEyes = player.FaceTransform!.Position - Position;
        foreach (var angle in PlaceAngles)
        {
            if (MathF.Abs(angle) > maxAngle) return false;
            if (NavMeshUtils.HasNavMesh(PlaceAt(angle), out var ground, player.NavMeshQueryFilter)
                && !GroundMovement.IsBlocked(ground.Position, partner, player.NavMeshSettings, player.FootCollider)
                && PartnerHandAction.IsWayFreeFrom(ground.Position + toEyes)
                && NavMeshUtils.IsReachable(player.Transform.Position, ground.Position, player.NavMeshQueryFilter, Path))
                return StaysNearPartner();
        }
        return false;
    }

    /// <summary>On a long way round a wall, he would stop where she is too far off.</summary>
    static bool StaysNearPartner()
    {
        foreach (var corner in Path.Corners)
            if (Vector3.Distance(corner, Partner.Instance.Transform.Position) > MaxApproachMetres) return false;
        return true;
    }
}
