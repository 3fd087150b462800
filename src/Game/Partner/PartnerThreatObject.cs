namespace Game;

/// <summary>While enabled, frightens the partner when she is near.</summary>
public sealed class PartnerThreatObject : Component;
