namespace Game;

/// <summary>
/// Keeps the eyes of a desktop player out of solid things: he stops before them or slides along, and makes room for what comes closer. He
/// also steps back from the partner while she has his hands, so that both can be seen. What comes too near all the same, such as her hat,
/// fades. A tracked head may go anywhere.
/// </summary>
[Runs(Order = StepOrder.EyeClearance)]
public sealed class EyeClearance : Component
{
    /// <summary>The player stops at this distance, and makes room for what comes nearer.</summary>
    const float ClearanceMetres = 0.5f;

    /// <summary>From a mob, whose head and arms reach beyond its collider, and from a charger, whose spirit would fill the view.</summary>
    const float WideClearanceMetres = 0.8f;

    /// <summary>The least distance, which he keeps even from what he walks up to.</summary>
    const float MinMetres = 0.25f;

    const float PartnerHalfWidthMetres = 0.25f;

    /// <summary>Cosines of the angles up to which he faces a wall with a load or the partner. She passes the sides of pilasters.</summary>
    const float FacingLoadDot = 0.45f, FacingPartnerDot = 0.7f;

    /// <summary>Characters start to fade at this distance.</summary>
    const float FadeMetres = 0.4f;

    // What lies farther below or above the eyes than this is looked over or walked under.
    const float BelowMetres = 0.35f;
    const float AboveMetres = 0.1f;

    /// <summary>How fast the player makes room.</summary>
    const float YieldMetresPerSecond = 4;

    readonly int _solidLayers = Layers.Mask("Default", "PlayerMoveable", "ShieldGimmick", "Pointable", "PointableBullet", "Mob");
    readonly Collider?[] _near = new Collider?[32];

    /// <summary>How far the next step must lead in a direction or, if negative, how far it may lead the other way.</summary>
    readonly List<(Vector3 Direction, float Metres)> _limits = [];

    protected override void Step()
    {
        var player = Player.Instance;
        player.MainCamera?.FadeDistance = Devices.Source is DesktopPlayer ? FadeMetres : 0;
        // A walking player has been steered already.
        if (player.IsMoving || !player.AllowMove) return;
        var start = player.Transform.Position;
        player.Transform.Position = GroundMovement.Move(start, start + Steer(Vector3.Zero), player.NavMeshSettings, player.FootCollider);
    }

    /// <summary>Returns the step that is nearest to the wanted one and keeps the eyes clear.</summary>
    public Vector3 Steer(Vector3 step)
    {
        // Whoever leans on purpose may come closer to a wall.
        if (Devices.Source is not DesktopPlayer { IsLeaning: false } desktop) return step;

        var player = Player.Instance;
        var eyes = player.Transform.Position with { Y = player.FaceTransform!.Position.Y };
        var ahead = player.FaceTransform.Forward.Flat().Normalized();
        foreach (var hand in player.Hands)
            if (hand.Magnet.CarriesPartner) LimitByPartner(hand.Magnet.HeldBounds, eyes, ahead, isWalking: step != Vector3.Zero);
        var steered = ApplyLimits(step);
        // Walking hand in hand with her, he keeps his distance as usual.
        var isTakingHands = step == Vector3.Zero && (desktop.IsAnyHandGiven || desktop.IsApproachingPartner);
        // Obstacles have the last word, so that he doesn't back into a wall to make room for the partner whom he carries.
        LimitByObstacles(player, eyes, step, isTakingHands);
        // Making room for them, he must not use up the room that his load has before a wall.
        foreach (var hand in player.Hands)
            if (hand.Magnet is { IsHolding: true, CarriesPartner: false }) LimitByLoad(hand.Magnet, eyes, ahead);
        var maxYield = YieldMetresPerSecond * Clock.Delta;
        // While the partner has his hands, she and a wall close behind him share the room in between.
        var back = desktop.StepBackFromPartner;
        _limits.Add((back.Normalized(), MathF.Min(back.Length(), maxYield)));
        // Between two posts, the nearest step that leads away from both at once can be several times as long.
        return ApplyLimits(steered).ClampMagnitude(0, step.Length() + maxYield);
    }

