using static Game.ObjectCoverEffectController;
using static Game.ObjectRemoveController;

namespace Game;

// Chargers dropped by mobs dissolve when no longer needed and return to their pool.
public sealed partial class Charger
{
    public TimeSetting _RemoveEffectTimeSetting = new();
    public RemoveEffectData[] _RemoveEffectDataList = [];

    ChargerPool? _ownerPool;
    Routine? _vanishing, _removal;

    /// <summary>True while dissolving; the charger can't be used then.</summary>
    public bool IsBeingRemoved => _removal != null;

    public void SaveAffiliationPool(ChargerPool pool) => _ownerPool = pool;

    public void ReturnToPool()
    {
        var pool = _ownerPool;
        _ownerPool = null;
        pool?.Return(this);
    }

    /// <summary>Dissolves the charger and returns it to its pool. A decomposed charger stays: returns false without calling back.</summary>
    public bool DeleteCharger(Action? onCompleted)
    {
        if (IsDecomposed) return false;
        ForceDeleteCharger(onCompleted);
        return true;
    }

    /// <summary>Like <see cref="DeleteCharger"/>, but also removes a decomposed charger.</summary>
    public void ForceDeleteCharger(Action? onCompleted)
    {
        if (_Collider != null) _Collider.Enabled = false;
        UnsubscribeFromSpirits();
        StopEffects();
        StopRemoval();
        _vanishing = Timers.Run(this, Animate(_RemoveEffectDataList, _RemoveEffectTimeSetting));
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
