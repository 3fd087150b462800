using static Content.Kit;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The three areas of <see cref="Chapter5Map3"/>. A chain leads from each rod to its post, and a glowing line on to the gate.
/// </summary>
static class MastField
{
    const float SparkSeconds = 4, RestSeconds = 5, LiftRechargeSeconds = 10;

    /// <summary>One rod, one post, one gate.</summary>
    public static void BuildEntrance(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 9), width: 22, depth: 26, GroundCovers.Puddles).WithCrags(8, -125, 130);
        kit.Floor(new(0, 0, 7.5f), width: 3.4f, depth: 19);
        var gate = BuildBarrier(area, z: 12, halfWidth: 11.5f, gateX: 0);
        area.Hint("VO_P0001_HintRod", afterSeconds: 25, () => gate.IsIn("Off"), about: "Rod");
        BuildCircuit(area, "Rod", rod: new(-4, 0, 7.4f), post: new(5.6f, 0, 8.4f), gate, Breaker(kit, gate, plateau.EndAtRidge(yaw: 28)));
        kit.Talk(new(0, 1, 2), size: new(14, 4, 8), "VO_P0001_MastField", when: ScreenText.Always, about: "LightningFence");
        kit.MastLine(height: 14, new(-9.4f, 0, 3), new(9, 0, 14.6f), new(-2.6f, 0, 20.4f));
        kit.Charger(new(-5.4f, 0, 13.4f), SpiritType.Wind);
        // In the corner beyond the fence, behind a stump.
        kit.Basalt(new(-6, 0, 16.4f), height: 3.6f, radius: 1.1f);
        kit.Waymarks(kit.SecretTarget(new(-6.6f, 1.1f, 17.3f), id: 1, yaw: 150), new Vector3(-6.2f, 0, 20.2f));
        area.Marker("SecretView", new(-7.2f, 0, 19.4f));
    }

    /// <summary>Four cells. The post of the last gate holds its charge only now and then, and Masks wait behind it.</summary>
    public static void BuildMaze(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 14), width: 27, depth: 36, GroundCovers.Puddles).WithCrags(11, 30, -140, 142);
        kit.Floor(new(0, 0, 2), width: 3.4f, depth: 7);
        kit.Floor(new(7, 0, 10), width: 2.6f, depth: 6.4f);
        kit.Floor(new(0, 0, 15), width: 16.6f, depth: 2.6f);
        kit.Floor(new(-7, 0, 21), width: 2.6f, depth: 8.4f);

        var first = BuildBarrier(area, z: 10, halfWidth: 14, gateX: 7);
        BuildCircuit(area, "FirstRod", rod: new(-4.6f, 0, 7.4f), post: new(4.6f, 0, 7), first, Breaker(kit, first));

        var second = area.KeepOpen(kit.LightningGate(new(0, 0, 12.5f), new(0, 0, 17.5f)));
        kit.LightningFence(new(0, 0, 10), new(0, 0, 12.5f));
        kit.LightningFence(new(0, 0, 17.5f), new(0, 0, 20));
        BuildCircuit(area, "SecondRod", rod: new(10.6f, 0, 17.6f), post: new(-2.4f, 0, 11.6f), second, Breaker(kit, second));

        var third = BuildBarrier(area, z: 20, halfWidth: 14, gateX: -7);
        area.Hint("VO_P0001_HintRod", afterSeconds: 40, () => first.IsIn("Off") || second.IsIn("Off"), about: "FirstRod");
        area.Hint("VO_P0001_HintSpark", afterSeconds: 12, () => second.IsIn("On") && third.IsIn("Off"), about: "FitfulPost");
        var timer = kit.Put("SparkTimer", default);
        area.WhenSolved(() => third.IsIn("On"), new ActivateObject { Object = timer, Active = false });
        var post = BuildCircuit(area, "ThirdRod", rod: new(-11, 0, 14), post: new(-11, 0, 18.4f), third, timer).Named("FitfulPost");
        timer.Add<StateMachine>(m =>
        {
            // The post reports its own rests as well, so only a loss of charge during a spark counts as drained.
            m.State("Spark", SendEventTo(Activate, post), new WaitTime { Seconds = SparkSeconds }).Then("Rest").On(Deactivate, "Drained");
            m.State("Rest", SendEventTo(Deactivate, post), new WaitTime { Seconds = RestSeconds }).Then("Spark");
            m.State("Drained", SendEventTo(Activate, third));
        });

        kit.Charger(new(-10.4f, 0, 22.4f), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-2.6f, 0, 21.6f), SpiritType.Earth, "EarthCharger");
        // Covers the ground behind the gate from the Piper, so that a newcomer meets the Mask first.
        kit.Basalt(new(-4.2f, 0, 23.2f), height: 4.4f, radius: 1.2f);
        var fight = area.Fight(plateau.EndAtRidge(yaw: -8),
            new Foe(MobSpecies.Mask, SpiritType.Earth, new(-7, 0, 27.6f)),
            new Foe(MobSpecies.Piper, SpiritType.Fire, new(3, 0, 24.6f), Yaw: -110) { Patrol = [new(8, 0, 25), new(1, 0, 24)] });
        area.Hint("VO_P0001_HintBeatToys", afterSeconds: 40, () => third.IsIn("On") && !fight.IsWon);
        kit.MastLine(height: 16, new(-10.6f, 0, 2), new(12.4f, 0, 8), new(-13, 0, 11.4f), new(9.6f, 0, 25));
    }

    /// <summary>One post feeds the gate on the tower and drives the lift. Drained too early, it takes a while to recharge.</summary>
    public static void BuildTower(AreaBuilder area)
    {
        const float Height = 5, MastHeight = 20;
        var kit = area.Kit;
        var top = Vector3.UnitY * Height;
        new Plateau(area, new(0, 0, 19), width: 30, depth: 46, GroundCovers.Puddles).WithCrags(16, 38, -40, 70, -150, 148);
        kit.Floor(new(0, 0, 4.8f), width: 3.4f, depth: 12.4f);
        kit.Butte(new(0, 0, 23), width: 11, depth: 18, Height);
        var gate = kit.LightningGate(top + new Vector3(-5.25f, 0, 22.5f), top + new Vector3(5.25f, 0, 22.5f));
        area.Area._ClearEvent += gate.Get<GimmickActivator>()!.Activate;
        area.EndAtGoal(top + Vector3.UnitZ * 29);
        var mast = top + Vector3.UnitZ * 31.4f;
        kit.Mast(mast, MastHeight);
        kit.StormBolts(mast + MastPiece.Tip(MastHeight));
        foreach (var side in Sides)
            kit.MastLine(height: 13, new(side * 11, 0, 6), new(side * 12, 0, 22), top + new Vector3(side * 4.6f, 0, 31));

        var lamp = kit.Lamp(new(-2.2f, 0, 10.6f), height: 1.8f);
        var relay = kit.Put("Relay", top + new Vector3(0, 1, 23), 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Live", SendEventTo(Deactivate, gate)).On(Deactivate, "Drained");
            m.State("Drained", SendEventTo(Activate, gate), new WaitForPlayerInBox { Size = new(12, 4, 18), Seconds = 0.1f })
                .On(Activate, "Live").Then("StaysOpen");
            m.State("StaysOpen");
        }));
        kit.Hint(top + Vector3.UnitZ * 18, size: new(12, 2, 9), "VO_P0001_HintRodFromAbove", afterSeconds: 15,
            when: () => relay.IsIn("Live"), about: "Rod");
        var post = kit.LightningPost(new(3.6f, 0, 11), LiftRechargeSeconds,
            kit.GlowLine(lamp, new(3.6f, 0, 11), new(0, 0, 9.6f), new(0, 0, 11.6f)),
            kit.GlowLine(relay, new(3.6f, 0, 11), new(3.6f, 0, 13.8f), new(3.6f, Height + 0.05f, 14),
                top + new Vector3(3.6f, 0, 22.5f)));
        var lift = kit.Lift(new(0, 0, 12.7f), Height, ahead: 5.6f, isPowered: () => post.Get<ElectricDischarger>()!.IsDischarging)
            .Named("Lift");
        kit.Hint(new(0, 0, 16), size: new(30, 2, 36), "VO_P0001_HintRideFirst", afterSeconds: 30,
            when: () => lift.IsIn("Off") && !relay.IsIn("StaysOpen"), about: "Lift");
        kit.Butte(new(-9, 0, 15), width: 2.4f, depth: 2.4f, height: 3.5f);
        kit.LightningRod(new(-9, 3.5f, 15), post).Named("Rod");

        kit.Charger(new(9, 0, 17), SpiritType.Earth);
        // On the tower, beside the lift.
        kit.SecretTarget(new(-3.8f, 2.2f, 13.9f), id: 2);
        area.Marker("SecretView", new(-3, 0, 6));
    }

    /// <summary>A fence across the isle with a gate in it. Returns the gate.</summary>
    static SceneObject BuildBarrier(AreaBuilder area, float z, float halfWidth, float gateX)
    {
        Vector3 left = new(gateX - 2.5f, 0, z), right = new(gateX + 2.5f, 0, z);
        area.Kit.LightningFence(new(-halfWidth, 0, z), left);
        area.Kit.LightningFence(right, new(halfWidth, 0, z));
        return area.KeepOpen(area.Kit.LightningGate(left, right));
    }

    /// <summary>A rod chained to a post, which stays dead once its gate is open. Returns the post.</summary>
    static SceneObject BuildCircuit(AreaBuilder area, string rodName, Vector3 rod, Vector3 post, SceneObject gate, SceneObject powers)
    {
        var kit = area.Kit;
        var source = kit.LightningPost(post, rechargeSeconds: null, kit.GlowLine(powers, post, gate.Transform.LocalPosition));
        var lift = Vector3.UnitY * 0.08f;
        kit.LightningRod(rod, source).Named(rodName);
        kit.Chain(rod + lift, post + lift, sag: 0, size: 0.4f);
        area.WhenSolved(() => gate.IsIn("On"), SendEventTo(Deactivate, source));
        return source;
    }

    /// <summary>Activates its targets for good when the post that powers it is drained.</summary>
    static SceneObject Breaker(Kit kit, params SceneObject[] opens) => kit.Graph(m =>
    {
        m.State("Live").On(Deactivate, "Drained");
        m.State("Drained", SendEventTo(Activate, opens));
    }, "Breaker");
}
