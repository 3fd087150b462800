namespace Game;

/// <summary>Overrides look-at weights while its animator state plays, so that a bow, say, is not bent towards the look target.</summary>
public sealed class LookAtIKWeight : StateBehaviour
{
    public LookAtIKWeightManager.OverwriteInfo[] _OverwriteData = [];
    public bool _ExitDefaultValue = true;
    public float _ExitDefaultBlendTime = 0.5f;
    public bool _StartCurrentWeight = true;

    LookAtIKWeightManager? _manager;
    int _stateHash, _layer;

    /// <summary>A self-transition enters the state a second time before the first exit.</summary>
    int _enterCount;
    bool _isReverted;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (++_enterCount > 1) return;
        _manager = animator.Get<LookAtIKWeightManager>();
        _stateHash = state.FullPath;
        _layer = layer;
        foreach (var info in _OverwriteData) _manager?.StartOverwriteWeights(info, _stateHash, layer, _StartCurrentWeight);
    }

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_ExitDefaultValue && animator.InTransition(layer) && animator.Next(layer).FullPath != _stateHash) Revert();
    }

    public override void OnExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (--_enterCount > 0) return;
        if (_ExitDefaultValue) Revert();
        _manager = null;
        _isReverted = false;
    }

    public override void OnDestroyed() => Revert();

    void Revert()
    {
        if (!_isReverted) _manager?.AllRevertDefaultWeightValues(_ExitDefaultBlendTime, _stateHash, _layer);
        _isReverted = true;
    }
}
