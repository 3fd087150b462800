using static Content.HandClips;

namespace Content;

/// <summary>The partner's animator controller: the shared walker plus states for offering one or both hands.</summary>
static class PartnerController
{
    public static readonly AnimatorController Walker = MakeWalker();

    static AnimatorController MakeWalker()
    {
        var controller = FigureController.MakeWalker("Partner").Bools("HoldHand", "JoinHand", "HandInHand");
        var body = controller.Layers[0];
        body.AnyState.To("offerHand").When("HoldHand").Over(0.35f);
        body.AnyState.To("offerHands").When("JoinHand").Over(0.35f);
        body.State("offerHand", Offering).Tagged("WaitHoldHand").To("idle").Unless("HoldHand").Over(0.35f);
        body.State("offerHands", Curing).Tagged("WaitJoinHand").To("idle").Unless("JoinHand").Over(0.35f);

        var arm = controller.Layer("Hand in hand", 1, FigureSide.Left.Arm);
        arm.State("Free").To("Given").When("HandInHand").Over(0.2f);
        arm.State("Given", Offering).To("Free").Unless("HandInHand").Over(0.35f);
        return controller;
    }
}
