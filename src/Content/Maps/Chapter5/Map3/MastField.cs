using static Content.Kit;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The three areas of <see cref="Chapter5Map3"/>. Chains on the ground lead from each rod to its post and on to its gate.
/// </summary>
static class MastField
{
    const float SparkSeconds = 4, RestSeconds = 5, LiftRechargeSeconds = 10;

    /// <summary>One rod, one post, one gate.</summary>
    public static void BuildEntrance(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 9), width: 22, depth: 26).WithCrags(10, -40, -125, 130);
        kit.Floor(new(0, 0, 7.5f), width: 3.4f, depth: 19);
        var gate = BuildBarrier(area, z: 12, halfWidth: 11.5f, gateX: 0);
        var hint = kit.Hint(new(0, 1, 4), size: new(22, 6, 16), "VO_P0001_HintRod", afterSeconds: 25);
        BuildCircuit(kit, "Rod", rod: new(-4, 0, 7.4f), post: new(5, 0, 10), gate, Breaker(kit, gate, hint, plateau.EndAtRidge(yaw: 28)));
        kit.Remark(new(0, 1, 2), size: new(14, 4, 8), "VO_P0001_MastField");
        AddMasts(kit, (-8, 3), (8.4f, 5), (-6, 17), (-1.6f, 20.4f), (8.6f, 14.6f));
        kit.Charger(new(-3.4f, 0, 15), SpiritType.Wind);
        // Behind the mast at the start.
        kit.SecretTarget(new(-7.4f, 5, 3.6f), id: 1, yaw: -150);
    }

    /// <summary>Four cells. The post of the last gate holds its charge only now and then, and Masks wait behind it.</summary>
    public static void BuildMaze(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 14), width: 27, depth: 36).WithCrags(11, 30, -140, 142);
        kit.Floor(new(0, 0, 2), width: 3.4f, depth: 7);
        kit.Floor(new(7, 0, 10), width: 2.6f, depth: 6.4f);
        kit.Floor(new(0, 0, 15), width: 16.6f, depth: 2.6f);
        kit.Floor(new(-7, 0, 21), width: 2.6f, depth: 8.4f);

        var first = BuildBarrier(area, z: 10, halfWidth: 14, gateX: 7);
        BuildCircuit(kit, "FirstRod", rod: new(-7, 0, 6), post: new(3.4f, 0, 8), first, Breaker(kit, first));

        var second = area.KeepOpen(kit.LightningGate(new(0, 0, 12.5f), new(0, 0, 17.5f)));
        kit.LightningFence(new(0, 0, 10), new(0, 0, 12.5f));
        kit.LightningFence(new(0, 0, 17.5f), new(0, 0, 20));
        BuildCircuit(kit, "SecondRod", rod: new(10.6f, 0, 17.6f), post: new(-2.4f, 0, 11.6f), second, Breaker(kit, second));

        var third = BuildBarrier(area, z: 20, halfWidth: 14, gateX: -7);
        var hint = kit.Hint(new(-7, 1, 15), size: new(14, 6, 10), "VO_P0001_HintSpark", afterSeconds: 25);
        var timer = kit.Put("SparkTimer", default);
        var post = BuildCircuit(kit, "ThirdRod", rod: new(-11, 0, 14), post: new(-11, 0, 18.4f), third, timer).Named("FitfulPost");
        timer.Add<StateMachine>(m =>
        {
            // The post reports its own rests as well, so only a loss of charge during a spark counts as drained.
            m.State("Spark", SendEventTo(Activate, post), new WaitTime { Seconds = SparkSeconds }).Then("Rest").On(Deactivate, "Drained");
            m.State("Rest", SendEventTo(Deactivate, post), new WaitTime { Seconds = RestSeconds }).Then("Spark");
            m.State("Drained", SendEventTo(Activate, third, hint));
        });

        kit.Charger(new(-10.4f, 0, 22.4f), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-2.6f, 0, 21.6f), SpiritType.Earth, "EarthCharger");
        area.Fight(plateau.EndAtRidge(yaw: -8),
            new Foe(MobKind.Mask, SpiritType.Earth, new(-7, 0, 27.6f)),
            new Foe(MobKind.Mask, SpiritType.Fire, new(3, 0, 24.6f), Yaw: -110));
        AddMasts(kit, (-10.6f, 3), (10.6f, 4), (4, 18.4f), (9.6f, 24), (-12, 11.4f));
    }

    /// <summary>One post feeds the gate on the tower and drives the lift. Drained too early, it takes a while to recharge.</summary>
    public static void BuildTower(AreaBuilder area)
    {
        const float Height = 5;
        var kit = area.Kit;
        var top = new Vector3(0, Height, 0);
        new Plateau(area, new(0, 0, 16), width: 28, depth: 40).WithCrags(20, 25, -28, 60, -145, 140);
        kit.Floor(new(0, 0, 4.8f), width: 3.4f, depth: 12.4f);
        kit.Ledge(new(0, -0.08f, 23), width: 11, depth: 18, Height + 0.08f);
        foreach (var side in Sides) kit.Wall(new(side * 3.7f, 0, 13.9f), width: 3.8f, Height - 0.8f);
        var gate = kit.LightningGate(top + new Vector3(-5.6f, 0, 22.5f), top + new Vector3(5.6f, 0, 22.5f));
        area.Area._ClearEvent += gate.Get<GimmickActivator>()!.Activate;
        area.EndAtGoal(top + Vector3.UnitZ * 29);
        kit.Mast(top + Vector3.UnitZ * 31.4f, height: 22);

        var lamp = kit.Lamp(new(-2.2f, 0, 10.6f), height: 1.8f);
        var hint = kit.Hint(new(0, 1, 6), size: new(26, 4, 16), "VO_P0001_HintRideFirst", afterSeconds: 30);
        var relay = kit.Put("Relay", top + new Vector3(0, 1, 23), 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Live", SendEventTo(Deactivate, gate)).On(Deactivate, "Drained");
            m.State("Drained", SendEventTo(Activate, gate), new WaitForPlayerInBox { Size = new(12, 4, 18), Seconds = 0.1f })
                .On(Activate, "Live").Then("StaysOpen");
            m.State("StaysOpen", SendEventTo(Activate, hint));
        }));
        var post = kit.LightningPost(new(3.6f, 0, 11), LiftRechargeSeconds, relay, lamp);
        kit.Lift(new(0, 0, 12.3f), Height, ahead: 6, isPowered: () => post.Get<ElectricDischarger>()!.IsDischarging).Named("Lift");
        kit.Chain(new(3.6f, 0.05f, 11), new(1.4f, 0.05f, 12), sag: 0);
        kit.Chain(new(3.6f, 2.2f, 11), top + new Vector3(5.6f, 4, 22.5f), sag: 0.4f);
        kit.Ledge(new(-9.4f, -0.08f, 13), width: 2.4f, depth: 2.4f, height: 3.6f);
        kit.LightningRod(new(-9.4f, 3.52f, 13), post).Named("Rod");

        AddMasts(kit, (-8, 3), (9.6f, 6), (10.6f, 19));
        kit.Charger(top + new Vector3(3.8f, 0, 16), SpiritType.Earth);
        // On the mast beside the tower, at the height of its top.
        kit.SecretTarget(new(11.2f, Height + 1.4f, 19.6f), id: 2, yaw: 80);
    }

    /// <summary>A fence across the isle with a gate in it. Returns the gate.</summary>
    static SceneObject BuildBarrier(AreaBuilder area, float z, float halfWidth, float gateX)
    {
        Vector3 left = new(gateX - 2.5f, 0, z), right = new(gateX + 2.5f, 0, z);
        area.Kit.LightningFence(new(-halfWidth, 0, z), left);
        area.Kit.LightningFence(right, new(halfWidth, 0, z));
        return area.KeepOpen(area.Kit.LightningGate(left, right));
    }

    /// <summary>Returns the post.</summary>
    static SceneObject BuildCircuit(Kit kit, string rodName, Vector3 rod, Vector3 post, SceneObject gate, SceneObject powers)
    {
        var source = kit.LightningPost(post, rechargeSeconds: null, powers);
        var lift = Vector3.UnitY * 0.06f;
        kit.LightningRod(rod, source).Named(rodName);
        kit.Chain(rod + lift, post + lift, sag: 0, size: 0.4f);
        kit.Chain(post + lift, gate.Transform.LocalPosition + lift, sag: 0, size: 0.4f);
        return source;
    }

    /// <summary>Activates its targets for good when the post that powers it is drained.</summary>
    static SceneObject Breaker(Kit kit, params SceneObject[] opens) => kit.Graph(m =>
    {
        m.State("Live").On(Deactivate, "Drained");
        m.State("Drained", SendEventTo(Activate, opens));
    }, "Breaker");

    static void AddMasts(Kit kit, params (float X, float Z)[] spots)
    {
        foreach (var (i, (x, z)) in spots.Index()) kit.Mast(new(x, 0, z), height: 11 + i % 3 * 3);
    }
}
