namespace Content;

public static class ChargerPiece
{
    /// <summary>A source of spirits, and an obstacle for pathfinding.</summary>
    public static Charger Charger(this Kit kit, Vector3 at, Spirit.SpiritType type, string name = "Charger") =>
        ChargerModel.Build(kit.Put(name, at, 0, o => o.Add(new NavObstacle { Radius = 0.45f })), type);
}
