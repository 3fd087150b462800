namespace Game;

/// <summary>Hit points that can be hurt, filled up and held safe.</summary>
public sealed class HealthSystem : Component
{
    public enum DamageSource { Bond, Boss, Mob, Gimmick }

    public int _MaxHitPoint = 100;

    public float CurrentHitPoint { get; private set; }
    public bool InvincibleModeEnabled { get; private set; }

    public bool IsAlive() => CurrentHitPoint > 0;

    public bool Damage(float damage, DamageSource source)
    {
        if (InvincibleModeEnabled || !IsAlive()) return false;
        CurrentHitPoint = MathF.Max(CurrentHitPoint - damage, 0);
        return true;
    }

    public void Recover() => CurrentHitPoint = _MaxHitPoint;

    public void Kill()
    {
        if (!InvincibleModeEnabled) CurrentHitPoint = 0;
    }

    public void SetInvincibleMode(bool enabled) => InvincibleModeEnabled = enabled;

    protected override void Wake() => Recover();
}
