using static Content.Kit;

namespace Content;

public static class HandSealPiece
{
    const string ChainName = "HandSeal";

    /// <summary>
    /// A seal at which the partner offers her hand for as long as the fetters lie in it and heavy things are still to be moved
    /// (<paramref name="isNeeded"/>). Nobody walks hand in hand, so they and their places must be in sight of it.
    /// </summary>
    public static SceneObject HandSeal(this Kit kit, Vector3 at, Func<bool> isNeeded)
    {
        // One hand would be no help to a player who needs both to be healed. An offer made meanwhile would be cancelled with the healing.
        bool IsWanted() => isNeeded() && Partner.Instance is { JoinHandCure.NeedsCure: false, IsJoiningHand: false };
        var graph = kit.Put("HandSealGraph", at, 0, o => o.Add<StateMachine>(m =>
        {
            // The offer is queued before she gets off the fetters, so that no talk comes first and turns her away.
            m.State("Empty", new CancelPartnerChainAction { ChainName = ChainName }).On(Activate, "Wait");
            m.CheckPoint("Settle").Then("Wait");
            m.State("Wait", new Check(IsWanted) { YesEvent = "NEEDED", EveryFrame = true }).On("NEEDED", "Offer");
            m.State("Offer",
                new RequestPartnerHoldHandAction
                {
                    ActionName = ChainName,
                    Priority = Partner.CommandPriority.TalkAction + 1,
                    ContinueTalk = true,
                    // Never met, so the hand can be taken and let go any number of times.
                    SuccessCondition = false,
                    FailedEvent = "ENDED",
                },
                new TurnOfferToPlayer(),
                new WaitForPlayerBehindPartner { SendEvent = "PASSED" },
                // She doesn't let go of him, who may still carry something heavy.
                new Check(() => !IsWanted() && !Partner.Instance.IsHoldingHand) { YesEvent = "DONE", EveryFrame = true })
                .On("ENDED", "Settle").On("PASSED", "Withdraw").On("DONE", "Withdraw");
            m.State("Withdraw", new CancelPartnerChainAction { ChainName = ChainName }).Then("Settle");
            m.On(Deactivate, "Empty");
        }));
        var seal = kit.Seal(at, graph).Named("HandSeal");
        kit.AddStaticMesh(seal, m =>
        {
            foreach (var side in Sides) Emblem.AddEmblemRing(m.From(new Vector3(0, 0.03f, 0), new Vector3(90, 0, 0)), default, 0.5f, side);
        });
        return seal;
    }

    static Vector3 ToPlayer() => (Player.Instance.Transform.Position - Partner.Instance.Transform.Position).Flat();

    /// <summary>Keeps a queued offer directed at the player, who may walk on while she gets off the fetters.</summary>
    sealed class TurnOfferToPlayer : FsmAction
    {
        public override bool NeverFinishes => true;

        public override void Enter() => Step();

        public override void Step()
        {
            var queue = Partner.Instance.AI.CommandQueue;
            for (var i = 0; i < queue.Count; i++)
                if (queue[i] is { Name: ChainName, FirstCommand: PartnerCommandHoldHand offer }) offer.ActionForward = ToPlayer();
        }
    }

    /// <summary>Sends its event when the player has walked round her, so that she has to turn before her hand can be taken.</summary>
    sealed class WaitForPlayerBehindPartner : FsmAction
    {
        const float MaxDegrees = 80;

        [Names(Named.Event)] public string? SendEvent;

        public override void Step()
        {
            var partner = Partner.Instance;
            var isOffering = partner.IsTaggedMotion(Partner.WaitHoldHandTagHash, acceptInTransition: false) && !partner.IsHoldingHand;
            if (isOffering && !Player.Instance.IsMoving && Maths.Angle(partner.Transform.Forward, ToPlayer()) > MaxDegrees)
                Finish(SendEvent);
        }
    }
}
