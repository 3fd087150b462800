/*
 * Connects the listed anchor pairs through the lightning manager and keeps the returned indices,
 * so that stopping or disabling ends the connections it made itself.
 */
namespace Game.Effect;

/// <summary>Switches lightning between a fixed list of anchor pairs on and off.</summary>
public sealed class LightningEffectSimpleController : Component
{
    public readonly record struct AnchorPair(LightningEffectAnchor Start, LightningEffectAnchor End);

    public List<AnchorPair> _AnchorPairList = [];

    /// <summary>Whether the lines grow from their start anchors.</summary>
    public bool _Move = true;

    readonly List<int> _connectionIndices = [];
    LightningEffectManager? _manager;

    public void StartEffect()
    {
        if (_manager.Alive() is not { } manager) return;
        foreach (var (start, end) in _AnchorPairList)
            _connectionIndices.Add(manager.LightningConnect(start, end, LightningEffectManager.LightningSpiritType.None, _Move, false));
    }

    public void StopEffect()
    {
        foreach (var index in _connectionIndices) _manager.Alive()?.LightningDisconnect(index);
        // An index may be handed to a later connection once its own has ended, so it is forgotten
        // here and a second stop cannot cut lightning started elsewhere.
        _connectionIndices.Clear();
    }

    protected override void Start() => _manager = LightningEffectManager.InstanceOrNull;
    protected override void OnDisable() => StopEffect();
}
