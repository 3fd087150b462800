namespace Game;

/// <summary>
/// A trigger around moving scenery. While the partner or the fetters are inside, she takes refuge on the fetters and they stay dynamic,
/// so that the scenery can push, carry or drop them.
/// </summary>
public sealed class PartnerEvacuationTrigger : Component
{
    public bool IsHit { get; private set; }

    protected override void OnTriggerStay(Collider other)
    {
        if (!Enabled || !IsPartnerOrFetters(other)) return;
        Partner.Instance.Fetters.EnablePhysicsEffect(null);
        IsHit = true;
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (IsPartnerOrFetters(other)) Release();
    }

    protected override void OnDisable() => Release();

    static bool IsPartnerOrFetters(Collider other) => other.Object.Layer == Const.LayerFetters || other.Object.Layer == Const.LayerPartner;

    void Release()
    {
        if (IsHit && Partner.IsExists) Partner.Instance.Fetters.DisablePhysicsEffect();
        IsHit = false;
    }
}
