/*
 * Ties one flag to the object's active state: enabling sets it and sends "ON", disabling clears it
 * and sends "OFF", and the anchor is offered only while it is set.
 */
using System.Diagnostics.CodeAnalysis;
using Game.Effect;

namespace Game;

/// <summary>A stage object that holds lightning for a <see cref="LightningReflector"/> to drain.</summary>
public sealed class ElectricDischarger : Component
{
    /// <summary>Receives "ON" and "OFF".</summary>
    public StateMachine _FSM = null!;
    public LightningEffectAnchor _AbsorbedAnchor = null!;

    /// <summary>
    /// Setting this directly changes what can be collected but sends the state machine nothing;
    /// Activate and Deactivate do both.
    /// </summary>
    public bool IsDischarging { get; set; }

    public void Activate()
    {
        IsDischarging = true;
        _FSM.Send("ON");
    }

    public void Deactivate()
    {
        IsDischarging = false;
        _FSM.Send("OFF");
    }

    public bool TryGetCollectableLightnings([NotNullWhen(true)] out LightningEffectAnchor[]? result)
    {
        result = IsDischarging ? [_AbsorbedAnchor] : null;
        return result != null;
    }

    protected override void OnEnable() => Activate();
    protected override void OnDisable() => Deactivate();
}
