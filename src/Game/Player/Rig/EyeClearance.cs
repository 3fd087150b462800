namespace Game;

/// <summary>
/// Keeps the eyes of a desktop player out of solid things: he stops before them or slides along, and makes room for what comes closer. He
/// also steps back from the partner while she has his hands, so that both can be seen. What comes too near all the same, such as her hat,
/// fades. A tracked head may go anywhere.
/// </summary>
[Runs(Order = 10)]
public sealed class EyeClearance : Component
{
    const float ClearanceMetres = 0.5f;

    /// <summary>From a mob, whose head and arms reach beyond its collider, and from a charger, whose spirit would fill the view.</summary>
    const float WideClearanceMetres = 0.8f;

    /// <summary>From the middle of an object that the magnet holds and that can't get out of the way, by its width.</summary>
    const float HeldObjectWidths = 1.1f;

    const float PartnerHalfWidthMetres = 0.25f;

    /// <summary>Cosine of the angle up to which the partner counts as in front of the player.</summary>
    const float InFrontDot = 0.95f;

    /// <summary>Characters start to fade at this distance.</summary>
    const float FadeMetres = 0.4f;

    // What lies farther below or above the eyes than this is looked over or walked under.
    const float BelowMetres = 0.35f;
    const float AboveMetres = 0.1f;

    /// <summary>How fast the player makes room, and the share of the missing distance that he makes up for in one step.</summary>
    const float YieldMetresPerSecond = 4, YieldShare = 0.5f;

    readonly int _solidLayers = Layers.Mask("Default", "PlayerMoveable", "ShieldGimmick", "Pointable", "PointableBullet", "Mob");
    readonly Collider?[] _near = new Collider?[32];

