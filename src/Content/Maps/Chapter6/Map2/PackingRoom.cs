/*
 * Builds a short vaulted aisle from -Porch to End, with shelves and lanterns along both sides and
 * the goal near its far wall. Only the far end gets a wall, as the near end opens on the hall
 * before it.
 */
using static Content.WaveRoom;

namespace Content;

/// <summary>A quiet aisle of shelves that leads to the goal.</summary>
static class PackingRoom
{
    const float Width = 8, End = 14;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var middle = new Vector3(0, 0, (End - Porch) / 2);
        // The box is as long as End but shifted a metre inward, so it starts at 1 - Porch / 2,
        // clear of the near end.
        area.SetEntry(middle + Vector3.UnitZ, new Vector3(Width, 8, End));
        kit.Floor(middle, Width, End + Porch);
        kit.KilnVault(middle with { Y = Height }, Width, End + Porch);
        kit.Wall(new(0, 0, End), Width, Height);
        // The near gable stands clear of the hall's cupola.
        foreach (var z in (ReadOnlySpan<float>)[0.7f - Porch, End]) kit.KilnGable(new(0, Height, z), Width);
        foreach (var side in Kit.Sides)
        {
            kit.Wall(middle with { X = side * Width / 2 }, End + Porch, Height, yaw: 90);
            foreach (var z in (ReadOnlySpan<float>)[2, 7]) kit.WareShelf(new(side * 3.3f, 0, z), width: 3.6f, tiers: 7, yaw: side * 90);
            kit.Lantern(new(side * 2.8f, 0, 12.8f), height: 2);
        }
        kit.KilnArch(new(0, 0, 9.6f), Width - 1, pierHeight: 5);

        kit.Charger(new(-2.6f, 0, 10.8f), Spirit.SpiritType.Wind, "AisleCharger");
        // Sits 0.28 in front of the end wall, so it must move with End.
        kit.SecretTarget(new(2.3f, 2.3f, End - 0.28f), id: 2);
        area.Marker("SecretView", new(-1.5f, 0, 7));
        area.EndAtGoal(new(0, 0, 12));
    }
}
