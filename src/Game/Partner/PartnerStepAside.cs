namespace Game;

/// <summary>
/// With a mouse the player can't lean past her, so the partner steps aside when she stands between him and what he aims at or the fetters,
/// or when he stands inside her hat.
/// </summary>
sealed class PartnerStepAside(Partner partner)
{
    const string ChainName = "StepAside";

    const float CheckSeconds = 0.25f;

    /// <summary>Checks in a row, so that a passing glance doesn't make her walk.</summary>
    const int PatienceInChecks = 3;

    /// <summary>How near the line of aim or to the fetters may pass her, and how near the player may stand.</summary>
    const float ClearanceMetres = 0.45f, CrowdedMetres = 0.55f;
    const float MaxAimMetres = 25;

    /// <summary>The player looks towards the fetters if they are this near the middle of his view.</summary>
    const float TowardsFettersDegrees = 35;

    /// <summary>She stays within the chain's reach, on a circle around the fetters.</summary>
    const float CircleMetres = 1.2f;
    const int SpotCount = 12;

    /// <summary>How far the fetters may move while she walks to a spot beside them.</summary>
    const float MaxFettersShiftMetres = 0.5f;

    static readonly PerGame<int> TargetLayers =
        new(() => Layers.Mask("Pointable", "PointableBullet", "ChargerLv2", "Fetters", "Mob", "Boss"));

    Transform? _goal;
    PartnerCommandGeneric? _command;
    float _nextCheckTime;
    int _timesInTheWay;

    public void Step()
    {
        if (Clock.Now < _nextCheckTime) return;
        _nextCheckTime = Clock.Now + CheckSeconds;
        _timesInTheWay = MayStepAside() && IsInTheWay(partner.Transform.Position) ? _timesInTheWay + 1 : 0;
        if (_timesInTheWay < PatienceInChecks || FindSpot() is not { } spot) return;
        _timesInTheWay = 0;
        WalkTo(spot);
    }

    /// <summary>At some places it matters where she stands, and a hold on her turning keeps her there too.</summary>
    bool MayStepAside() => Devices.Source is DesktopPlayer && partner.CanTurnToPlayer
        && (partner.IsIdle() || partner.AI.CurrentCommand is PartnerCommandThreat) && !partner.AI.IsPending(_command)
        && AreFettersLoose;

    bool AreFettersLoose => partner.Fetters is { IsMountedPartner: false, PlaceState: FettersPlace.Constraint.None };

    bool IsInTheWay(Vector3 position)
    {
        var eyes = Player.Instance.FaceTransform!;
        var offset = (position - eyes.Position).Flat();
        if (offset.Length() < CrowdedMetres) return true;

        var aim = eyes.Forward.Flat().Normalized();
        var toFetters = (partner.Fetters.Transform.Position - eyes.Position).Flat();
        return IsOnLine(offset, aim * (AimedAt(eyes) ?? 0))
            || Maths.Angle(aim, toFetters) < TowardsFettersDegrees && IsOnLine(offset, toFetters);
    }

    /// <summary>Both are relative to the player.</summary>
    static bool IsOnLine(Vector3 position, Vector3 line)
    {
        var direction = line.Normalized();
        var ahead = Vector3.Dot(position, direction);
        return ahead > 0 && ahead < line.Length() && (position - direction * ahead).Length() < ClearanceMetres;
    }

    /// <summary>The distance of what the player aims at, seen through her; null if he aims at nothing in particular.</summary>
    static float? AimedAt(Transform eyes)
    {
        var isTarget = Physics.Ray(eyes.Position, eyes.Forward, out var hit, MaxAimMetres, TargetLayers.Value | 1 << Const.LayerDefault)
            && (TargetLayers.Value & 1 << hit.Collider!.Object.Layer) != 0;
        return isTarget ? (hit.Point - eyes.Position).Flat().Length() : null;
    }

    /// <summary>The nearest spot around the fetters that is free and out of the way.</summary>
    Vector3? FindSpot()
    {
        var fetters = partner.Fetters.Transform.Position;
        var here = partner.Transform.Position;
        var current = (here - fetters).Flat().Normalized();
        for (var i = 1; i < SpotCount; i++)
        {
            var yaw = MathUtils.AlternatingOffset(i) * 360f / SpotCount;
            var spot = fetters + Maths.Euler(0, yaw, 0).Rotate(current) * CircleMetres;
            if (IsInTheWay(spot) || !NavMeshUtils.HasNavMesh(spot, out var ground, Player.Instance.NavMeshQueryFilter)) continue;
            if (!GroundMovement.IsBlocked(here, ground.Position, Player.Instance.NavMeshSettings, partner.PhysicsCollider))
                return ground.Position;
        }
        return null;
    }

    void WalkTo(Vector3 spot)
    {
        _goal ??= SceneObject.Create("PartnerStepAside", scene: partner.Object.Scene).Transform;
        _goal.Position = spot;
        // Above her fear of a threat: in a fight a clear line matters most.
        _command = PartnerCommandGeneric.FacePlayer(ChainName, Partner.CommandPriority.ThreatAction + 1, walkTo: _goal);
        // Once the fetters have been carried away or laid in a place, the spot would lead her astray.
        var fetters = partner.Fetters.Transform.Position;
        _command.ExpireConditionData =
            new(() => !AreFettersLoose || Vector3.Distance(partner.Fetters.Transform.Position, fetters) > MaxFettersShiftMetres);
        _command.CheckExpiryDuringExecution = true;
        partner.AI.PushChain(ChainName, _command);
    }
}
