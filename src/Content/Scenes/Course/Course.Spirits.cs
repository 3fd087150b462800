using static Game.Spirit;

namespace Content;

// What spirits can do.
static partial class Course
{
    /// <summary>Takes a newcomer by the hand: each lamp is lit by the next thing that the hands have to do.</summary>
    static void Gong(Kit kit)
    {
        kit.Charger(new(-1.9f, 0, 3.4f), SpiritType.Fire);
        var flag = kit.Flag(new(2.9f, 0, 6.4f));
        var (first, second, third) = (kit.Lamp(new(0.6f, 0, 3.2f)), kit.Lamp(new(1.3f, 0, 4)), kit.Lamp(new(2, 0, 4.8f)));
        var graph = kit.Graph(m =>
        {
            m.State("Hold", new IsHoldingDevice { YesEvent = "YES", Interval = 0.2f }).On("YES", "Held");
            m.State("Held", Kit.Tell(Kit.Activate, first)).Then("Take");
            m.State("Take", new IsHoldingSpirit { YesEvent = "YES", Interval = 0.2f }).On("YES", "Taken");
            m.State("Taken", Kit.Tell(Kit.Activate, second)).Then("Strike");
            m.State("Strike").On(Kit.Activate, "Struck");
            m.State("Struck", Kit.Tell(Kit.Activate, third, flag));
        });
        kit.Gong(new(0.2f, 0, 6.6f), 0, null, graph);
    }

    /// <summary>There is only fire here, and the gong listens to the wind. On the way to it hangs a hoop.</summary>
    static void Change(Kit kit)
    {
        kit.Charger(new(-1.9f, 0, 3.4f), SpiritType.Fire);
        kit.Gong(new(0.9f, 0, 7.4f), 0, SpiritType.Wind, kit.Flag(new(2.9f, 0, 6.4f)));
        kit.ChangingHoop(new(0.45f, 1.6f, 4.6f), 8, SpiritType.Fire, SpiritType.Wind);
    }

    /// <summary>
    /// Two wells of earth: a hand that holds a spirit and takes another has a strong one, and only such a one shakes the sand.
    /// The first well gives three times and must rest then.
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
                new Compare<int> { Value = left, To = 0, GreaterEvent = "MORE", EqualEvent = "EMPTY" }).On("MORE", "Gives").On("EMPTY", "Empty");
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
            m.State("Still", new OnSpiritInvokeObjectDestroyed { Lv1 = false, Lv2 = true, DestroyedArea = sand, OnDestroyed = "SETTLED" }).On("SETTLED", "Shaken");
            m.State("Shaken", Kit.Tell(Kit.Activate, flag));
        });
    }

    static void Refill(Charger well)
    {
        well.ResetCharger();
        well._EnableTimeline!.Play();
    }

    /// <summary>A stone that nobody can carry lies on a plate. Strong wind makes it float for a while.</summary>
    static void Whirl(Kit kit)
    {
        foreach (var side in Kit.Sides) kit.Charger(new(side * 2.2f, 0, 3.2f), SpiritType.Wind, side < 0 ? "Charger" : "Charger2");
        var flag = kit.Flag(new(3, 0, 6));
        var graph = kit.Graph(m =>
        {
            m.State("Pressed").On(Kit.Deactivate, "Free");
            m.State("Free", Kit.Tell(Kit.Activate, flag));
        });
        kit.Plate(new(0, 0, 6), 20, graph);
        SpiritTarget.Build(kit.Millstone(new(0, 0.12f, 6), 30), 1.1f);
        // A kerb, from which weak spirits can't push it.
        foreach (var side in Kit.Sides)
        {
            kit.Kerb(new(side * 0.95f, 0, 6), 0.2f, 2.1f);
            kit.Kerb(new(0, 0, 6 + side * 0.95f), 1.7f, 0.2f);
        }
    }
}
