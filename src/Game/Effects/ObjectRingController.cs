namespace Game.Effect;

/// <summary>Clips a ring of objects at a plane.</summary>
public sealed class ObjectRingController : Component;