    /// <summary>
    /// Brings a step within the limits by projecting it onto each in turn, and clears them. In a gap that is too narrow, what is missing is
    /// shared out between both sides.
    /// </summary>
    Vector3 ApplyLimits(Vector3 step)
    {
        const int Iterations = 16;
        const float Relaxation = 0.5f;
        for (var i = 0; i < Iterations; i++)
            foreach (var (direction, metres) in _limits)
                step += direction * MathF.Max(metres - Vector3.Dot(step, direction), 0) * Relaxation;
        _limits.Clear();
        return step;
    }

    /// <summary>
    /// Lets him come no nearer than the <paramref name="clearance"/>, and makes him step away from what is nearer than the
    /// <paramref name="room"/>. The limit scales with the length of <paramref name="away"/>.
    /// </summary>
    void Limit(Vector3 away, float distance, float clearance, float room)
    {
        var metres = distance > clearance ? clearance - distance : MathF.Max(room - distance, 0);
        _limits.Add((away.Normalized(), MathF.Min(metres * away.Length(), YieldMetresPerSecond * Clock.Delta)));
    }

    void LimitByObstacles(Player player, Vector3 eyes, Vector3 step, bool isTakingHands)
    {
        var ahead = step.Normalized();
        var isWayFree = step == Vector3.Zero || !HitsObstacle(eyes, ahead, 2 * ClearanceMetres, out _);
        var reach = WideClearanceMetres + step.Length();
        var count = Physics.OverlapSphere(eyes, reach, _near, _solidLayers, QueryTriggers.Ignore, player.FootCollider);
        foreach (var collider in _near.AsSpan(0, count))
        {
            var isMob = collider!.Object.Layer == Const.LayerMob;
            var nearest = collider.ClosestPoint(eyes);
            // Nobody looks over a mob that stands this close.
            if (isMob) nearest.Y = MathF.Max(nearest.Y, eyes.Y);
            var height = nearest.Y - eyes.Y;
            if (height is < -BelowMetres or > AboveMetres) continue;

            var away = (eyes - (nearest == eyes ? collider.Bounds.Center : nearest)).Flat().Normalized();
            var onwards = Vector3.Dot(away, ahead);
            // What is beside a free way, such as the posts of a narrow door, leads him aside, but neither back nor on. Only a mob that he
            // has behind him drives him on.
            if (isWayFree && (onwards < 0 || !isMob)) away -= ahead * onwards;
            var clearance = isMob || collider.Object.Get<Charger>() != null ? WideClearanceMetres : ClearanceMetres;
            clearance = MathF.Sqrt(clearance * clearance - height * height);
            // A lantern beside the partner must not keep him from her hands.
            if (!isMob && isTakingHands) clearance = MinMetres;
            // Stepping back from what he walks up to, he would shake.
            Limit(away, (eyes - nearest).Flat().Length(), clearance, room: isWayFree ? clearance : MinMetres);
        }
    }

    /// <summary>
    /// What he holds hangs in front of him, so it limits how far he walks that way. Where he can walk on past it, it comes along, and what
    /// catches on stairs is lifted as he climbs them. Before a wall or railing he stops or slides along, with room for it in between.
    /// </summary>
    void LimitByLoad(Magnet magnet, Vector3 eyes, Vector3 ahead)
    {
        const float MinDotInFront = 0.7f;
        var bounds = magnet.HeldBounds;
        var toLoad = (bounds.Center - eyes).Flat();
        // A light load that has caught on something beside him doesn't stop him.
        if (Vector3.Dot(toLoad.Normalized(), ahead) < (magnet.IsTooHeavy ? 0 : MinDotInFront)) return;

        var halfWidth = MathF.Max(bounds.Size.X, bounds.Size.Z) / 2;
        var isWayFree = !magnet.IsTooHeavy && IsWalkable(toLoad + toLoad.Normalized() * (halfWidth + ClearanceMetres));
        var comesAlong = isWayFree || !magnet.IsTooHeavy && LimitByWalls(bounds, halfWidth, eyes, ahead);
        if (comesAlong && bounds.Max.Y < eyes.Y) return;
        // He never makes room for it: it would follow him without end.
        Limit(-ahead, HorizontalDistance(eyes, bounds), isWayFree ? MinMetres : ClearanceMetres, room: 0);
    }

