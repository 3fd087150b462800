namespace Game;

/// <summary>A small enemy.</summary>
public sealed class Mob : Component
{
    public enum MoveType { Stationary, Walk, Drive, Fly }
    public enum AttackType { Melee, Shooter, FastShooter, LargeShooter }
}
