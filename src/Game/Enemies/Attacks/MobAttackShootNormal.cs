namespace Game;

/// <summary>Fires one aimed bullet from the mob's first gun.</summary>
public sealed class MobAttackShootNormal(Mob mob, MobParamSO.Data paramData)
    : MobAttackShootBase(mob, paramData, "ShootNormalStart", "shootNormalEnd", "ShootNormalEndShortNameHash")
{
    protected override bool AlternatesGuns => false;
}
