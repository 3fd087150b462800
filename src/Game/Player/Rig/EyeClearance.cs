namespace Game;

/// <summary>
/// Keeps the eyes of a desktop player out of solid things: the body steps aside along the ground, whether the player walks up to a thing
/// or the thing comes closer. It also steps back from the partner while she has his hands, so that both can be seen. What comes too near
/// all the same, such as her hat, fades. A tracked head may go anywhere.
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

    /// <summary>Cosine of the angle up to which two surfaces count as one wall.</summary>
    const float SameWallDot = 0.9f;

    /// <summary>Characters start to fade at this distance.</summary>
    const float FadeMetres = 0.4f;

    // What lies farther below or above the eyes than this is looked over or walked under.
    const float BelowMetres = 0.35f;
    const float AboveMetres = 0.1f;

    /// <summary>The speed at which something that approaches pushes the player away while he stands.</summary>
    const float YieldMetresPerSecond = 2.5f;

    /// <summary>Low-pass filter: the share by which the push approaches the wanted one in each step.</summary>
    const float PushShare = 0.15f;

    /// <summary>A player who can't get past the partner stands still if he has come less far than this in this time.</summary>
    const float ProgressMetres = 0.3f, ProgressSeconds = 2;

    /// <summary>Cosine of the angle up to which he counts as walking the same way.</summary>
    const float SameWayDot = 0.999f;

    readonly int _solidLayers = Layers.Mask("Default", "PlayerMoveable", "ShieldGimmick", "Pointable", "PointableBullet", "Mob");
    readonly Collider?[] _near = new Collider?[32];
    Vector3 _lastPush, _progressFrom, _progressWay;
    float _stuckSeconds;

    protected override void Step()
    {
        var player = Player.Instance;
        var desktop = Devices.Source as DesktopPlayer;
        player.MainCamera?.FadeDistance = desktop != null ? FadeMetres : 0;
        // Whoever leans on purpose may come closer to a wall.
        if (desktop is null or { IsLeaning: true } || !player.AllowMove) return;

        var eyes = player.Transform.Position with { Y = player.FaceTransform!.Position.Y };
        var push = WantedPush(eyes, player);
        var move = player.DeltaMovement.Flat();
        // In full steps, he would shake between two obstacles while he stands still.
        if (move == Vector3.Zero) push = Maths.MoveTowards(Vector3.Zero, push / 2, YieldMetresPerSecond * Clock.Delta);
        // With a free way ahead, obstacles at its sides don't slow the player down.
        else if (IsFree(eyes, move.Normalized(), 2 * ClearanceMetres, out _))
            push -= move.Normalized() * MathF.Min(Vector3.Dot(push, move.Normalized()), 0);
        // Smoothed after the first contact, or he would shake between two obstacles that he walks up to. While he carries the partner or
        // holds her hands, he must not get any nearer to them: she would end up in his head, or their hands would part.
        if (_lastPush != Vector3.Zero && !desktop.IsAnyHandGiven && !Array.Exists(player.Hands, static hand => hand.Magnet.CarriesPartner))
        {
            var smooth = Vector3.Lerp(_lastPush, push, PushShare);
            // Where nothing pushes any more, the rest can only slow him.
            push = smooth.ClampMagnitude(0, MathF.Max(push.Length(), -Vector3.Dot(move, smooth.Normalized())));
        }
        _lastPush = push;
        push += StepBackFromHeldObjects(eyes, player, move);
        foreach (var hand in player.Hands)
            if (hand.Magnet.CarriesPartner) push += StopWithRoomForPartner(eyes, hand, move, push);
        push += Maths.MoveTowards(Vector3.Zero, desktop.StepBackFromPartner, YieldMetresPerSecond * Clock.Delta);
        if (push == Vector3.Zero) return;

        var start = player.Transform.Position;
        player.Transform.Position = GroundMovement.Move(start, start + push, player.NavMeshSettings, player.FootCollider);
    }

    /// <summary>Between two things the pushes cancel out, so that one can stand in a narrow door.</summary>
    Vector3 WantedPush(Vector3 eyes, Player player)
    {
        var total = Vector3.Zero;
        var count = Physics.OverlapSphere(eyes, WideClearanceMetres, _near, _solidLayers, QueryTriggers.Ignore, player.FootCollider);
        foreach (var collider in _near.AsSpan(0, count))
        {
            if (collider!.Object.GetInParents<Grabbable>() is { } thing && player.IsGrabbing(thing)) continue;
            var push = PushFrom(collider, eyes);
            var direction = push.Normalized();
            // Adjacent pieces of one wall push only once.
            total += direction * MathF.Max(push.Length() - MathF.Max(Vector3.Dot(total, direction), 0), 0);
        }
        return total;
    }

    /// <summary>
    /// A held object moves along with the player, so stepping back from it would never end, as when he looks down at a crate before his
    /// feet. He makes room only for what is blocked and fills his view; anything else can at most stop him. The partner is led past
    /// obstacles, so she stops him only if there is a wall in her way or in his.
    /// </summary>
    Vector3 StepBackFromHeldObjects(Vector3 eyes, Player player, Vector3 move)
    {
        var total = Vector3.Zero;
        var isStuck = IsStuck(eyes, move.Normalized());
        foreach (var hand in player.Hands)
        {
            if (hand.HoldGrabbable.Alive() is not { } held) continue;
            var isPartner = held.Object.Layer == Const.LayerFetters;
            var bounds = hand.Magnet.HeldBounds;
            var offset = (eyes - bounds.Center).Flat();
            var wanted = isPartner ? RiderRoute.MinPlayerMetres : HeldObjectWidths * MathF.Max(bounds.Size.X, bounds.Size.Z);
            var missing = wanted - offset.Length();
            if (missing <= 0) continue;

            var isApproaching = Vector3.Dot(move, offset) < 0;
            var way = (isApproaching ? move : hand._Tip.Forward.Flat()).Normalized();
            var isObjectFree = IsFree(bounds.Center, way, wanted, out var objectWall);
            var isPlayerFree = IsFree(eyes, way, 2 * wanted, out var playerWall);
            // What is low is looked over, unless it is too heavy to move along.
            var isTooHeavy = hand.Magnet.IsTooHeavy;
            var isInWay = isPartner || isTooHeavy || bounds.Max.Y > eyes.Y - BelowMetres;
            if (isObjectFree && (isPartner ? isPlayerFree : !isInWay || !isApproaching)) continue;
            if (isPartner && isStuck && isApproaching) return -move;
            // He steps back from the wall that blocks it, but from the object itself if that is too heavy, and round the partner if his own
            // way is free. In a corner, another wall blocks him, and he stops before that one, too.
            var back = (isObjectFree || isTooHeavy || isPartner && isPlayerFree ? offset : objectWall.Normal.Flat()).Normalized();
            var makesRoom = isPartner || isTooHeavy || isInWay && !isObjectFree;
            total += back * MathF.Min(missing, MoveAgainst(back) + (makesRoom ? YieldMetresPerSecond * Clock.Delta : 0));
            if (isObjectFree || isPlayerFree || Vector3.Dot(playerWall.Normal, objectWall.Normal) > SameWallDot) continue;
            back = playerWall.Normal.Flat().Normalized();
            total += back * MoveAgainst(back);
        }
        return total;

        float MoveAgainst(Vector3 direction) => MathF.Max(-Vector3.Dot(move + total, direction), 0);
    }

    /// <summary>
    /// Whether the player walks on without getting anywhere. In a nook, he would be pushed to and fro without end. Call it once per step,
    /// since it counts the time.
    /// </summary>
    bool IsStuck(Vector3 position, Vector3 way)
    {
        _stuckSeconds += Clock.Delta;
        if (Vector3.Distance(position, _progressFrom) > ProgressMetres || Vector3.Dot(way, _progressWay) < SameWayDot)
            (_progressFrom, _progressWay, _stuckSeconds) = (position, way, 0);
        return _stuckSeconds > ProgressSeconds;
    }

    /// <summary>
    /// Stops a player who walks up to a wall while the partner is beside him, so that she fits in between. Otherwise, he would be pushed
    /// back as soon as she is in front of him.
    /// </summary>
    Vector3 StopWithRoomForPartner(Vector3 eyes, HandDevice hand, Vector3 move, Vector3 push)
    {
        const float Range = 2 * RiderRoute.MinPlayerMetres;
        eyes += push;
        var pushedMove = move + push;
        var aim = hand._Tip.Forward.Flat().Normalized();
        var toPartner = (hand.Magnet.HeldBounds.Center - eyes).Flat();
        var isInFront = toPartner.Length() < RiderRoute.MinPlayerMetres && Vector3.Dot(toPartner.Normalized(), aim) > InFrontDot;
        if (isInFront || toPartner.Length() > Range) return Vector3.Zero;
        if (IsFree(eyes, pushedMove.Normalized(), Range, out _) || IsFree(eyes, aim, Range, out var wall)) return Vector3.Zero;
        var normal = wall.Normal.Flat().Normalized();
        // Whoever backs out of a nook has to get past what pushes him towards the wall.
        if (Vector3.Dot(move, normal) >= 0) return Vector3.Zero;
        var room = (wall.Distance - RiderRoute.MinPlayerMetres) * -Vector3.Dot(aim, normal);
        return normal * Math.Clamp(PartnerHalfWidthMetres - room, 0, MathF.Max(-Vector3.Dot(pushedMove, normal), 0));
    }

    bool IsFree(Vector3 from, Vector3 direction, float metres, out RayHit obstacle) =>
        !Physics.Ray(from, direction, out obstacle, metres, _solidLayers, QueryTriggers.Ignore, Player.Instance.FootCollider);

    static Vector3 PushFrom(Collider collider, Vector3 eyes)
    {
        var isMob = collider.Object.Layer == Const.LayerMob;
        var clearance = isMob || collider.Object.Get<Charger>() != null ? WideClearanceMetres : ClearanceMetres;
        var nearest = collider.ClosestPoint(eyes);
        // Nobody looks over a mob that stands this close.
        if (isMob) nearest.Y = MathF.Max(nearest.Y, eyes.Y);
        var height = nearest.Y - eyes.Y;
        if (height is < -BelowMetres or > AboveMetres) return Vector3.Zero;
        if (nearest == eyes) return (eyes - collider.Bounds.Center).Flat().Normalized() * clearance;

        var offset = (eyes - nearest).Flat();
        var wanted = MathF.Sqrt(clearance * clearance - height * height);
        return offset.Normalized() * MathF.Max(wanted - offset.Length(), 0);
    }
}
