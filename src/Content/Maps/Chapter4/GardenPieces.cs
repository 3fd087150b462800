namespace Content;

/// <summary>Arrangements that the areas of the overgrown temple share.</summary>
static class GardenPieces
{
    /// <summary>
    /// Ends an area with a gate and a bridge. Returns a kit at the gate; whatever bars the way belongs 2.4 m along it, over the void.
    /// </summary>
    public static Kit EndAtBridge(this AreaBuilder area, Vector3 at, float yaw, float rise = 0)
    {
        const float Length = 12;
        var exit = area.Kit.Within("Exit", at, yaw);
        exit.Gate(default, width: 3.6f, height: 3.8f);
        exit.Bridge(default, new(0, 0, 4), width: 2.6f, arch: 0);
        exit.Bridge(new(0, 0, 4), new(0, rise, Length), width: 2.6f, arch: 0);
        area.EndAt(at + Growth.Around(yaw, Length + 2) + Vector3.UnitY * rise, yaw);
        return exit;
    }

    /// <summary>A shutter of the main route on an exit's bridge.</summary>
    public static SceneObject BarBridge(this AreaBuilder area, Kit exit) =>
        area.KeepOpen(exit.Shutter(new(0, 0, 2.4f), width: 3, height: 2));

    /// <summary>Passes an activation on to several targets.</summary>
    public static SceneObject Relay(this Kit kit, params SceneObject[] targets) => kit.Graph(m =>
    {
        m.State("Idle").On(Kit.Activate, "Activated");
        m.State("Activated", Kit.SendEventTo(Kit.Activate, targets)).Then("Idle");
    }, "Relay");

    /// <summary>Deactivates its targets when it is activated, and the other way round.</summary>
    public static SceneObject Inverter(this Kit kit, params SceneObject[] targets) => kit.Graph(m =>
    {
        m.State("Idle");
        m.State("Activated", Kit.SendEventTo(Kit.Deactivate, targets));
        m.State("Deactivated", Kit.SendEventTo(Kit.Activate, targets));
        m.On(Kit.Activate, "Activated").On(Kit.Deactivate, "Deactivated");
    }, "Inverter");
}
