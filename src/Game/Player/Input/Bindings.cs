namespace Game;

/// <summary>What a player at a desk can do with a key.</summary>
public enum Deed
{
    Forward, Back, StepLeft, StepRight, TurnLeft, TurnRight, RightTrigger, LeftTrigger, Pull, Push, PutDown, TakeHand, Nod, Shake, Lean, Stick, Menu,
}

/// <summary>Which key does what. Keys go by their place, so they lie the same on every keyboard.</summary>
public static class Bindings
{
    static readonly (Deed Deed, KeyCode Key, KeyCode Pad)[] All =
    [
        (Deed.Forward, KeyCode.W, 0),
        (Deed.Back, KeyCode.S, 0),
        (Deed.StepLeft, KeyCode.A, 0),
        (Deed.StepRight, KeyCode.D, 0),
        (Deed.TurnLeft, KeyCode.Left, 0),
        (Deed.TurnRight, KeyCode.Right, 0),
        (Deed.RightTrigger, KeyCode.MouseLeft, KeyCode.PadRightTrigger),
        (Deed.LeftTrigger, KeyCode.MouseRight, KeyCode.PadLeftTrigger),
        (Deed.Pull, KeyCode.E, KeyCode.PadRightShoulder),
        (Deed.Push, KeyCode.Q, KeyCode.PadLeftShoulder),
        (Deed.PutDown, KeyCode.G, KeyCode.PadEast),
        (Deed.TakeHand, KeyCode.F, KeyCode.PadWest),
        (Deed.Nod, KeyCode.Y, KeyCode.PadUp),
        (Deed.Shake, KeyCode.N, KeyCode.PadLeft),
        (Deed.Lean, KeyCode.Shift, 0),
        (Deed.Stick, 0, KeyCode.PadLeftStick),
        (Deed.Menu, KeyCode.Escape, KeyCode.PadStart),
    ];

    public static KeyCode KeyOf(Deed deed, bool pad) => pad && All[(int)deed].Pad != 0 ? All[(int)deed].Pad : All[(int)deed].Key;

    public static bool Held(this Controls controls, Deed deed) => controls.Held(All[(int)deed].Key) || controls.Held(All[(int)deed].Pad);
    public static bool Down(this Controls controls, Deed deed) => controls.Down(All[(int)deed].Key) || controls.Down(All[(int)deed].Pad);

    /// <summary>-1, 0 or 1 by two keys that pull in opposite directions.</summary>
    public static float Axis(this Controls controls, Deed less, Deed more) => (controls.Held(more) ? 1 : 0) - (controls.Held(less) ? 1 : 0);
}
