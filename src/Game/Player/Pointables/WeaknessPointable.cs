namespace Game;

/// <summary>A weak spot: reacts strongly to a hand that holds an element that damages it.</summary>
public sealed class WeaknessPointable : Pointable
{
    /// <summary>It shows a spirit that it only gives up when beaten.</summary>
    public bool _CarriesSpirit;

    public override ClickRefusal Refusal => _CarriesSpirit ? ClickRefusal.BeatFirst : ClickRefusal.None;

    public void SetWeakness(Spirit.SpiritTypeFlags lv1Spirits, Spirit.SpiritTypeFlags lv2Spirits)
    {
        _StrongReactionCondition.SetConditions(noSpirit: false, lv1Spirits, lv2Spirits);
        _WeakReactionCondition.SetConditions(noSpirit: true, ~lv1Spirits, ~lv2Spirits);
    }
}
