namespace Game;

/// <summary>The hint events that only the Dragon has.</summary>
public sealed class BossDragonFlavorListener : BossFlavorListener
{
    public const string StunEventName = "STUN";
    public const string HitVerticalSlashEventName = "HIT_VERTICAL_SLASH";
    public const string DodgeVerticalSlashEventName = "DODGE_VERTICAL_SLASH";
    public const string HitHorizontalSlashEventName = "HIT_HORIZONTAL_SLASH";
    public const string StartPredationAttackEventName = "START_PREDATION_ATTACK";
    public const string DodgePredationAttackEventName = "DODGE_PREDATION_ATTACK";
    public const string InvokeHorizontalSlashEventName = "INVOKE_HORIZONTAL_SLASH";

    public float _NoticeStunDelayTime = 3;
    public bool _EnableInvokeHorizontalSlashEvent;

    Routine? _stunTimer;

    /// <summary>A second stun within the delay postpones the hint.</summary>
    public void OnStun()
    {
        _stunTimer?.Stop();
        _stunTimer = SendAfter(_NoticeStunDelayTime, StunEventName);
    }

    public void OnHitVerticalSlash() => SendEventToFSM(HitVerticalSlashEventName);
    public void OnDodgeVerticalSlash() => SendEventToFSM(DodgeVerticalSlashEventName);
    public void OnHitHorizontalSlash() => SendEventToFSM(HitHorizontalSlashEventName);
    public void OnStartPredationAttack() => SendEventToFSM(StartPredationAttackEventName);
    public void OnDodgePredationAttack() => SendEventToFSM(DodgePredationAttackEventName);

    public void OnInvokeHorizontalSlash()
    {
        if (_EnableInvokeHorizontalSlashEvent) SendEventToFSM(InvokeHorizontalSlashEventName);
    }
}
