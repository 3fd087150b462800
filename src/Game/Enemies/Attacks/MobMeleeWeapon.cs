/*
 * MobAttackMelee sets the damage and switches the collider on for the hit window. The first
 * collider of the player or the partner to enter takes that damage and switches the weapon off
 * until it is enabled again.
 */
namespace Game;

/// <summary>The trigger of a melee weapon. One swing hurts either the player or the partner, once.</summary>
public sealed class MobMeleeWeapon : Component
{
    public Collider _WeaponCollider = null!;
    public PartnerThreatObject? WeaponThreat;
    public VisibleStateProviderCollection _VisibleStateProviderCollection = null!;

    public int DamageAmount { get; private set; }

    public void EnableAttack(bool isActive) => _WeaponCollider.Enabled = isActive;
    public void SetDamageAmount(int amount) => DamageAmount = amount;

    public void PlayAttackSE() => SoundManager.Instance.Play3D("SE_MOB_ATTACK", Transform.Pose);

    protected override void OnTriggerEnter(Collider other)
    {
        var layer = other.Object.Layer;
        if (layer == Const.LayerPlayerCamera) Player.Instance.DamagePlayer(DamageAmount, HealthSystem.DamageSource.Mob);
        else if (GameUtils.IsPartnerHitGroupLayer(layer)) Partner.Instance.DamagePartner(DamageAmount, HealthSystem.DamageSource.Mob);
        else return;

        // Applies to a hit on the partner too: the player is told of the unseen attacker either
        // way.
        if (!_VisibleStateProviderCollection.IsVisible)
            Player.Instance.OnHitInvisibleEnemyAttack(_VisibleStateProviderCollection.Transform);
        // Other layers have returned by now, so touching scenery doesn't use up the swing.
        EnableAttack(false);
    }
}
