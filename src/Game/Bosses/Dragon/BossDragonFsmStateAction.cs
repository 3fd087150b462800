namespace Game;

/// <summary>Base of the Dragon's attacks, moves and reactions.</summary>
public abstract class BossDragonFsmStateAction : BossAction<BossDragon>
{
    protected BossDragon Dragon => Boss;

    protected void PlayAttackVoice() => Dragon.PlayBossVoice(Dragon.AttackVoiceId);
}
