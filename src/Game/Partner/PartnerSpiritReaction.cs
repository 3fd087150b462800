namespace Game;

/// <summary>
/// When a spirit hits the partner, a barrier flashes and she flinches. If she is well and the player is near, she also turns and protests.
/// </summary>
public sealed class PartnerSpiritReaction : Component
{
    public const string CommandChainName = "SpiritReaction";

    /// <summary>A flinch that can't start within this time is dropped.</summary>
    const float ExpirySeconds = 0.5f;

    /// <summary>The value of the animator's "Common_spiritReaction" that selects a motion, and the voice for it.</summary>
    public sealed record ReactionInfo(int ReactionParamValue, GroupId VoiceId);

    public SpiritCollisionController _SpiritCollisionController = null!;
    public SpiritBarrierInvoker _BarrierInvoker = null!;
    public ReactionInfo[] _ReactionList = [];

    PartnerCommandChain? _chain;

    static Partner Partner => Partner.Instance;
    bool IsReacting => _chain != null && Partner.AI.CurrentChain == _chain;

    public void RequestPartnerReaction()
    {
        if (!IsReacting)
        {
            PushReaction();
            return;
        }
        // A push in this frame would be appended to the cancelled chain and dropped with it.
        Partner.AI.CancelChainByChainName(CommandChainName);
        Timers.NextFrame(this, PushReaction);
    }

    public void CancelMotion()
    {
        if (IsReacting) Partner.CancelActionMotion();
    }

    protected override void Start() => _SpiritCollisionController.OnInvokeSpirit += OnSpiritHit;

    void OnSpiritHit(SpiritReleaseController.SpiritEvent hit)
    {
        var point = hit.Collision.Points.Count > 0 ? hit.Collision.Points[0].Position : Partner.TorsoTransform.Position;
        _BarrierInvoker.Invoke(BarrierPool.Type.Partner, point, -hit.SpiritForward, parent: null);
        RequestPartnerReaction();
    }

    void PushReaction()
    {
        var flinch = NewCommand("Start");
        flinch.AnimatorParam = AnimatorParameter.Trigger("Common_spiritReactionStart");
        flinch.ExpireConditionData = new(() => !IsReacting && flinch.ElapsedTime > ExpirySeconds);
        flinch.OnEnd = isSucceeded =>
        {
            if (isSucceeded) return;
            CancelMotion();
            if (Partner.AI.ContainsChain(_chain)) _chain!.CancelChain();
        };

        _chain = Partner.AI.PushChain(CommandChainName, Partner.IsWatchingPlayer ? [flinch, NewTurn(), NewProtest()] : [flinch]);
    }

    static PartnerCommandGeneric NewTurn()
    {
        var turn = NewCommand("TurnToTarget", looksAtPlayer: true);
        turn.ActionType = PartnerCommandGeneric.ArrivedActionType.Wait;
        turn.TurnType = PartnerCommandGeneric.ActionTurnType.Target;
        turn.ExtraTurnTarget = ReferenceResolver.Type.Player;
        return turn;
    }

    PartnerCommandGeneric NewProtest()
    {
        var protest = NewCommand("Reaction", looksAtPlayer: true);
        protest.OnEnd = isSucceeded =>
        {
            if (!isSucceeded) CancelMotion();
        };
        if (_ReactionList.Length == 0) return protest;

        var (motion, voice) = _ReactionList[Rng.Range(0, _ReactionList.Length)];
        protest.AnimatorParam = AnimatorParameter.Int("Common_spiritReaction", motion, clearValue: 0);
        protest.VoicePlayListSO = VoicePlayListSO.CreatePlayListSO(voice.Get(), startTime: 0);
        return protest;
    }

    static PartnerCommandGeneric NewCommand(string name, bool looksAtPlayer = false) => new()
    {
        Name = name,
        Priority = Partner.CommandPriority.SpiritReaction,
        CanCancel = true,
        CancellableAtDamage = true,
        LookType = looksAtPlayer ? PartnerCommandGeneric.ActionLookType.Object : PartnerCommandGeneric.ActionLookType.None,
        ExtraLookTarget = ReferenceResolver.Type.Player,
    };
}