    /// <summary>How far the next step must lead away from a surface or, if negative, how much nearer it may come.</summary>
    readonly List<(Vector3 Normal, float Metres)> _limits = [];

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
        _limits.Clear();
        LimitByObstacles(eyes, player, step);
        foreach (var hand in player.Hands)
        {
            if (hand.HoldGrabbable == null) continue;
            if (!hand.Magnet.CarriesPartner) LimitByLoad(eyes, hand.Magnet, hand._Tip.Forward, step);
            else LimitByPartner(eyes, hand.Magnet.HeldBounds.Center, hand._Tip.Forward.Flat().Normalized(), step);
        }
        var steered = WithinLimits(step);
        // Whoever was pushed back while he walks on would shake.
        steered -= step.Normalized() * MathF.Min(Vector3.Dot(steered, step.Normalized()), 0);
        return steered + Maths.MoveTowards(Vector3.Zero, desktop.StepBackFromPartner, YieldMetresPerSecond * Clock.Delta);
    }

    /// <summary>In a gap that is too narrow, what is missing is shared out between both sides.</summary>
    Vector3 WithinLimits(Vector3 step)
    {
        const int Iterations = 16;
        const float Relaxation = 0.5f;
        for (var i = 0; i < Iterations; i++)
            foreach (var (normal, metres) in _limits) step += normal * MathF.Max(metres - Vector3.Dot(step, normal), 0) * Relaxation;
        return step;
    }

    void Limit(Vector3 normal, float missing) =>
        _limits.Add((normal, missing < 0 ? missing : MathF.Min(missing * YieldShare, YieldMetresPerSecond * Clock.Delta)));

    /// <summary>He stops there, but doesn't make room.</summary>
    void LimitApproach(Vector3 normal, float missing) => Limit(normal, MathF.Min(missing, 0));

    void LimitByObstacles(Vector3 eyes, Player player, Vector3 step)
    {
        const float AheadMetres = 2 * ClearanceMetres;
        // With a free way ahead, such as a narrow door, obstacles at its sides don't slow him down.
        var ahead = step.Normalized();
        var isFreeAhead = step != Vector3.Zero && IsFree(eyes, ahead, AheadMetres, out _) && IsPassable(player, ahead * ClearanceMetres);
        var reach = WideClearanceMetres + step.Length();
        var count = Physics.OverlapSphere(eyes, reach, _near, _solidLayers, QueryTriggers.Ignore, player.FootCollider);
        foreach (var collider in _near.AsSpan(0, count))
        {
            if (collider!.Object.GetInParents<Grabbable>() is { } thing && player.IsGrabbing(thing)) continue;
            if (MissingTo(collider, eyes) is not var (normal, missing)) continue;
            if (isFreeAhead) normal -= ahead * MathF.Min(Vector3.Dot(normal, ahead), 0);
            Limit(normal.Normalized(), missing * normal.Length());
        }
    }

    /// <summary>
    /// What he holds moves along with him, so making room for it would never end, as when he looks down at a crate before his feet. He does
    /// so only if it is blocked and fills his view; anything else can at most stop him.
    /// </summary>
    void LimitByLoad(Vector3 eyes, Magnet magnet, Vector3 aim, Vector3 step)
    {
        var bounds = magnet.HeldBounds;
        var offset = (eyes - bounds.Center).Flat();
        var clearance = HeldObjectWidths * MathF.Max(bounds.Size.X, bounds.Size.Z);
        var missing = clearance - offset.Length();
        if (missing <= -step.Length()) return;

        var isApproaching = Vector3.Dot(step, offset) < 0;
        var way = (isApproaching ? step : aim.Flat()).Normalized();
        var isFree = IsFree(bounds.Center, way, clearance, out var wall);
        // What is low is looked over, and what catches on stairs is lifted as he climbs them.
        var fillsView = bounds.Max.Y > eyes.Y - BelowMetres;
        if (magnet.IsTooHeavy) LimitApproach(offset.Normalized(), missing);
        else if (!isFree && !IsStep(wall)) LimitByWall(eyes, wall, clearance, missing, step, fillsView);
        else if (isFree && fillsView && isApproaching && !IsWalkable(way * 2 * clearance)) LimitApproach(offset.Normalized(), missing);
    }

    /// <summary>She is led past obstacles, so she limits him only if there is a wall in her way or in his.</summary>
    void LimitByPartner(Vector3 eyes, Vector3 partner, Vector3 aim, Vector3 step)
    {
        const float Clearance = RiderRoute.MinPlayerMetres, LaggingMetres = 0.4f, SameWayDot = 0.7f;
        var offset = (eyes - partner).Flat();
        var missing = Clearance - offset.Length();
        if (missing > -step.Length())
        {
            var way = Vector3.Dot(step, offset) < 0 ? step.Normalized() : aim;
            var isHerWayFree = IsFree(partner, way, Clearance, out var wall);
            var isHisWayFree = IsFree(eyes, way, 2 * Clearance, out _);
            if (!isHerWayFree && !isHisWayFree) LimitByWall(eyes, wall, Clearance, missing, step, makesRoom: true);
            else if (!isHerWayFree || !isHisWayFree) Limit(offset.Normalized(), missing);
            // Led round something, she may lag behind him.
            else if (Vector3.Dot(step.Normalized(), aim) > SameWayDot) Limit(offset.Normalized(), LaggingMetres - offset.Length());
        }

        // A player who walks up to a wall while she is beside him leaves room for her in between.
        var isInFront = missing > 0 && Vector3.Dot(-offset.Normalized(), aim) > InFrontDot;
        if (step == Vector3.Zero || isInFront || offset.Length() > 2 * Clearance) return;
        if (IsFree(eyes, step.Normalized(), 2 * Clearance, out _) || IsFree(eyes, aim, 2 * Clearance, out var ahead)) return;
        var normal = ahead.Normal.Flat().Normalized();
        LimitApproach(normal, PartnerHalfWidthMetres + (ahead.Distance - Clearance) * Vector3.Dot(aim, normal));
    }

    /// <summary>He keeps away from the wall that blocks what he holds and, in a corner, from the next one along it.</summary>
    void LimitByWall(Vector3 eyes, in RayHit wall, float clearance, float missing, Vector3 step, bool makesRoom)
    {
        var normal = wall.Normal.Flat().Normalized();
        if (makesRoom) Limit(normal, missing);
        else LimitApproach(normal, missing);
        if (!IsFree(eyes, Maths.ProjectOnPlane(step, normal).Normalized(), 2 * clearance, out var next))
            LimitApproach(next.Normal.Flat().Normalized(), missing);
    }

    bool IsFree(Vector3 from, Vector3 direction, float metres, out RayHit obstacle) =>
        !Physics.Ray(from, direction, out obstacle, metres, _solidLayers, QueryTriggers.Ignore, Player.Instance.FootCollider);

    /// <summary>Whether the ground lets him go that way, if only along an edge.</summary>
    static bool IsPassable(Player player, Vector3 way)
    {
        const float Share = 0.95f;
        var start = player.Transform.Position;
        var end = GroundMovement.Move(start, start + way, player.NavMeshSettings, player.FootCollider);
        return Vector3.Dot(end - start, way) > Share * way.LengthSquared();
    }

    static bool IsWalkable(Vector3 way)
    {
        var feet = Player.Instance.Transform.Position;
        return !NavMesh.Ray(feet, feet + way, Player.Instance.NavMeshQueryFilter, out _);
    }

    /// <summary>Whether the obstacle is a step of stairs, with ground to stand on at its height.</summary>
    static bool IsStep(in RayHit obstacle)
    {
        const float Metres = 0.5f;
        return NavMesh.Sample(obstacle.Point, Metres, Player.Instance.NavMeshQueryFilter, out _);
    }

    /// <summary>The direction away from a collider, and the missing distance; null if it is looked over or walked under.</summary>
    static (Vector3 Normal, float Metres)? MissingTo(Collider collider, Vector3 eyes)
    {
        var isMob = collider.Object.Layer == Const.LayerMob;
        var clearance = isMob || collider.Object.Get<Charger>() != null ? WideClearanceMetres : ClearanceMetres;
        var nearest = collider.ClosestPoint(eyes);
        // Nobody looks over a mob that stands this close.
        if (isMob) nearest.Y = MathF.Max(nearest.Y, eyes.Y);
        var height = nearest.Y - eyes.Y;
        if (height is < -BelowMetres or > AboveMetres) return null;
        if (nearest == eyes) return ((eyes - collider.Bounds.Center).Flat().Normalized(), clearance);

        var offset = (eyes - nearest).Flat();
        return (offset.Normalized(), MathF.Sqrt(clearance * clearance - height * height) - offset.Length());
    }
}
