namespace Game.Effect;

/// <summary>Cuts a ring of things off at a plane.</summary>
public sealed class ObjectRingController : Component;
