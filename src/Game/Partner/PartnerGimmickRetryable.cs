namespace Game;

/// <summary>A panel that works only while the partner is in position.</summary>
public sealed class PartnerGimmickRetryable : Triggerable
{
    public bool IsPartnerReady { get; private set; }
}