    /// <summary>
    /// Leaves room for a load before the walls that he faces. It comes along beside others. Returns whether there are any of either kind.
    /// </summary>
    bool LimitByWalls(in Bounds load, float halfWidth, Vector3 eyes, Vector3 ahead)
    {
        const float TreadMetres = 0.22f;
        var room = 2 * halfWidth + ClearanceMetres;
        var toLoad = ahead * Vector3.Dot(load.Center - eyes, ahead);
        var from = load.Center with { Y = MathF.Min(load.Center.Y, eyes.Y) } - toLoad;
        var right = new Vector3(ahead.Z, 0, -ahead.X) * halfWidth;
        var hasWall = false;
        // A post may be narrower than the load, and in a corner, a different wall is behind each of its sides.
        foreach (var side in (ReadOnlySpan<Vector3>)[-right, Vector3.Zero, right])
        {
            var isFaced = FacesWall(from + side, ahead, 2 * room, FacingLoadDot, out var away, out var metres);
            hasWall |= away != Vector3.Zero;
            // What the load has passed already needs no room.
            if (!isFaced || Vector3.Dot(toLoad, -away) > metres) continue;
            // On stairs it needs none either, since it is lifted as he climbs. Only their treads are walkable this close to what stops it.
            var isStair = NavMesh.Sample(from + side - away * metres, TreadMetres, Player.Instance.NavMeshQueryFilter, out _);
            if (!isStair) Limit(away, metres, clearance: room, room: 0);
        }
        return hasWall;
    }

    /// <summary>
    /// The partner is led past obstacles, so she limits him only before one that he faces. There he leaves room for her in between, or she
    /// would end up beside him or in his face.
    /// </summary>
    void LimitByPartner(in Bounds partner, Vector3 eyes, Vector3 ahead, bool isWalking)
    {
        const float Room = RiderRoute.MinPlayerMetres + PartnerHalfWidthMetres;
        var distance = HorizontalDistance(eyes, partner);
        var isInFront = Vector3.Dot((partner.Center - eyes).Flat(), ahead) >= 0;
        if (isInFront && HitsObstacle(eyes, ahead, Room, out _)) Limit(-ahead, distance, MinMetres, room: MinMetres);

        var missing = ClearanceMetres - (isInFront ? distance : 0);
        // The posts of a door that he looks through don't hold them up.
        if (missing <= 0 && !HitsObstacle(eyes, ahead, 2 * Room, out _)) return;
        // In a corner, a different wall is behind each of her sides.
        var right = new Vector3(ahead.Z, 0, -ahead.X) * PartnerHalfWidthMetres;
        foreach (var side in (ReadOnlySpan<Vector3>)[-right, right])
        {
            if (!FacesWall(eyes + side, ahead, 2 * Room, FacingPartnerDot, out var away, out var metres)) continue;
            var room = Room * -Vector3.Dot(ahead, away);
            // Stepping back while he walks, he would shake.
            Limit(away, metres, room, room: isWalking ? 0 : MathF.Min(metres + missing, room));
        }
    }

    /// <summary>
    /// Whether he faces a wall within a distance along his view, the way straight away from it (zero if there is none), and how near it is.
    /// </summary>
    bool FacesWall(Vector3 from, Vector3 ahead, float metres, float minCosine, out Vector3 away, out float nearest)
    {
        var isHit = HitsObstacle(from, ahead, metres, out var wall);
        away = wall.Normal.Flat().Normalized();
        var cosine = -Vector3.Dot(ahead, away);
        nearest = wall.Distance * cosine;
        return isHit && cosine > minCosine;
    }

    bool HitsObstacle(Vector3 from, Vector3 ahead, float metres, out RayHit hit) =>
        Physics.Ray(from, ahead, out hit, metres, _solidLayers, QueryTriggers.Ignore, Player.Instance.FootCollider);

    static float HorizontalDistance(Vector3 eyes, in Bounds bounds) => (bounds.ClosestPoint(eyes) - eyes).Flat().Length();

    static bool IsWalkable(Vector3 way)
    {
        var feet = Player.Instance.Transform.Position;
        return !NavMesh.Ray(feet, feet + way, Player.Instance.NavMeshQueryFilter, out _);
    }
}
