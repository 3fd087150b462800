using static Game.Spirit;

namespace Content;

/// <summary>
/// Two lamps stand in hedge spirals, where she can't see them. She asks whether each burns, and only the truth lights a lock.
/// </summary>
static class HiddenLamps
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 14), width: 34, depth: 35);
        kit.Terrace(new(0, 0, 6), radius: 6.5f);
        kit.Floor(new(-10.5f, 0, 9), width: 10, depth: 2.2f);
        var exit = area.EndAtBridge(new(-15.2f, 0, 9), yaw: -90, rise: 1.5f);
        var locks = exit.Locks(new(0, 0, -0.6f), width: 3.6f, area.BarBridge(exit));

        var burning = Spiral(kit, new(-6.4f, 0, 20), "Left");
        kit.Graph(m =>
        {
            m.State("Dark", new WaitTime { Seconds = 0.1f }).Then("Lit");
            m.State("Lit", Kit.SendEventTo(Kit.Activate, burning));
        }, "Lamplighter");
        Spiral(kit, new(7, 0, 19), "Right");

        var wrong = new Answer { VoiceId = "VO_P0001_LookAgain_01" };
        kit.Question(new(-3, 0, 9), "VO_P0001_AskHiddenLamp_01", subject: new(-6.4f, 1.5f, 20),
            yes: new(locks[0]) { VoiceId = "VO_P0001_TrustYou_01" }, no: wrong).Named("LeftQuestion");
        kit.Question(new(3, 0, 9), "VO_P0001_AskHiddenLamp_01", subject: new(7, 1.5f, 19),
            yes: wrong, no: new(locks[1]) { VoiceId = "VO_P0001_TrustYou_01" }).Named("RightQuestion");

        kit.Charger(new(0.4f, 0, 27), SpiritType.Fire);
        kit.SecretTarget(new(7, 2, 17.3f), id: 2, yaw: 180);
        kit.Stupa(new(12, -0.08f, 8), radius: 2);
        kit.RootArch(new(0, 0, 14), width: 28, height: 9);
        kit.Meadow(height: -0.08f, (-8, 3), (8, 2), (0, 15), (0, 22), (-12, 13));
        kit.ForestGiant(new(8, -22, 48), height: 50);
        area.Bounds = Bounds.FromCenterSize(new Vector3(-5, 5, 14), new Vector3(48, 20, 38));
    }

    /// <summary>A hedge that opens away from the seals, with a lamp inside and a leaf above as its landmark.</summary>
    static SceneObject Spiral(Kit kit, Vector3 center, string name)
    {
        kit.HedgeArc(center, radius: 3.2f, fromYaw: 40, toYaw: 320);
        kit.HedgeArc(center + new Vector3(0.6f, 0, 1.6f), radius: 4.2f, fromYaw: -105, toYaw: 5);
        kit.GreatLeaf(center + new Vector3(0, 0, -4.2f), height: 6, yaw: 0);
        kit.Put($"{name}LampView", center + Vector3.UnitZ * 3);
        return kit.Lamp(center - new Vector3(1, 0.08f, 0.6f), height: 1.5f);
    }
}
