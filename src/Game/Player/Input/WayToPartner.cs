namespace Game;

/// <summary>The desktop player's way to a place where the partner's hands can be taken.</summary>
static class WayToPartner
{
    /// <summary>Where the player stands to take her hands, in front of her.</summary>
    public const float MeetingDistanceMetres = 1.05f;

    /// <summary>Within this distance, and with nothing in between, he steps straight up to her.</summary>
    const float NearMetres = 2.5f;

    /// <summary>Turns from her front to other places round her, in case something stands there. She turns to the player herself.</summary>
    static readonly float[] PlaceAngles = [0, 30, -30, 60, -60, 90, -90, 135, -135, 180];

    static readonly float[] StepBackAngles = [0, 45, -45, 75, -75];

    static readonly NavPath Path = new();

    /// <summary>Includes some play, so that he doesn't walk and step back in turn.</summary>
    public static bool IsAtMeetingDistance => Distance < MeetingDistanceMetres + 0.1f;

    /// <summary>From where he stands straight up to that distance.</summary>
    public static Vector3 StepUp => -FromPartner.Normalized() * MathF.Max(Distance - MeetingDistanceMetres, 0);

    /// <summary>From where he stands to that distance: straight back or, with his back to a wall, along it.</summary>
    public static Vector3 StepBack
    {
        get
        {
            const float FreeMetres = 0.3f;
            var missing = MeetingDistanceMetres - Distance;
            if (missing <= 0) return Vector3.Zero;
            var back = FromPartner.Normalized() * missing;
            var player = Player.Instance;
            var position = player.Transform.Position;
            foreach (var angle in StepBackAngles)
            {
                var step = Maths.Euler(0, angle, 0).Rotate(back);
                if (!NavMesh.Ray(position, position + step.Normalized() * FreeMetres, player.NavMeshQueryFilter, out _)) return step;
            }
            return back;
        }
    }

    static Vector3 FromPartner => (Player.Instance.Transform.Position - Partner.Instance.Transform.Position).Flat();
    static float Distance => FromPartner.Length();

    static bool IsStraight
    {
        get
        {
            if (!PartnerHandAction.IsWayFree || Distance >= NearMetres) return false;
            var position = Player.Instance.Transform.Position;
            return !NavMesh.Ray(position, position + StepUp, Player.Instance.NavMeshQueryFilter, out _);
        }
    }

    public static bool Exists => IsStraight || TryFind();

    /// <summary>
    /// The vector to the next corner of the way round what stands between the two; null once the way is short and straight.
    /// </summary>
    public static Vector3? ToNextCorner()
    {
        if (IsStraight || !Player.Instance.AllowMove) return null;
        return TryFind() && Path.Corners.Length > 1 ? (Path.Corners[1] - Player.Instance.Transform.Position).Flat() : Vector3.Zero;
    }

    static bool TryFind()
    {
        var player = Player.Instance;
        if (!player.AllowMove) return false;
        var partner = Partner.Instance.Transform;
        foreach (var angle in PlaceAngles)
        {
            var place = partner.Position + Maths.Euler(0, angle, 0).Rotate(partner.Forward.Flat().Normalized()) * MeetingDistanceMetres;
            if (NavMeshUtils.HasNavMesh(place, out var ground, player.NavMeshQueryFilter)
                && !GroundMovement.IsBlocked(ground.Position, partner.Position, player.NavMeshSettings, player.FootCollider)
                && NavMeshUtils.IsReachable(player.Transform.Position, ground.Position, player.NavMeshQueryFilter, Path))
                return true;
        }
        return false;
    }
}
