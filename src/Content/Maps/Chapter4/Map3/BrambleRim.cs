using static Game.Spirit;

namespace Content;

/// <summary>Beyond the paved landing, thorns sprout wherever she rests. She must be moved between shots.</summary>
static class BrambleRim
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 11), width: 24, depth: 32);
        kit.Floor(new(0, 0, -1), width: 4.4f, depth: 4.4f);
        var exit = area.EndAtBridge(new(0, 0, 25.8f), yaw: 0, rise: -2.5f);
        var screen = area.KeepOpen(exit.FoldingScreen(new(0, 0, 2.4f)));

        // The ground wakes once the player has left the landing, so that nobody is hurt while looking around.
        var thorns = kit.SproutingThorns(new(0, 0, 14), size: new(24, 2, 25.6f), isAwake: false);
        var calm = kit.Inverter(thorns);
        kit.Put("Trespass", new(0, 1, 14), 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Wait", new WaitForPlayerInBox { Size = new(24, 6, 22), Seconds = 0.2f }).Then("Wake");
            m.State("Wake", Kit.SendEventTo(Kit.Activate, thorns));
        }));
        kit.Remark(new(0, 1, 1), size: new(16, 4, 10), "VO_P0001_HostileGround");
        area.Fight(kit.Relay(screen, calm),
            new Foe(MobKind.Clapper, SpiritType.Fire, new(-4, 0, 18)),
            new Foe(MobKind.Clapper, SpiritType.Earth, new(4, 0, 20)),
            new Foe(MobKind.Top, SpiritType.Fire, new(0, 0, 23)));
        kit.Charger(new(-3.4f, 0, 6), SpiritType.Fire, "FireCharger");
        kit.Charger(new(4.4f, 0, 7), SpiritType.Earth, "EarthCharger");

        foreach (var z in (float[])[4, 12, 20]) kit.RootArch(new(0, 0, z), width: 20, height: 6 + z * 0.15f, yaw: z - 12);
        kit.Stupa(new(-7.6f, -0.08f, 14), radius: 1.5f);
        kit.SecretTarget(new(-8.6f, 1.4f, 15.9f), id: 1, yaw: -130);
        area.Marker("SecretView", new(-4, 0, 20));
        kit.Rock(new(8, -0.08f, 15), size: 2);
        kit.Meadow(height: -0.08f, (-7, 4), (7, 2), (7, 11), (-2, 13), (2, 17), (6, 22));
    }
}
