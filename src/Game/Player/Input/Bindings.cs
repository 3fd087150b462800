namespace Game;

/// <summary>The bindable actions of keyboard, mouse and gamepad.</summary>
public enum InputAction
{
    Forward, Back, StepLeft, StepRight, TurnLeft, TurnRight,
    RightTrigger, LeftTrigger, Pull, Push, PutDown, TakeHand,
    Nod, Shake, Lean, Stick, Menu,
}

/// <summary>The key bindings. Keys are physical positions (scancodes), so they are the same on every keyboard layout.</summary>
public static class Bindings
{
    static (KeyCode Key, KeyCode Pad) Of(InputAction action) => action switch
    {
        InputAction.Forward => (KeyCode.W, 0),
        InputAction.Back => (KeyCode.S, 0),
        InputAction.StepLeft => (KeyCode.A, 0),
        InputAction.StepRight => (KeyCode.D, 0),
        InputAction.TurnLeft => (KeyCode.Left, 0),
        InputAction.TurnRight => (KeyCode.Right, 0),
        InputAction.RightTrigger => (KeyCode.MouseLeft, KeyCode.PadRightTrigger),
        InputAction.LeftTrigger => (KeyCode.MouseRight, KeyCode.PadLeftTrigger),
        // Mostly the right hand holds something, and the finger on its trigger can't reach the button above it.
        InputAction.Pull => (KeyCode.E, KeyCode.PadLeftShoulder),
        InputAction.Push => (KeyCode.Q, KeyCode.PadRightShoulder),
        InputAction.PutDown => (KeyCode.G, KeyCode.PadEast),
        InputAction.TakeHand => (KeyCode.F, KeyCode.PadWest),
        InputAction.Nod => (KeyCode.Y, KeyCode.PadUp),
        InputAction.Shake => (KeyCode.N, KeyCode.PadLeft),
        InputAction.Lean => (KeyCode.Shift, 0),
        InputAction.Stick => (0, KeyCode.PadLeftStick),
        InputAction.Menu => (KeyCode.Escape, KeyCode.PadStart),
    };

    public static KeyCode KeyOf(InputAction action, bool pad) => pad && Of(action).Pad != 0 ? Of(action).Pad : Of(action).Key;

    public static bool Held(this Controls controls, InputAction action) => controls.Held(Of(action).Key) || controls.Held(Of(action).Pad);
    public static bool Down(this Controls controls, InputAction action) => controls.Down(Of(action).Key) || controls.Down(Of(action).Pad);

    /// <summary>Combines two opposing actions into -1, 0 or 1.</summary>
    public static float Axis(this Controls controls, InputAction negative, InputAction positive) =>
        (controls.Held(positive) ? 1 : 0) - (controls.Held(negative) ? 1 : 0);

    public static float Axis(this Controls controls, KeyCode negative, KeyCode positive) =>
        (controls.Held(positive) ? 1 : 0) - (controls.Held(negative) ? 1 : 0);
}
