namespace Game;

/// <summary>The health that player and partner share.</summary>
public sealed class GameHealth : Component
{
    public HealthSystem _HealthSystem = null!;

    public float CurrentHitPoint => _HealthSystem.CurrentHitPoint;
    public bool IsFullHealth => CurrentHitPoint >= _HealthSystem._MaxHitPoint;

    public bool IsAlive() => _HealthSystem.IsAlive();
    public void Recover() => _HealthSystem.Recover();
    public void Kill() => _HealthSystem.Kill();
    public void SetInvincibleMode(bool enabled) => _HealthSystem.SetInvincibleMode(enabled);

    public void DamagePlayer(int damageAmount, HealthSystem.DamageSource source, Vector3 hitPos, Quaternion hitDir, bool ignoreShieldMode) =>
        _HealthSystem.Damage(damageAmount, source);

    public void DamagePartner(int damageAmount, HealthSystem.DamageSource source, Vector3 hitPos, Quaternion hitDir, bool ignoreShieldMode) =>
        _HealthSystem.Damage(damageAmount, source);
}
