namespace Game;

/// <summary>The partner's command queue, ordered by priority.</summary>
public sealed class PartnerAI : Component
{
    public PartnerCommandChain? CurrentChain { get; private set; }
    public bool IsIdle => Enabled && CurrentChain == null;

    /// <summary>Queues a command chain and returns it, or null if she refuses. No commands are implemented yet.</summary>
    public PartnerCommandChain? PushChain(string chainName, params PartnerCommand[] commands) => null;

    public void ForceCancelAllChains(bool immediately) => CurrentChain = null;
}
