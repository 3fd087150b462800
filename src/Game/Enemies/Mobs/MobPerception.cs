using Who = Game.ReferenceResolver.Type;

namespace Game;

/// <summary>Picks a mob's target, the player or the partner, by distance, view angle and line of sight, and looks at it.</summary>
public sealed class MobPerception(Mob mob)
{
    const float SightCheckRadius = 0.1f;
    const float EyeHeight = 0.5f;
    const string MobLookAtID = "MobLookAt";

    LookAtSystem.Handle? _lookAt;
    Who _target = Who.None;

    /// <summary>Detection distances that replace the row's unless they are negative. They outlast respawns.</summary>
    public float PlayerDistanceOverride { get; set; } = -1;
    public float PartnerDistanceOverride { get; set; } = -1;

    public bool IsPlayerDetection => _target == Who.Player;
    public bool IsPartnerDetection => _target == Who.Partner;

    /// <summary>The target's root, and the point that attacks aim at. Null without a target.</summary>
    public Transform? Target => ReferenceResolver.GetTransform(_target);
    public Transform? AimPoint => ReferenceResolver.GetLookTransform(_target);

    MobParamSO.Data Row => mob.MobParamData;

    public float GetCurrentPlayerDetectionDistance() => PlayerDistanceOverride >= 0 ? PlayerDistanceOverride : Row.PlayerDetectionDistance;

    public float GetCurrentPartnerDetectionDistance() =>
        PartnerDistanceOverride >= 0 ? PartnerDistanceOverride : Row.PartnerDetectionDistance;

    /// <summary>Looks for a target. A provoked mob knows where the player is without seeing him.</summary>
    public void Detect(bool isProvoked)
    {
        var seesPlayer = isProvoked || Sees(Who.Player, GetCurrentPlayerDetectionDistance());
        var seesPartner = Sees(Who.Partner, GetCurrentPartnerDetectionDistance());
        SetTarget(seesPlayer && seesPartner ? Choose() : seesPlayer ? Who.Player : seesPartner ? Who.Partner : Who.None);
    }

    public void Forget() => SetTarget(Who.None);

    public bool IsTargetWithin(float flatDistance) => Target is { } target && SqrDistanceTo(target) <= flatDistance * flatDistance;

    public bool HasLineOfSight(Transform? point)
    {
        if (point == null) return false;
        var eye = mob.Transform.Position + Vector3.UnitY * EyeHeight;
        var line = point.Position - eye;
        var blockers = 1 << Const.LayerDefault | 1 << Const.LayerPointable;
        return !PhysicsUtils.SphereCastNonAlloc(eye, SightCheckRadius, line.Normalized(), out _, line.Length(), blockers);
    }

    bool Sees(Who who, float distance)
    {
        if (ReferenceResolver.GetTransform(who) is not { } root || SqrDistanceTo(root) > distance * distance) return false;
        if (who != _target && !IsInViewCone(who, root.Position)) return false;
        // Lobbed shots clear cover.
        return Row.AttackType == Mob.AttackType.LargeShooter || mob.SkipDetectionRayCast
            || HasLineOfSight(ReferenceResolver.GetLookTransform(who));
    }

    /// <summary>
    /// Only a new target must be in the view cone. A mob keeps an eye on the one that it has, so it can turn away from it, for a side step
    /// or along its path.
    /// </summary>
    bool IsInViewCone(Who who, Vector3 position)
    {
        // The player is seen at any height, the partner only within the cone.
        var direction = position - mob.Transform.Position;
        return Maths.Angle(who == Who.Player ? direction.Flat() : direction, mob.Transform.Forward) <= Row.ViewAngle;
    }

    Who Choose()
    {
        var toPlayer = SqrDistanceTo(Player.Instance.Transform);
        var toPartner = SqrDistanceTo(Partner.Instance.Transform);
        var reach = Row.Chases ? float.PositiveInfinity : Row.AttackDistance * Row.AttackDistance;
        var choosesPlayer = Row.DetectionPriority switch
        {
            MobAI.DetectionPriority.Player => toPlayer <= reach,
            MobAI.DetectionPriority.Partner => toPartner > reach,
            _ => toPlayer < toPartner,
        };
        return choosesPlayer ? Who.Player : Who.Partner;
    }

    void SetTarget(Who target)
    {
        if (target == _target) return;
        _target = target;
        if (target == Who.None)
        {
            mob.LookAtSystem.ResetLayer(_lookAt);
            _lookAt = null;
        }
        else if (_lookAt != null) mob.LookAtSystem.SetTarget(_lookAt, AimPoint);
        else _lookAt = mob.LookAtSystem.SetLookAt(MobLookAtID, AimPoint, LookAtSystem.LayerName.Base);
    }

    float SqrDistanceTo(Transform other) => MathUtils.SqrMagnitudeXZ(other.Position, mob.Transform.Position);
}
