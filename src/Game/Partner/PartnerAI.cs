namespace Game;

/// <summary>What the partner has been asked to do, the most urgent first.</summary>
public sealed class PartnerAI : Component
{
    public PartnerCommandChain? CurrentChain { get; private set; }
    public bool IsIdle => Enabled && CurrentChain == null;

    /// <summary>Asks her to do something; none when she refuses. She can't do anything yet.</summary>
    public PartnerCommandChain? PushChain(string chainName, params PartnerCommand[] commands) => null;

    public void ForceCancelAllChains(bool immediately) => CurrentChain = null;
}
