namespace Engine;

/// <summary>Physical keys (SDL scancodes, named after the US layout), then mouse and gamepad buttons.</summary>
public enum KeyCode : ushort
{
    A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Enter = 40, Escape = 41, Space = 44, F11 = 68, F12 = 69, Right = 79, Left = 80, Down = 81, Up = 82, Shift = 225, RightShift = 229,

    MouseLeft = 513, MouseMiddle, MouseRight,

    PadSouth = 520, PadEast, PadWest, PadNorth, PadBack, PadGuide, PadStart, PadLeftStick, PadRightStick, PadLeftShoulder, PadRightShoulder,
    PadUp, PadDown, PadLeft, PadRight,
    PadLeftTrigger = 550, PadRightTrigger,
}

/// <summary>Analogue gamepad axes: sticks -1 to 1, triggers 0 to 1.</summary>
public enum PadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger }
