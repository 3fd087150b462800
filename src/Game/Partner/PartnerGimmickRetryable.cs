namespace Game;

/// <summary>A panel that works only while the partner stands in its place.</summary>
public sealed class PartnerGimmickRetryable : Triggerable
{
    public bool IsPartnerReady { get; private set; }
}
