namespace Game;

/// <summary>What a player at a desk can do with a key.</summary>
public enum InputAction
{
    Forward, Back, StepLeft, StepRight, TurnLeft, TurnRight, RightTrigger, LeftTrigger, Pull, Push, PutDown, TakeHand, Nod, Shake, Lean, Stick, Menu,
}

/// <summary>Which key does what. Keys go by their place, so they lie the same on every keyboard.</summary>
public static class Bindings
{
    static readonly (InputAction Deed, KeyCode Key, KeyCode Pad)[] All =
    [
        (InputAction.Forward, KeyCode.W, 0),
        (InputAction.Back, KeyCode.S, 0),
        (InputAction.StepLeft, KeyCode.A, 0),
        (InputAction.StepRight, KeyCode.D, 0),
        (InputAction.TurnLeft, KeyCode.Left, 0),
        (InputAction.TurnRight, KeyCode.Right, 0),
        (InputAction.RightTrigger, KeyCode.MouseLeft, KeyCode.PadRightTrigger),
        (InputAction.LeftTrigger, KeyCode.MouseRight, KeyCode.PadLeftTrigger),
        (InputAction.Pull, KeyCode.E, KeyCode.PadRightShoulder),
        (InputAction.Push, KeyCode.Q, KeyCode.PadLeftShoulder),
        (InputAction.PutDown, KeyCode.G, KeyCode.PadEast),
        (InputAction.TakeHand, KeyCode.F, KeyCode.PadWest),
        (InputAction.Nod, KeyCode.Y, KeyCode.PadUp),
        (InputAction.Shake, KeyCode.N, KeyCode.PadLeft),
        (InputAction.Lean, KeyCode.Shift, 0),
        (InputAction.Stick, 0, KeyCode.PadLeftStick),
        (InputAction.Menu, KeyCode.Escape, KeyCode.PadStart),
    ];

    public static KeyCode KeyOf(InputAction deed, bool pad) => pad && All[(int)deed].Pad != 0 ? All[(int)deed].Pad : All[(int)deed].Key;

    public static bool Held(this Controls controls, InputAction deed) => controls.Held(All[(int)deed].Key) || controls.Held(All[(int)deed].Pad);
    public static bool Down(this Controls controls, InputAction deed) => controls.Down(All[(int)deed].Key) || controls.Down(All[(int)deed].Pad);

    /// <summary>-1, 0 or 1 by two keys that pull in opposite directions.</summary>
    public static float Axis(this Controls controls, InputAction less, InputAction more) => (controls.Held(more) ? 1 : 0) - (controls.Held(less) ? 1 : 0);
}
