namespace Game;

/// <summary>Base of the Dragon's attacks, moves and reactions.</summary>
public abstract class BossDragonFsmStateAction : BossAction<BossDragon>
{
    protected BossDragon Dragon => Boss;
    protected Transform Body => Boss.Transform;

    protected void PlayAttackVoice() => Dragon.PlayBossVoice(Dragon.AttackVoiceId);

    /// <summary>Gives up a look-at that was set on the action layer.</summary>
    protected void ReleaseLookAt(ref LookAtSystem.Handle? handle)
    {
        if (handle != null) Dragon.LookAtSystem!.ResetLayer(handle);
        handle = null;
    }
}
