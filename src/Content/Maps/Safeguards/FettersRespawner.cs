namespace Content;

/// <summary>
/// Brings the partner and the fetters back when they have fallen off the map, have sunk, lie inside a solid, or lie out of sight where
/// nobody can walk. They return to where she last stood beside them, or next to the player if that place is gone or far away, or if he
/// has left it behind and could fetch her from there. She says so, and is marked until he has seen her.
/// </summary>
sealed class FettersRespawner : Component
{
    const float MaxFallMetres = 10, MaxDepthMetres = 2;
    const float HazardClearanceMetres = 0.3f;

    /// <summary>Well short of the distance at which the bond warns.</summary>
    const float MaxReturnMetres = 25;
    const float BesidePlayerMetres = 1.6f;

    /// <summary>Opaque water has no collider, so lines of sight don't show that what lies below this height is hidden.</summary>
    public float WaterLevel = float.NegativeInfinity;

    readonly ScreenText _callText;
    readonly StuckTimer _stuck = new();
    readonly Collider?[] _overlaps = new Collider?[1];
    List<Elevator> _elevators = [];

    /// <summary>Colliders of fire, thorns and the like. She doesn't return into them.</summary>
    readonly List<Collider> _hazards = [];
    (Pose Partner, Pose Fetters)? _rest;
    PartnerMarker? _marker;
    bool _isCallDue;

    public FettersRespawner() => _callText = PartnerLines.Advice(() => _marker is { IsUp: true });

    static Vector3 PlayerPosition => Player.Instance.Transform.Position;

    protected override void Wake()
    {
        _elevators = Object.GetAll<Elevator>();
        foreach (var area in Object.GetAll<DamageArea>())
            if (area._DamageTarget.HasFlag(DamageArea.Targets.Partner)) _hazards.AddRange(area.Object.GetAll<Collider>());
    }

    protected override void Step()
    {
        if (GameManager.Instance.IsLoading || !GameManager.Instance.GameHealth.IsAlive()) return;
        // After a ride there is no way back to the other level without her, so a resting place there no longer counts.
        if (_elevators.Exists(static elevator => elevator.IsMoving))
        {
            _rest = null;
            return;
        }
        if (_isCallDue) _isCallDue = _callText.IsTrue && !PartnerLines.SayInBackground("VO_P0001_BroughtBack", _callText);
        var partner = Partner.Instance;
        var fetters = partner.Fetters;
        // Held or absorbed fetters are in somebody's hands.
        var isLoose = !fetters.Grabbable.IsBeingGrabbed && !fetters.IsBeingAbsorbed && !partner.IsKidnapping;
        // A boss or a scene that has locked them may hide them, but never lets them fall.
        var isStuck = _stuck.IsCheckDue && _stuck.Report(isLoose && fetters.Grabbable.IsEnabled
            && (IsInsideSolid(fetters) || !TryRememberRest(partner) && IsHiddenOutOfReach(fetters)));
        if (isStuck || isLoose && HasFallen(partner)) Respawn(partner);
    }

    static bool IsOnGround(Vector3 position) =>
        Physics.Ray(position + LineOfSight.GroundClearance, -Vector3.UnitY, out _, 0.5f, 1 << Const.LayerDefault);

    /// <summary>A warp can take carried fetters into a solid. Lines of sight miss that: rays ignore the collider they start in.</summary>
    bool IsInsideSolid(Fetters fetters) => Physics.OverlapSphere(
        fetters.Transform.Position + LineOfSight.GroundClearance, 0.01f, _overlaps, 1 << Const.LayerDefault, QueryTriggers.Ignore) > 0;

    bool HasFallen(Partner partner)
    {
        var lowest = MathF.Min(partner.Transform.Position.Y, partner.Fetters.Transform.Position.Y);
        return lowest < WaterLevel - MaxDepthMetres
            || lowest < MathF.Min(PlayerPosition.Y, _rest?.Fetters.Position.Y ?? PlayerPosition.Y) - MaxFallMetres;
    }

    bool TryRememberRest(Partner partner)
    {
        var fetters = partner.Fetters;
        if (!fetters.IsLanded() || fetters.IsMountedPartner || fetters.IsFettersCommandExecuting) return false;
        if (fetters.Transform.Position == _rest?.Fetters.Position) return true;
        if (!PlayerReach.CanWalkTo(fetters.Transform.Position)) return false;
        if (IsHarmful(fetters.Transform.Position)) return true;
        _rest = (partner.Transform.Pose, fetters.Transform.Pose);
        return true;
    }

    bool IsHarmful(Vector3 position)
    {
        foreach (var hazard in _hazards)
            if (hazard.Alive() != null && Vector3.Distance(hazard.ClosestPoint(position), position) < HazardClearanceMetres) return true;
        return false;
    }

    bool IsHiddenOutOfReach(Fetters fetters)
    {
        var position = fetters.Transform.Position;
        return !LineOfSight.PlayerSees(position) && !PlayerReach.CanWalkTo(position)
            && !(_rest is { } rest && PlayerReach.CanWalk(rest.Fetters.Position, position));
    }

    void Respawn(Partner partner)
    {
        var (standing, fetters) = _rest is { } rest && IsUsable(rest.Partner.Position) && IsUsable(rest.Fetters.Position)
            ? rest
            : (BesidePlayer(yaw: 25), BesidePlayer(yaw: -15));
        PaperDissolve.Return(partner, standing, fetters);
        _marker ??= Player.Instance.Object.GetInChildren<PartnerMarker>()!;
        _marker.PointToHer();
        _isCallDue = true;

        bool IsUsable(Vector3 position) => Vector3.Distance(position, PlayerPosition) < MaxReturnMetres && IsOnGround(position)
            && (LineOfSight.PlayerSees(position) || !PlayerReach.CanWalkTo(position));
    }

    /// <summary>A spot on the ground near the player and facing him: ahead if there is room, which at an edge there isn't.</summary>
    static Pose BesidePlayer(float yaw)
    {
        var ahead = Player.Instance.FaceTransform!.Forward.Flat().Normalized();
        for (var turn = 0; turn < 360; turn += 90)
        {
            var direction = Maths.Euler(0, yaw + turn, 0).Rotate(ahead);
            var goal = PlayerPosition + direction * BesidePlayerMetres;
            if (!NavMesh.Ray(PlayerPosition, goal, Player.Instance.NavMeshQueryFilter, out var hit))
                return new Pose(OnFloor(hit.Position), Maths.LookRotation(-direction));
        }
        return Player.Instance.Transform.Pose;
    }

    static Vector3 OnFloor(Vector3 position) =>
        Physics.Ray(position + Vector3.UnitY, -Vector3.UnitY, out var floor, 2, 1 << Const.LayerDefault) ? floor.Point : position;
}
