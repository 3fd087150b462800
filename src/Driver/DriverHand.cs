namespace Driver;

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

    /// <summary>Presses for some frames and releases. Steps one frame first, so that the hand has found its target.</summary>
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

    /// <summary>Aims at an object and keeps tracking it.</summary>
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
