namespace Game;

/// <summary>The condition for a pointable's reaction, mostly based on the spirit that the pointing hand holds.</summary>
public sealed class PointReactionConditions
{
    public enum ConditionType { Default, Magnet, PartnerPanel }

    public ConditionType _ConditionType;
    public bool _NoSpirit;
    public Spirit.SpiritTypeFlags _Lv1Spirits, _Lv2Spirits;
    public bool _PartnerReady;

    public void SetConditions(bool noSpirit, Spirit.SpiritTypeFlags lv1Spirits, Spirit.SpiritTypeFlags lv2Spirits)
    {
        _NoSpirit = noSpirit;
        _Lv1Spirits = lv1Spirits;
        _Lv2Spirits = lv2Spirits;
    }

    public bool IsApplicable(Pointable pointable, HandDevice device)
    {
        var spirit = device.HoldSpirit.Alive();
        return _ConditionType switch
        {
            ConditionType.Default when spirit == null => _NoSpirit,
            ConditionType.Default => ((int)(spirit.IsLevelUp ? _Lv2Spirits : _Lv1Spirits) & 1 << (int)spirit.Type) != 0,
            ConditionType.Magnet => spirit == null == _NoSpirit,
            ConditionType.PartnerPanel => pointable is PartnerGimmickRetryable panel && panel.IsPartnerReady == _PartnerReady,
            _ => false,
        };
    }
}
