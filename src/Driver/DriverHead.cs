namespace Driver;

/// <summary>The player's head, in tracking space.</summary>
public sealed class DriverHead(GameDriver game, ScriptedDevices devices)
{
    /// <summary>Turns by degrees as the mouse would: yaw to the right, pitch downwards.</summary>
    public GameDriver Turn(float yaw = 0, float pitch = 0)
    {
        var now = devices.Head.Rotation.ToEuler();
        var down = Math.Clamp(Maths.DeltaAngle(0, now.X) + pitch, -89, 89);
        devices.Head = devices.Head with { Rotation = Maths.Euler(down, now.Y + yaw, 0) };
        return game;
    }

    /// <summary>Nods twice.</summary>
    public GameDriver Nod()
    {
        foreach (var pitch in new[] { 14, -14, 14, -14 }) Turn(pitch: pitch).Step(8);
        return game;
    }

    /// <summary>Shakes the head.</summary>
    public GameDriver Shake()
    {
        foreach (var yaw in new[] { 12, -24, 24, -24, 12 }) Turn(yaw: yaw).Step(8);
        return game;
    }

    public GameDriver MoveTo(Vector3 position, Quaternion? rotation = null)
    {
        devices.Head = new Pose(position, rotation ?? devices.Head.Rotation);
        return game;
    }
}
