using static Content.PartnerSteps;

namespace Content;

// Stations at which the partner talks, asks and shoots. Each starts when the fetters are set down on its seal.
static partial class Course
{
    /// <summary>She asks whether to light a lamp. A nod lights it and raises the flag; a shake puts it out.</summary>
    static void Question(Kit kit)
    {
        var lamp = kit.Lamp(new(-4, 0, 6.4f), height: 1.6f).Named("AskedLamp");
        var flag = kit.Flag(new(-2.4f, 0, 8.4f));
        kit.Question(new(-2.2f, 0, 4.4f), "VO_P0001_AskLamp_01", subject: new(-4, 1.5f, 6.4f), yes: new(lamp, flag), no: new());
        Tour(AddStation(kit, "Tour", new(2.4f, 0, 0), plaqueX: 0));
    }

    /// <summary>
    /// She walks to a statue and talks about it, points at the flag, and takes her leave. Lifting the fetters ends the tour.
    /// </summary>
    static void Tour(Kit kit)
    {
        const string Chain = "Tour", Talk = "VO_P0001_Statue";
        kit.Statue(new(1.6f, 0, 7), yaw: 200);
        var face = kit.Put("StatueFace", new(1.6f, 1.35f, 7));
        face.Add(new LookTargetList { _LookTargets = [new("TourStatue", face.Transform)] });
        var lamp = kit.Lamp(new(2.4f, 0, 6.2f)).Named("TourLamp");
        var flag = kit.Flag(new(-0.6f, 0, 8.4f));
        var risingFlag = kit.Put("FlagAim", default).Add<TargetProxy>();
        risingFlag.SetDefaultTarget(flag.GetInChildren<MeshRenderer>(inactive: true)!.Transform);
        var spot = kit.Put("TourSpot", new(0.4f, 0, 5.6f), yaw: 40);

        var tour = kit.Graph(m =>
        {
            var priority = m.Var<int>("Priority");
            m.State("Empty").On(Kit.Activate, "Busy?");
            m.State("Busy?", new CheckPartnerGimmickOperating { FalseEvent = "FREE" }).On("FREE", "Settle").Then("Empty");
            m.CheckPoint("Settle").Then("Walk");
            m.State("Walk", Perform(Chain, WalkTo(spot))).On(Done, "Talk");
            m.State("Talk", PartnerLines.Say(Talk, ScreenText.Always)).Then("Point");
            m.State("Point", new RequestPartnerAimAction
            {
                ActionName = Chain,
                Priority = Partner.CommandPriority.TalkAction,
                AimTarget = risingFlag.Object,
                TimeoutSec = 2,
                StartVoiceId = "VO_P0001_LookThere_01",
            }, Kit.SendEventTo(Kit.Activate, flag)).Then("Urgent?");
            // She skips the farewell if something more urgent has come up.
            m.State("Urgent?", new GetPartnerActionPriority { StorePriority = priority },
                new Compare<int> { Value = priority, To = Partner.CommandPriority.TalkAction, GreaterEvent = "URGENT" })
                .On("URGENT", "Over").Then("Farewell");
            m.State("Farewell", new RequestPartnerChainAction { ChainName = Chain, VoiceActionId = "VO_P0001_Farewell", DelayTime = 0.5f })
                .Then("Over");
            m.State("Over");
            m.State("Lifted", new CancelPartnerChainAction { ChainName = Chain, ResetLookAtImmediately = true },
                new CancelPartnerTalkAction()).Then("Empty");
            m.On(Kit.Deactivate, "Lifted");
        }, "Tour");
        kit.Seal(new(0, 0, 4.4f), tour).Named("TourSeal");

        // The lamp lights up on her second line.
        kit.Graph(m =>
        {
            m.State("Listen", new PartnerVoiceListener { CheckIds = [new() { Id = "VO_P0001_StatueTwo_01" }], PlayedEvent = "HEARD" })
                .On("HEARD", "Heard");
            m.State("Heard", Kit.SendEventTo(Kit.Activate, lamp));
        });
    }

    /// <summary>She shoots a target, once the player holds its shutter open by standing on the plate.</summary>
    static void Archery(Kit kit)
    {
        var target = kit.ArrowTarget(new(3.6f, 0, 8.2f), yaw: 45, kit.Flag(new(1, 0, 8.8f)));
        kit.Plate(new(1.8f, 0, 2.2f), mass: 0, kit.Shutter(new(2.6f, 0, 7.2f), width: 2.2f, height: 2.6f, yaw: 45)).Named("ArcheryPlate");
        kit.BowStand(new(-1.8f, 0, 2.8f), target);
    }
}
