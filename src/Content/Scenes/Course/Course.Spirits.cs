using static Game.Spirit;

namespace Content;

// Stations about spirits.
static partial class Course
{
    /// <summary>A tutorial: holding the device, taking a spirit and hitting the gong each light a lamp.</summary>
    static void Gong(Kit kit)
    {
        kit.Charger(new(-1.9f, 0, 3.4f), SpiritType.Fire);
        var flag = kit.Flag(new(2.9f, 0, 6.4f));
        var first = kit.Lamp(new(0.6f, 0, 3.2f));
        var second = kit.Lamp(new(1.3f, 0, 4));
        var third = kit.Lamp(new(2, 0, 4.8f));
        var graph = kit.Graph(m =>
        {
            m.State("Hold", new IsHoldingDevice { YesEvent = "YES", Interval = 0.2f }).On("YES", "Held");
            m.State("Held", Kit.SendEventTo(Kit.Activate, first)).Then("Take");
            m.State("Take", new IsHoldingSpirit { YesEvent = "YES", Interval = 0.2f }).On("YES", "Taken");
            m.State("Taken", Kit.SendEventTo(Kit.Activate, second)).Then("Strike");
            m.State("Strike").On(Kit.Activate, "Struck");
            m.State("Struck", Kit.SendEventTo(Kit.Activate, third, flag));
        });
        kit.Gong(new(0.2f, 0, 6.6f), yaw: 0, null, graph);
    }

    /// <summary>The only charger is Fire but the gong needs Wind; a hoop in between converts the spirit.</summary>
    static void Change(Kit kit)
    {
        kit.Charger(new(-1.9f, 0, 3.4f), SpiritType.Fire);
        kit.Gong(new(0.9f, 0, 7.4f), yaw: 0, SpiritType.Wind, kit.Flag(new(2.9f, 0, 6.4f)));
        kit.ChangingHoop(new(0.45f, 1.6f, 4.6f), 8, SpiritType.Fire, SpiritType.Wind);
    }

    /// <summary>
    /// Two Earth chargers: taking a second spirit makes it level 2, which the sand garden needs. The first charger runs out after three
    /// spirits and refills after a pause.
    /// </summary>
    static void Wells(Kit kit)
    {
        var well = kit.Charger(new(-2.2f, 0, 3.2f), SpiritType.Earth);
        kit.Charger(new(2.2f, 0, 3.2f), SpiritType.Earth, "Charger2");
        SceneObject?[] pebbles = [.. Enumerable.Range(0, 3).Select(i => kit.Pebble(new(-2.8f + 0.6f * i, 0, 2.2f)))];
        kit.Graph(m =>
        {
            var left = m.Var("Left", pebbles.Length);
            m.State("Gives", new SpiritCreatedEvent { TargetObject = well.Object, SendEvent = "GIVEN" }).On("GIVEN", "Count");
            m.State("Count",
                new Add<int> { Variable = left, Amount = 1, Subtract = true },
                new ActivateGameObjectFromArray { Array = pebbles, Index = left, SetValue = false },
                new Compare<int> { Value = left, To = 0, GreaterEvent = "MORE", EqualEvent = "EMPTY" })
                .On("MORE", "Gives").On("EMPTY", "Empty");
            m.State("Empty", new DecomposeCharger { Charger = well.Object }, new WaitTime { Seconds = 8 }).Then("Fill");
            m.State("Fill",
                new Call(() => Refill(well)),
                new SetValue<int> { Variable = left, Value = pebbles.Length },
                new ActivateGameObjectFromArray { Array = pebbles, IsAll = true, SetValue = true }).Then("Gives");
        }, "Well");

        var garden = kit.Garden(new(0, 0, 6.4f), 4.6f, 2.8f, rock: 0.9f);
        var sand = kit.Zone("Sand", new(0, 0.5f, 6.4f), new Vector3(4.6f, 1.6f, 2.8f));
        var flag = kit.Flag(new(3, 0, 6));
        kit.Graph(m =>
        {
            m.State("Still", new OnSpiritInvokeObjectDestroyed { Lv1 = false, Lv2 = true, DestroyedArea = sand, OnDestroyed = "SETTLED" })
                .On("SETTLED", "Shaken");
            m.State("Shaken", Kit.SendEventTo(Kit.Activate, flag));
        });
    }

    static void Refill(Charger well)
    {
        well.ResetCharger();
        well._EnableTimeline!.Play();
    }

    /// <summary>A millstone too heavy for the magnet holds a plate down. Level 2 Wind lifts it for a while.</summary>
    static void Whirl(Kit kit)
    {
        foreach (var side in Kit.Sides) kit.Charger(new(side * 2.2f, 0, 3.2f), SpiritType.Wind, side < 0 ? "Charger" : "Charger2");
        var flag = kit.Flag(new(3, 0, 6));
        var graph = kit.Graph(m =>
        {
            m.State("Pressed").On(Kit.Deactivate, "Free");
            m.State("Free", Kit.SendEventTo(Kit.Activate, flag));
        });
        kit.Plate(new(0, 0, 6), mass: 20, graph);
        SpiritTarget.Build(kit.Millstone(new(0, 0.12f, 6), mass: 30), 1.1f);
        // The kerb keeps level 1 spirits from pushing the stone off.
        foreach (var side in Kit.Sides)
        {
            kit.Kerb(new(side * 0.95f, 0, 6), 0.2f, 2.1f);
            kit.Kerb(new(0, 0, 6 + side * 0.95f), 1.7f, 0.2f);
        }
    }
}
