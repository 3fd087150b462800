namespace Game;

/// <summary>Lets an object pass through the partner, or through anything that it is told.</summary>
public sealed class IgnoreCollisionController : Component
{
    public Body? _Rigidbody;
    public Collider[] _Colliders = [], _TargetColliders = [];

    public bool IsIgnorePartnerCollision { get; private set; }
    public bool IsIgnoreTargetsCollision { get; private set; }

    public void SetIgnorePartnerCollision(bool ignore)
    {
        if (!Partner.IsExists)
        {
            Log.Warning("Partnerがいない");
            return;
        }
        IsIgnorePartnerCollision = ignore;
        SetIgnore(Partner.Instance.Object.GetAll<Collider>(), ignore);
        if (Partner.Instance.Fetters is { } fetters) SetIgnore(fetters.Object.GetAll<Collider>(), ignore);
        // A body that rests on her has to wake and fall.
        if (ignore) _Rigidbody?.AddForce(Physics.Gravity * Clock.Step, ForceMode.VelocityChange);
    }

    public void SetIgnoreTargetsCollision(bool ignore)
    {
        IsIgnoreTargetsCollision = ignore;
        SetIgnore(_TargetColliders, ignore);
    }

    public void SetIgnoreTargetsCollision(bool ignore, Collider[] targets)
    {
        SetIgnoreTargetsCollision(false);
        _TargetColliders = targets;
        SetIgnoreTargetsCollision(ignore);
    }

    void SetIgnore(IEnumerable<Collider> others, bool ignore)
    {
        foreach (var other in others)
            foreach (var own in _Colliders) Physics.IgnorePair(own, other, ignore);
    }
}
