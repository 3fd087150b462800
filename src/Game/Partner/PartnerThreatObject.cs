namespace Game;

/// <summary>Frightens the partner when she is near, while it is enabled.</summary>
public sealed class PartnerThreatObject : Component;
