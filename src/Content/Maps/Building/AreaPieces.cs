namespace Content;

/// <summary>Arrangements of kit pieces that several areas share.</summary>
static class AreaPieces
{
    /// <summary>A crate that respawns when it is lost, so its puzzle stays solvable.</summary>
    public static SceneObject Crate(this AreaBuilder area, Vector3 at, float size = 0.8f, float yaw = 0, float mass = 10) =>
        area.WithRespawn(area.Kit.Crate(at, size, mass, yaw));

    /// <summary>A heavy block that respawns when it is lost.</summary>
    public static SceneObject Block(this AreaBuilder area, Vector3 at, float size = 1.3f, float yaw = 0) =>
        area.WithRespawn(area.Kit.Block(at, size, yaw));

    public static SceneObject WithRespawn(this AreaBuilder area, SceneObject carryable)
    {
        carryable.Add(new Respawner { Area = area });
        return carryable;
    }

    /// <summary>An isle that floats into a gap when activated. Its two gangways then reach the near and the far shore.</summary>
    public static SceneObject Ferry(this AreaBuilder area, Vector3 from, Vector3 to, float width, float depth, Vector3 near, Vector3 far)
    {
        const float TravelSeconds = 5;
        var isle = area.KeepOpen(area.Kit.MovingIsle(from, to, width, depth, area.Map, TravelSeconds));
        var deck = new Kit(isle, area.Kit.Palette);
        var edge = new Vector3(0, 0.02f, depth / 2 - 0.8f);
        deck.Bridge(near - to, edge with { Z = -edge.Z }, width: 2.4f, arch: 0.1f);
        deck.Bridge(edge, far - to, width: 2.4f, arch: 0.1f);
        return isle;
    }
}
