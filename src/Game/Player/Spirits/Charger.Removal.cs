using Game.Effect;
using static Game.Effect.ObjectRemoveController;

namespace Game;

// A charger that a mob has left behind dissolves when it is not needed any more, and waits in its pool for the next one.
public sealed partial class Charger
{
    public TimeSetting _RemoveEffectTimeSetting = new();
    public RemoveEffectData[] _RemoveEffectDataList = [];

    ChargerPool? _home;
    Routine? _vanishing, _removal;

    /// <summary>It dissolves, and nobody can use it.</summary>
    public bool IsBeingRemoved => _removal != null;

    public void SaveAffiliationPool(ChargerPool pool) => _home = pool;

    public void ReturnToPool()
    {
        var home = _home;
        _home = null;
        home?.Return(this);
    }

    /// <summary>Lets it dissolve and puts it away. A decomposed one stays: then the answer is false, and nobody is called.</summary>
    public bool DeleteCharger(Action? onCompleted)
    {
        if (IsDecomposed) return false;
        ForceDeleteCharger(onCompleted);
        return true;
    }

    /// <summary>The same for a decomposed one too.</summary>
    public void ForceDeleteCharger(Action? onCompleted)
    {
        if (_Collider != null) _Collider.Enabled = false;
        ForgetSpirits();
        StopEffects();
        StopRemoval();
        _vanishing = Timers.Run(this, Vanish(_RemoveEffectDataList, _RemoveEffectTimeSetting));
        _removal = Timers.After(this, _RemoveEffectTimeSetting.CoverDuration, () =>
        {
            StopRemoval();
            ReturnToPool();
            onCompleted?.Invoke();
        });
        CheckEnableLv2Collider();
    }

    void StopRemoval()
    {
        _vanishing?.Stop();
        _removal?.Stop();
        _vanishing = _removal = null;
        foreach (var effect in _RemoveEffectDataList) effect.Revert();
    }
}
