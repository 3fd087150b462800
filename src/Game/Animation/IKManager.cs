namespace Game;

/// <summary>Inverse kinematics for a character's limbs.</summary>
public sealed class IKManager : Component;
