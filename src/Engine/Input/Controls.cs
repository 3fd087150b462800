namespace Engine;

/// <summary>
/// Buffers mouse, keyboard and gamepad input for the fixed steps. Every press and every release is seen by a separate step, however
/// many steps a frame runs, and mouse movement is spread evenly over those steps.
/// </summary>
public sealed class Controls
{
    struct Switch
    {
        public bool Held, Before;

        /// <summary>Queued presses and releases that no step has consumed yet.</summary>
        public byte Waiting;
        public readonly bool Last => Held ^ (Waiting & 1) != 0;
    }

    readonly Switch[] _switches = new Switch[560];
    readonly float[] _axes = new float[6];
    Vector2 _mouse;
    float _wheel;
    int _shares = 1;

    /// <summary>Whether the gamepad was used more recently than mouse and keyboard.</summary>
    public bool PadIsLast { get; private set; }

    /// <summary>The gamepad's sticks, each axis -1 to 1, up is positive.</summary>
    public Vector2 LeftStick => Stick(PadAxis.LeftX);
    public Vector2 RightStick => Stick(PadAxis.RightX);

    /// <summary>Mouse movement in this step; right and down are positive.</summary>
    public Vector2 Mouse { get; private set; }
    public float Wheel { get; private set; }

    /// <summary>Mouse movement that no step has consumed yet.</summary>
    public Vector2 MouseAhead => _mouse;

    public bool Held(KeyCode key) => _switches[(int)key].Held;
    public bool Down(KeyCode key) => _switches[(int)key] is { Held: true, Before: false };

    public void Set(KeyCode key, bool down)
    {
        if ((int)key >= _switches.Length) return;
        ref var it = ref _switches[(int)key];
        if (it.Last == down) return;
        it.Waiting = it.Waiting < 4 ? (byte)(it.Waiting + 1) : (byte)(it.Waiting - 1);
        PadIsLast = key >= KeyCode.PadSouth;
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
        else if (MathF.Abs(value) > 0.5f)
        {
            PadIsLast = true;
        }
    }

    public void MoveMouse(Vector2 way)
    {
        _mouse += way;
        PadIsLast = false;
    }

    public void TurnWheel(float notches) => _wheel += notches;

    public void ReleaseAll()
    {
        var wasPad = PadIsLast;
        for (var i = 0; i < _switches.Length; i++) Set((KeyCode)i, false);
        PadIsLast = wasPad;
        Array.Clear(_axes);
        _mouse = default;
        _wheel = 0;
    }

    /// <summary>Sets the number of steps that the current frame will run.</summary>
    public void Share(int steps) => _shares = Math.Max(steps, 1);

    /// <summary>Consumes one step's worth of buffered input.</summary>
    public void Take()
    {
        foreach (ref var it in _switches.AsSpan())
        {
            it.Before = it.Held;
            if (it.Waiting == 0) continue;
            it.Held = !it.Held;
            it.Waiting--;
        }
        Mouse = _mouse / _shares;
        _mouse -= Mouse;
        if (_shares > 1) _shares--;
        Wheel = _wheel;
        _wheel = 0;
    }

    /// <summary>Applies a radial dead zone and rescales the rest to 0 to 1.</summary>
    Vector2 Stick(PadAxis x)
    {
        const float Rest = 0.15f;
        var stick = new Vector2(_axes[(int)x], -_axes[(int)x + 1]);
        var length = stick.Length();
        return length <= Rest ? Vector2.Zero : stick / length * MathF.Min((length - Rest) / (0.95f - Rest), 1);
    }
}
