namespace Game;

/// <summary>Takes the partner off the fetters: finds a free spot beside them, plays the dismount animation and moves her there.</summary>
public sealed class PartnerSubActionDismount
{
    public enum EventState { Start, Dismount, End }
    public enum Result { Executing, Succeed, Failed, Remount }

    const float DismountDistance = 1;

    /// <summary>The largest height difference between the fetters and her landing spot.</summary>
    const float DismountAcceptableHeight = 0.33f;

    /// <summary>From a kerb or a ledge she hops down as far as this, if there is no room beside her.</summary>
    const float MaxHopMetres = 1;
    const int DirectionCount = 8;

    /// <summary>She doesn't land this close to the player.</summary>
    const float PlayerClearanceMetres = 0.8f;
    const float AnimationTimeoutSeconds = 10;

    static readonly NameHash StartTrigger = "Common_FettersDismountStart", EndTrigger = "Common_FettersDismountEnd";
    static readonly NameHash DismountState = "fettersDisMount";
    static readonly NavFilter Ground = new(NavMesh.AllAreas, GameConst.PartnerNavMeshAgentID);

    readonly AnimationStatePassedChecker _endChecker = new(null, 0);
    Pose _from, _to;
    float _time;

    public EventState CurrentState { get; private set; }
    public bool IsReady => CurrentState == EventState.Start;

    static Partner Partner => Partner.Instance;
    static Fetters Fetters => Partner.Fetters;

    public void Reset()
    {
        if (!IsReady && Partner.IsExists) Partner.Animator.ResetTrigger(StartTrigger);
        CurrentState = EventState.Start;
    }

    public Result UpdateAction(float dismountTime)
    {
        if (CurrentState == EventState.Start) return TryStart();
        if (CurrentState == EventState.End) return AwaitLanding();
        if (!Slide(dismountTime)) return Result.Executing;

        CurrentState = EventState.End;
        Partner.Animator.SetTrigger(EndTrigger);
        _endChecker.SetAnimator(Partner.Animator);
        _endChecker.Register(DismountState, "[PartnerSubActionDismount] > DismountEnd", AnimationTimeoutSeconds);
        _endChecker.IsInState = true;
        return Result.Executing;
    }

    Result TryStart()
    {
        if (!Fetters.IsLanded()) return Result.Failed;
        if (!Partner.IsTaggedMotion(Partner.FettersIdleTagHash, acceptInTransition: true)) return Result.Executing;
        if (FindLandingSpot() is not { } spot) return Result.Failed;

        _from = Partner.Transform.Pose;
        _to = spot;
        _time = 0;
        Partner.RemoveAllParentConstraints();
        Partner.Animator.SetTrigger(StartTrigger);
        CurrentState = EventState.Dismount;
        return Result.Executing;
    }

    bool Slide(float dismountTime)
    {
        if (_time <= 0 && Partner.Animator.Current().ShortName != DismountState) return false;
        _time += Clock.Delta;
        Partner.Transform.Pose = Pose.Lerp(_from, _to, _time / dismountTime);
        return _time >= dismountTime;
    }

    Result AwaitLanding()
    {
        var isLanded = Fetters.IsLanded();
        if (isLanded && !_endChecker.UpdateCheck()) return Result.Executing;
        CurrentState = EventState.Start;
        if (!isLanded) return Result.Remount;
        Partner.ApplyDismountSettings();
        return Result.Succeed;
    }

    static Pose? FindLandingSpot() => FindLandingSpot(DismountAcceptableHeight)
        ?? (Fetters.PlaceState == FettersPlace.Constraint.None ? FindLandingSpot(MaxHopMetres) : null);

    /// <summary>
    /// Tries the place's direction or else her own, and then, outside any place, the other directions around the fetters. With a mouse the
    /// player can't lean past her, so there she takes the free spot that is farthest from his way to the fetters.
    /// </summary>
    static Pose? FindLandingSpot(float maxDrop)
    {
        var isForced = Fetters.PlaceState == FettersPlace.Constraint.DismountForward;
        var forward = (isForced ? Fetters.DismountDirection : Partner.Transform.Forward).Flat().Normalized();
        // Locked fetters can't be moved to try again, so then the player has to make way.
        var avoidsPlayer = !isForced || Fetters.Grabbable.IsEnabled;
        var count = Fetters.PlaceState == FettersPlace.Constraint.None ? DirectionCount : 1;
        var toPlayer = Devices.Source is DesktopPlayer
            ? (Player.Instance.Transform.Position - Fetters.Transform.Position).Flat().Normalized()
            : Vector3.Zero;
        Pose? best = null;
        var leastInTheWay = float.PositiveInfinity;
        for (var i = 0; i < count; i++)
        {
            var direction = Maths.Euler(0, i * 360f / DirectionCount, 0).Rotate(forward);
            var candidate = Fetters.Transform.Position + direction * DismountDistance;
            if (avoidsPlayer && IsInBoundPlayer(candidate) || IsBlocked(direction)) continue;
            // Quarters, so that of two spots that are nearly as good the one in front of her is chosen.
            var inTheWay = MathF.Round(4 * MathF.Abs(Vector3.Dot(direction, toPlayer)));
            if (inTheWay >= leastInTheWay || FindGround(candidate, maxDrop) is not { } ground) continue;
            best = new Pose(ground, Maths.LookRotation(direction));
            leastInTheWay = inTheWay;
        }
        return best;
    }

    static bool IsInBoundPlayer(Vector3 position) =>
        (Player.Instance.Transform.Position - position).Flat().Length() <= PlayerClearanceMetres;

    static bool IsBlocked(Vector3 direction)
    {
        // The player is tested by distance, and her own fetters are no obstacle.
        var mask =
            PhysicsUtils.GetCollisionLayerMask(Const.LayerPartner, Const.LayerPlayer, Const.LayerPlayerDiveInControl, Const.LayerFetters);
        return Physics.Ray(Fetters.CenterTopLocator.Position, direction, out _, Partner.PhysicsColliderRadius + DismountDistance, mask);
    }

    /// <summary>The floor under the nearest point of the navigation mesh, which only approximates it.</summary>
    static Vector3? FindGround(Vector3 candidate, float maxDrop)
    {
        if (maxDrop > DismountAcceptableHeight && FindFloor(candidate, maxDrop) is { } below) candidate.Y = below.Y;
        return NavMeshUtils.HasNavMesh(candidate, out var mesh, Ground)
            ? FindFloor(mesh.Position with { Y = candidate.Y }, DismountAcceptableHeight)
            : null;
    }

    static Vector3? FindFloor(Vector3 position, float maxDrop)
    {
        var above = position + Vector3.UnitY * DismountAcceptableHeight;
        return Physics.Ray(above, -Vector3.UnitY, out var floor, DismountAcceptableHeight + maxDrop, Fetters.Gravity._LayerMask)
            ? floor.Point
            : null;
    }
}
