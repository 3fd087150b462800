/*
 * The base sequence fires the first bullet, while Load starts a coroutine on the mob that adds the
 * other two. Each is rented one BurstInterval after the one before and waits out its own
 * ChargeSeconds, so the charges overlap: with an interval of 0.2 s, the shots leave at about 1,
 * 1.2 and 1.4 s. VolleySeconds spans the same two intervals, which keeps the gun on the target
 * until the last shot.
 */
namespace Game;

/// <summary>Fires a burst of three: one aimed shot, then two on opposite sides of where the target stood.</summary>
public sealed class MobAttackShootFast(Mob mob, MobParamSO.Data paramData)
    : MobAttackShootBase(mob, paramData, "ShootFastStart", "shootFastEnd", "ShootFastEndShortNameHash")
{
    const float SlotJitterRadians = MathF.PI / 8;

    static readonly NameHash ShootStartTrigger = "ShootStart";

    readonly float[] _angleSlots = [0, MathF.PI];

    protected override float SwingSeconds => 0.25f;
    protected override float VolleySeconds => _angleSlots.Length * Row.BurstInterval;

    /// <summary>A random offset across the line of fire, which grows with the range.</summary>
    public Vector3 CalcTargetOffset(float slotAngle, Vector3 targetPos)
    {
        var toMuzzle = CurrentShootWeapon.MuzzleTransform.Position - targetPos;
        // The root favours the outer part of the range: a roll of 0.25 already gives the midpoint.
        // Scaling by distance keeps the angular spread constant.
        var radius = Maths.Lerp(Row.MinDisturbanceRadius, Row.MaxDisturbanceRadius, MathF.Sqrt(Rng.Unit())) * toMuzzle.Length();
        var (sin, cos) = MathF.SinCos(slotAngle + Rng.Range(-SlotJitterRadians, SlotJitterRadians));
        return Maths.LookRotation(toMuzzle).Rotate(new Vector3(cos, sin, 0) * radius);
    }

    protected override EnemyBullet Load()
    {
        CurrentShootWeapon.PlayAnimation(ShootStartTrigger);
        Mob.Run(LoadScatteredShots());
        return base.Load();
    }

    /// <summary>The gun's one animation covers the whole burst.</summary>
    protected override void Recoil() { }

    IEnumerator<Wait> LoadScatteredShots()
    {
        yield return Wait.Seconds(Row.BurstInterval);
        // Shuffling makes it random which side is shot at first.
        AlgorithmUtils.Shuffle(_angleSlots);
        var standardAngle = Rng.Range(0, MathF.Tau);
        // Read once for both shots, so they straddle the same spot even if the target moves while
        // they charge.
        var centre = Target.Position;
        foreach (var slot in _angleSlots)
        {
            Mob.Run(ScatteredShot(standardAngle + slot, centre));
            yield return Wait.Seconds(Row.BurstInterval);
        }
    }

    IEnumerator<Wait> ScatteredShot(float angle, Vector3 centre)
    {
        var bullet = Shooting.RentBullet(CurrentShootWeapon.MuzzleTransform);
        yield return Wait.Seconds(ChargeSeconds);
        Fire(bullet, centre + CalcTargetOffset(angle, centre));
    }
}
