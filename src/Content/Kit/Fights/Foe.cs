using static Game.Spirit;

namespace Content;

/// <summary>A mob in a map. By default it faces a player who comes along +Z, and stands still until it notices somebody.</summary>
public sealed record Foe(MobSpecies Species, SpiritType Weakness, Vector3 At, float Yaw = 180)
{
    /// <summary>The element of the charger that it leaves behind.</summary>
    public SpiritType? Drops { get; init; }

    /// <summary>It comes back when the charger that it dropped is used or ignored, until its fight is won.</summary>
    public bool Revives { get; init; }

    /// <summary>Waypoints that it visits in turn.</summary>
    public Vector3[] Patrol { get; init; } = [];

    /// <summary>Tips a fixed mob forwards by this many degrees, to stand on a slope.</summary>
    public float Pitch { get; init; }
}

public static class FoePiece
{
    /// <summary>A spawner whose mob appears as soon as the spawner is active.</summary>
    public static MobSpawner Spawner(this Kit kit, Foe foe)
    {
        var o = kit.Put($"{foe.Species.Name}Spawner", foe.At, foe.Yaw, s => s.Transform.LocalRotation *= Maths.Euler(foe.Pitch, 0, 0));
        var spawner = MobSpawnerModel.Add(o, MobTable.Id(foe.Species, foe.Weakness, foe.Drops, foe.Revives));
        spawner._WanderingMovePointList = [.. foe.Patrol.Select(at => kit.Put("Waypoint", at).Transform)];
        return spawner;
    }
}
