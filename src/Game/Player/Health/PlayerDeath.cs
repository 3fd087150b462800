namespace Game;

/// <summary>
/// Starts the player's death on the partner's death animation event, on a button press or after a timeout.
/// Finishes when the screen is black.
/// </summary>
public sealed class PlayerDeath : FsmAction
{
    const string PlayerDeathEvent = "PlayerDeath";

    [Names(Named.Event)] public string? FinishEvent;
    public Var<bool> SyncWithPartnerDeath = true;

    /// <summary>The longest wait for the partner, in seconds.</summary>
    public Var<float> StartTimeout = 5;

    Partner? _partner;
    float _timer;
    bool _hasStarted;

    public override void Enter()
    {
        _timer = 0;
        _hasStarted = false;
        if (!SyncWithPartnerDeath.Value)
        {
            Begin();
            return;
        }
        _partner = Partner.Instance;
        _partner.AddAnimEventListener(PlayerDeathEvent, OnPartnerDeath);
    }

    public override void Step()
    {
        _timer += Clock.Delta;
        if (_timer >= StartTimeout.Value || VRInput.GetDeathSkipInput()) Begin();
    }

    public override void Exit()
    {
        _partner.Alive()?.RemoveAnimEventListener(PlayerDeathEvent);
        _partner = null;
    }

    void OnPartnerDeath(string name) => Begin();

    void Begin()
    {
        if (_hasStarted) return;
        _hasStarted = true;
        if (Player.IsExists) Player.Instance.Death(End);
        else Finish();
    }

    void End()
    {
        if (!string.IsNullOrEmpty(FinishEvent)) Finish(FinishEvent);
    }
}
