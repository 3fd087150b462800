namespace Content;

/// <summary>The player's head, in the space that it can move in.</summary>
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

    /// <summary>Says yes: twice down and up again.</summary>
    public GameDriver Nod()
    {
        foreach (var pitch in new[] { 14, -14, 14, -14 }) Turn(pitch: pitch).Step(8);
        return game;
    }

    /// <summary>Says no: to both sides and back.</summary>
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

/// <summary>One of the player's hands. Only <see cref="Press"/> lets time pass.</summary>
public sealed class DriverHand(GameDriver game, ScriptedHand hand)
{
    public DriverHand Hold(Button buttons)
    {
        hand.Input.Held |= buttons;
        return this;
    }

    public DriverHand Release(Button buttons)
    {
        hand.Input.Held &= ~buttons;
        return this;
    }

    /// <summary>Presses for some frames and lets go, with a frame before for what the hand points at.</summary>
    public DriverHand Press(Button buttons, int frames = 3)
    {
        game.Step();
        Hold(buttons);
        game.Step(frames);
        Release(buttons);
        game.Step();
        return this;
    }

    public DriverHand Push(float x, float y)
    {
        hand.Input.Stick = new Vector2(x, y);
        return this;
    }

    /// <summary>Points at an object, also while it moves.</summary>
    public DriverHand AimAt(string name) => AimAt(game.Object(name));

    public DriverHand AimAt(SceneObject target)
    {
        hand.Target = target;
        return this;
    }

    public DriverHand MoveTo(Vector3 position, Quaternion? rotation = null)
    {
        if (rotation != null) hand.Target = null;
        hand.Input.Pose = new Pose(position, rotation ?? hand.Input.Pose.Rotation);
        return this;
    }
}
