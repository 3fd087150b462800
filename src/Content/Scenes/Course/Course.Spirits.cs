using static Game.Spirit;

namespace Content;

// What spirits can do.
static partial class Course
{
    /// <summary>Takes a newcomer by the hand: each lamp is lit by the next thing that the hands have to do.</summary>
    static void Gong(Kit kit)
    {
        kit.Plaque(new(-2.2f, 0, 0), "Course.Text.Gong");
        ChargerModel.Build(kit.Put("Charger", new(-1.9f, 0, 3.4f)), SpiritType.Fire);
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
        kit.Plaque(new(-2.2f, 0, 0), "Course.Text.Change");
        ChargerModel.Build(kit.Put("Charger", new(-1.9f, 0, 3.4f)), SpiritType.Fire);
        kit.Gong(new(0.9f, 0, 7.4f), 0, SpiritType.Wind, kit.Flag(new(2.9f, 0, 6.4f)));
        kit.ChangingHoop(new(0.45f, 1.6f, 4.6f), 8, SpiritType.Fire, SpiritType.Wind);
    }
}
