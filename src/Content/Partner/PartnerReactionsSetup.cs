namespace Content;

/// <summary>Sets up the partner's reactions to threats and to being hit by a spirit.</summary>
static class PartnerReactionsSetup
{
    public static void Add(Partner partner)
    {
        var o = partner.Object;
        partner._ThreatController = o.Add(new PartnerThreatController { _Partner = partner, RaycastLayerMask = Layers.Mask("Default") });
        o.Add(new PartnerSpiritReaction
        {
            _SpiritCollisionController = o.Add(new SpiritCollisionController { _Rigidbody = o.Get<Body>()!, _ForceScale = 0 }),
            _BarrierInvoker = o.Add(new SpiritBarrierInvoker { _Location = SpiritBarrierInvoker.Location.Global }),
            _ReactionList =
            [
                new(1, PartnerVoices.Line("SpiritFlinch")),
                new(2, PartnerVoices.Line("SpiritFlinch")),
                new(3, PartnerVoices.Line("SpiritWind")),
            ],
        });
    }
}
