namespace Game;

/// <summary>Whom an attack has touched.</summary>
public enum BossVictim { None, Player, Partner }

/// <summary>The hit test of beams, blades, rocks and every other boss attack that hurts by touch.</summary>
public static class BossHit
{
    public static BossVictim VictimOf(Collider other)
    {
        var layer = other.Object.Layer;
        if (GameUtils.IsPlayerHitGroupLayer(layer)) return BossVictim.Player;
        return GameUtils.IsPartnerHitGroupLayer(layer) ? BossVictim.Partner : BossVictim.None;
    }

    /// <summary>Damages the player or the partner if the collider is theirs, and returns which of them it was.</summary>
    public static BossVictim Damage(Collider other, int amount, bool ignoreShieldMode = false)
    {
        const HealthSystem.DamageSource Source = HealthSystem.DamageSource.Boss;
        var victim = VictimOf(other);
        var position = other.Transform.Position;
        var direction = Maths.LookRotation(other.Transform.Forward);
        if (victim == BossVictim.Player) Player.Instance.DamagePlayer(amount, Source, position, direction, ignoreShieldMode);
        if (victim == BossVictim.Partner) Partner.Instance.DamagePartner(amount, Source, position, direction, ignoreShieldMode);
        return victim;
    }
}
