/*
 * AttackTo starts the animation, whose two events call OpenHitWindow and CloseHitWindow, while the
 * base's Update ends the attack once Checker reports that the animation has passed. A finished
 * swing, a death and a reset all go through EndAttack, which closes the window again.
 */
namespace Game;

/// <summary>Swings the mob's weapon. Two events of the animation open and close the window in which it hurts.</summary>
public sealed class MobAttackMelee(Mob mob, MobParamSO.Data paramData) : MobAttackBase(mob, paramData)
{
    public const string ActiveWeaponCollisionEvent = "ActiveWeaponCollision";
    public const string InactiveWeaponCollisionEvent = "InactiveWeaponCollision";

    static readonly NameHash AttackTrigger = "Attack", AttackState = "attack";

    MobMeleeWeapon Weapon => Mob._MobMeleeWeapon!;

    public override void AttackTo(Transform target, bool isPlayerDetection)
    {
        IsAttacking = true;
        // Set once per swing, so a mob that turns berserk halfway through keeps the normal damage
        // until its next attack.
        Weapon.SetDamageAmount(IsBerserker ? Row.BerserkerMeleeDamageAmount : Row.MeleeDamageAmount);
        Weapon.EnableAttack(false);
        Weapon.WeaponThreat?.Enabled = true;
        Mob._Animator.SetTrigger(AttackTrigger);
        Checker.Register(AttackState, "attack", Mob.AnimationTimeoutSeconds);
        Mob._AnimationEventListener.AddListener(ActiveWeaponCollisionEvent, _ => OpenHitWindow());
        Mob._AnimationEventListener.AddListener(InactiveWeaponCollisionEvent, _ => CloseHitWindow());
    }

    protected override void EndAttack()
    {
        base.EndAttack();
        // A swing cut short may never reach its closing event; without this the collider would
        // stay on and the listeners would still be registered at the next attack.
        CloseHitWindow();
    }

    void OpenHitWindow()
    {
        Weapon.EnableAttack(true);
        Weapon.PlayAttackSE();
    }

    void CloseHitWindow()
    {
        Weapon.EnableAttack(false);
        Weapon.WeaponThreat?.Enabled = false;
        Mob._AnimationEventListener.ClearListener(ActiveWeaponCollisionEvent);
        Mob._AnimationEventListener.ClearListener(InactiveWeaponCollisionEvent);
    }
}
