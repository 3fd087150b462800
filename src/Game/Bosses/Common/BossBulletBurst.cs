namespace Game;

/// <summary>Fires a boss's bullets in bursts.</summary>
/// <param name="rapidEffect">Active from a burst's first shot to its last.</param>
/// <param name="showShootEffect">Plays the muzzle flash of every shot but the first.</param>
public sealed class BossBulletBurst(BossBase boss, SceneObject rapidEffect, Action showShootEffect)
{
    const int MinShots = 2;
    const float MinIntervalSeconds = 0.1f;

    /// <summary>Fires the burst of a phase table, whose values are raised to at least two shots a tenth of a second apart.</summary>
    public IEnumerator<Wait> FirePhase(bool isPlayerTarget, int attackKind, int shots, float interval) =>
        Fire(isPlayerTarget, attackKind, Math.Max(shots, MinShots), MathF.Max(interval, MinIntervalSeconds));

    public IEnumerator<Wait> Fire(bool isPlayerTarget, int attackKind, int shots, float interval)
    {
        FireShot(isPlayerTarget, attackKind, 0, shots);
        for (var i = 1; i < shots; i++)
        {
            yield return Wait.Seconds(interval);
            FireShot(isPlayerTarget, attackKind, i, shots);
        }
    }

    /// <summary>Fires one shot of a burst that the caller times itself.</summary>
    public void FireShot(bool isPlayerTarget, int attackKind, int index, int shots)
    {
        if (index == 0) boss.OnInvokeComboAttack(attackKind);
        else showShootEffect();
        rapidEffect.SetActive(index + 1 < shots);
        boss.BulletAttack(isPlayerTarget, attackKind);
    }

    /// <summary>Ends the lock-on, the charge and the burst's effect, for an attack that is cut short.</summary>
    public void Stop()
    {
        boss.StopTargetBeam();
        boss.StopBulletCharge();
        rapidEffect.SetActive(false);
    }
}
