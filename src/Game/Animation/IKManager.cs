namespace Game;

/// <summary>Bends a character's limbs to what they reach for.</summary>
public sealed class IKManager : Component;
