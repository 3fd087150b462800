namespace Game;

/// <summary>A weak spot: it answers strongly to a hand that holds the element that hurts it.</summary>
public sealed class WeaknessPointable : Pointable
{
    public void SetWeakness(Spirit.SpiritTypeFlags lv1Spirits, Spirit.SpiritTypeFlags lv2Spirits)
    {
        _StrongReactionCondition.SetConditions(false, lv1Spirits, lv2Spirits);
        _WeakReactionCondition.SetConditions(true, ~lv1Spirits, ~lv2Spirits);
    }
}
