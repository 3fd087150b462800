namespace Engine;

/// <summary>
/// Buffers mouse, keyboard and gamepad input for the fixed steps. Every press and every release is seen by a separate step, however
/// many steps a frame runs. Mouse movement is spread evenly over those steps, except that a click acts where the mouse pointed.
/// </summary>
public sealed class Controls
{
    /// <summary>How far a stick or trigger must be moved to count as being used. Less may be drift.</summary>
    internal const float MinUse = 0.3f;

    struct KeyState
    {
        public bool Held, WasHeld;

        /// <summary>Queued presses and releases that no step has consumed yet.</summary>
        public byte PendingChanges;
        public readonly bool Latest => Held ^ (PendingChanges & 1) != 0;
    }

    readonly KeyState[] _keys = new KeyState[560];
    readonly float[] _axes = new float[6];

    /// <summary>The pending movement up to the latest press or release.</summary>
    Vector2 _mouseBeforeKey;
    float _pendingWheel;
    int _stepsLeft = 1;

    /// <summary>Whether the gamepad was used more recently than mouse and keyboard.</summary>
    public bool IsGamepadActive { get; private set; }

    /// <summary>Whether any button or trigger of the gamepad is held, also if no step has seen it yet.</summary>
    public bool IsGamepadButtonHeld => Array.FindIndex(_keys, (int)KeyCode.PadSouth, static key => key.Latest) >= 0;

    /// <summary>The gamepad's sticks, each axis -1 to 1, up is positive.</summary>
    public Vector2 LeftStick => Stick(PadAxis.LeftX);
    public Vector2 RightStick => Stick(PadAxis.RightX);

    /// <summary>Mouse movement in this step; right and down are positive.</summary>
    public Vector2 Mouse { get; private set; }
    public float Wheel { get; private set; }

    /// <summary>Mouse movement that no step has consumed yet.</summary>
    public Vector2 PendingMouse { get; private set; }

    public bool Held(KeyCode key) => _keys[(int)key].Held;
    public bool Down(KeyCode key) => _keys[(int)key] is { Held: true, WasHeld: false };

    public void Set(KeyCode key, bool down)
    {
        if ((int)key >= _keys.Length) return;
        ref var state = ref _keys[(int)key];
        if (state.Latest == down) return;
        state.PendingChanges = state.PendingChanges < 4 ? (byte)(state.PendingChanges + 1) : (byte)(state.PendingChanges - 1);
        _mouseBeforeKey = PendingMouse;
        IsGamepadActive = key >= KeyCode.PadSouth;
    }

    public void Set(PadAxis axis, float value)
    {
        _axes[(int)axis] = value;
        if (axis >= PadAxis.LeftTrigger)
        {
            // Hysteresis, so that a half-pressed trigger doesn't flutter.
            var key = axis == PadAxis.LeftTrigger ? KeyCode.PadLeftTrigger : KeyCode.PadRightTrigger;
            if (value is < 0.3f or > 0.5f) Set(key, value > 0.5f);
        }
        else if (MathF.Abs(value) > MinUse)
        {
            IsGamepadActive = true;
        }
    }

    public void MoveMouse(Vector2 delta)
    {
        PendingMouse += delta;
        IsGamepadActive = false;
    }

    public void Scroll(float notches) => _pendingWheel += notches;

    public void ReleaseAll()
    {
        var wasPad = IsGamepadActive;
        for (var key = (KeyCode)0; key < KeyCode.PadSouth; key++) Set(key, false);
        ReleaseGamepad();
        IsGamepadActive = wasPad;
        PendingMouse = _mouseBeforeKey = default;
        _pendingWheel = 0;
    }

    /// <summary>Releases all that is held on a gamepad which is no longer in use.</summary>
    public void ReleaseGamepad()
    {
        for (var key = KeyCode.PadSouth; (int)key < _keys.Length; key++) Set(key, false);
        Array.Clear(_axes);
        IsGamepadActive = false;
    }

    /// <summary>Sets the number of steps that the current frame will run.</summary>
    public void BeginFrame(int steps) => _stepsLeft = Math.Max(steps, 1);

    /// <summary>Consumes one step's worth of buffered input.</summary>
    public void NextStep()
    {
        foreach (ref var state in _keys.AsSpan())
        {
            state.WasHeld = state.Held;
            if (state.PendingChanges == 0) continue;
            state.Held = !state.Held;
            state.PendingChanges--;
        }
        Mouse = _mouseBeforeKey + (PendingMouse - _mouseBeforeKey) / _stepsLeft;
        PendingMouse -= Mouse;
        _mouseBeforeKey = default;
        if (_stepsLeft > 1) _stepsLeft--;
        Wheel = _pendingWheel;
        _pendingWheel = 0;
    }

    /// <summary>Applies a radial dead zone and rescales the rest to 0 to 1.</summary>
    Vector2 Stick(PadAxis x)
    {
        const float DeadZone = 0.15f;
        var stick = new Vector2(_axes[(int)x], -_axes[(int)x + 1]);
        var length = stick.Length();
        return length <= DeadZone ? Vector2.Zero : stick / length * MathF.Min((length - DeadZone) / (0.95f - DeadZone), 1);
    }
}
