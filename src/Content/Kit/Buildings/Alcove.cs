namespace Content;

public static class AlcovePiece
{
    /// <summary>Three walls around the position, open at the front. Returns a kit for what stands inside.</summary>
    public static Kit Alcove(this Kit kit, Vector3 at, float yaw, float width, float depth, float height)
    {
        var alcove = kit.Within("Alcove", at, yaw);
        alcove.Wall(Vector3.UnitZ * depth / 2, width, height);
        foreach (var side in Kit.Sides) alcove.Wall(Vector3.UnitX * side * width / 2, depth, height, yaw: 90);
        return alcove;
    }
}
