using static Content.Kit;

namespace Content;

/// <summary>Stations of the test course about carrying the partner, and losing her.</summary>
static class RidingStations
{
    /// <summary>The partner has to be carried through a veil to her panel, which lights a lamp. A lever brings her here.</summary>
    public static void Panel(Kit kit)
    {
        kit.Lever(new(3.4f, 0, 1.6f), yaw: 15, Summons(kit, new(1.6f, 0, 2.2f)));
        kit.Veil(new(0, 0, 3.6f), width: 4.4f, height: 3.4f);

        var lamp = kit.Lamp(new(-2.4f, 0, 7.6f));
        var flag = kit.Flag(new(3, 0, 7.6f));
        var panel = kit.Panel(new(0, 0, 6), yaw: 0, activeSeconds: 2, lamp, kit.Graph(m =>
        {
            m.State("Wait").On(Activate, "Raise");
            m.State("Raise", SendEventTo(Activate, flag));
        }));

        // While she stands at the panel, the crate beside it is weightless.
        var crate = kit.Crate(new(-3.4f, 0, 5.6f), size: 0.5f);
        var console = panel.GetInChildren<PartnerGimmickRetryable>(inactive: true)!.Object;
        kit.Graph(m =>
        {
            var isReady = m.Var<bool>("IsReady");
            m.State("Ask", new GetGimmickRetryableStatus { Target = console, IsPartnerReady = isReady },
                new IsEqual<bool> { Value = isReady, To = true, YesEvent = "YES", NoEvent = "NO" }).On("YES", "Float").On("NO", "Rest");
            m.State("Float", new SetGravityEnable { Body = crate, Enable = false }, new WaitTime { Seconds = 0.5f }).Then("Ask");
            m.State("Rest", new SetGravityEnable { Body = crate, Enable = true }, new WaitTime { Seconds = 0.5f }).Then("Ask");
        }, "Weightless");
    }

    /// <summary>A lever brings the partner here and calls the dark ball. Freeing her raises the flag.</summary>
    public static void Kidnapping(Kit kit)
    {
        var flag = kit.Flag(new(3, 0, 7));
        var calm = kit.Graph(m =>
        {
            m.State("Wait").On(Activate, "Calm");
            m.State("Calm", new SetPartnerFlavorVoiceMask(), new SetFettersObstructionCheckerEnabled(),
                new SetPartnerDeathVoice { Kind = SetPartnerDeathVoice.ApplyKind.Default },
                    new SetNoOperationEventEnabled { IsEnabled = true });
        }, "Calm");
        var ambush = kit.Ambush(default, size: Vector3.Zero, flag, calm);
        // No chatter, markers or second ball meanwhile.
        var hush = kit.Graph(m =>
        {
            m.State("Wait").On(Activate, "Hush");
            m.State("Hush", new SetPartnerFlavorVoiceMask { FlavorMask = 0 }, new SetFettersObstructionCheckerEnabled { Enable = false },
                new SetPartnerDeathVoice { VoiceList = ["VO_P0001_Kidnapped_01"] }, new SetNoOperationEventEnabled { IsEnabled = false },
                new WaitTime { Seconds = 2 }).Then("Start");
            m.State("Start", SendEventTo(Activate, ambush));
        }, "Hush");
        kit.Lever(new(2.6f, 0, 1.6f), yaw: 15, Summons(kit, new(0, 0, 5)), hush);

        var bell = kit.Bell(new(-3.2f, 0, 6.4f));
        kit.Graph(m =>
        {
            m.State("Alive", new HitPointMonitor { IsCheckDeath = true, DeathEvent = "DEAD" }).On("DEAD", "Falling");
            m.State("Falling", new WaitPartnerDeath { FinishEvent = "FALLEN" }).On("FALLEN", "Toll");
            m.State("Toll", SendEventTo(Activate, bell));
        }, "Knell");
    }

    /// <summary>Teleports the partner to a spot, facing the entrance, whenever it is switched.</summary>
    static SceneObject Summons(Kit kit, Vector3 at) => kit.Graph(m =>
    {
        var spot = kit.Put("PartnerSpot", at, yaw: 180);
        m.State("Wait");
        m.State("Summon", new Teleport { TeleportPartner = true, PartnerLocator = spot }, PlaySound(spot, "SE_PLY_WARP_ARK"));
        m.On(Activate, "Summon").On(Deactivate, "Summon");
    }, "Summons");
}
