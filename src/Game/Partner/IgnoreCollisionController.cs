/*
 * Turns collision off or on for pairs of an own collider and a collider of the player, the partner
 * or the target list. Each of these groups has a public request field and an applied flag, and the
 * physics step calls the group's setter where the two differ. A setter called directly writes
 * both, so the next step finds nothing to do. The setters end in the SetIgnore overloads, which
 * pair whatever colliders are listed at that moment.
 */
namespace Game;

/// <summary>Disables collisions between an object and the player, the partner or a list of target colliders.</summary>
public sealed class IgnoreCollisionController : Component
{
    public Body? _Rigidbody;
    public Collider[] _Colliders = [], _TargetColliders = [];

    /// <summary>Requested state, applied in the next physics step.</summary>
    public bool _IgnorePlayerCollision, _IgnorePartnerCollision = true, _IgnoreTargetsCollision = true;

    public bool IsIgnorePlayerCollision { get; private set; }
    public bool IsIgnorePartnerCollision { get; private set; }
    public bool IsIgnoreTargetsCollision { get; private set; }

    /// <summary>Replaces the object's own colliders. The new ones ignore what the old ones did.</summary>
    public void SetColliders(Collider[] colliders)
    {
        _Colliders = colliders;
        // Pairs are set per collider, so a group that is already ignored must be applied again for
        // the new colliders; the physics step would see equal flags and do nothing.
        if (IsIgnorePartnerCollision) SetIgnorePartnerCollision(true);
        if (IsIgnorePlayerCollision) SetIgnorePlayerCollision(true);
        if (IsIgnoreTargetsCollision) SetIgnoreTargetsCollision(true);
    }

    public void SetIgnorePlayerCollision(bool ignore)
    {
        // Without a player neither flag changes, so a request made through the field stays pending
        // and is tried again in each physics step.
        if (!Player.IsExists)
        {
            Log.Warning("Playerがいない");
            return;
        }
        _IgnorePlayerCollision = IsIgnorePlayerCollision = ignore;
        var player = Player.Instance;
        SetIgnore([player.CameraRig.CameraCollider, player.FootCollider, player.DiveInControl.Collider], ignore);
    }

    public void SetIgnorePartnerCollision(bool ignore)
    {
        if (!Partner.IsExists)
        {
            Log.Warning("Partnerがいない");
            return;
        }
        _IgnorePartnerCollision = IsIgnorePartnerCollision = ignore;
        var partner = Partner.Instance;
        SetIgnore(partner._IgnoreCollisionController, ignore);
        var fetters = partner.Fetters;
        SetIgnore(fetters._IgnoreCollisionController, ignore);
        for (var i = 0; i < fetters.Chains.Count; i++) SetIgnore(fetters.Chains[i].Get<IgnoreCollisionController>(), ignore);
        // Wakes a body that is resting on the partner, so that it falls.
        if (ignore) _Rigidbody?.AddForce(Physics.Gravity * Clock.Step, ForceMode.VelocityChange);
    }

    public void SetIgnoreTargetsCollision(bool ignore)
    {
        _IgnoreTargetsCollision = IsIgnoreTargetsCollision = ignore;
        SetIgnore(_TargetColliders, ignore);
    }

    public void SetIgnoreTargetsCollision(bool ignore, Collider[] targets)
    {
        // The old targets must be released while they are still listed, because SetIgnore reaches
        // only the current array.
        SetIgnoreTargetsCollision(false);
        _TargetColliders = targets;
        SetIgnoreTargetsCollision(ignore);
    }

    protected override void PhysicsStep()
    {
        if (_IgnorePlayerCollision != IsIgnorePlayerCollision) SetIgnorePlayerCollision(_IgnorePlayerCollision);
        if (_IgnorePartnerCollision != IsIgnorePartnerCollision) SetIgnorePartnerCollision(_IgnorePartnerCollision);
        if (_IgnoreTargetsCollision != IsIgnoreTargetsCollision) SetIgnoreTargetsCollision(_IgnoreTargetsCollision);
    }

    void SetIgnore(IgnoreCollisionController? other, bool ignore)
    {
        // This controller may itself belong to the partner, the fetters or a chain, and its
        // colliders are not paired with themselves.
        if (other != null && other != this) SetIgnore(other._Colliders, ignore);
    }

    void SetIgnore(ReadOnlySpan<Collider?> others, bool ignore)
    {
        foreach (var other in others)
        {
            if (other == null) continue;
            foreach (var own in _Colliders) Physics.IgnorePair(own, other, ignore);
        }
    }
}
