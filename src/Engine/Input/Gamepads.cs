using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The attached gamepads. Only the active one, which is the one used last, controls the game and vibrates.</summary>
public sealed unsafe class Gamepads(Controls controls)
{
    /// <summary>In order of use: the last one is active.</summary>
    readonly List<SDL_JoystickID> _attached = [];

    (float Heavy, float Light) _rumble;
    double _rumbleSecondsLeft;

    SDL_Gamepad* Active => _attached.Count > 0 ? SDL_GetGamepadFromID(_attached[^1]) : null;

    /// <summary>What is printed on a button; empty if that is unknown or the same on all gamepads.</summary>
    public string LabelOf(KeyCode key) => key switch
    {
        >= KeyCode.PadSouth and <= KeyCode.PadNorth =>
            SDL_GetGamepadButtonLabel(Active, (SDL_GamepadButton)(key - KeyCode.PadSouth)) switch
            {
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A => "A",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B => "B",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_X => "X",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_Y => "Y",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS => "×",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CIRCLE => "○",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_SQUARE => "□",
                SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_TRIANGLE => "△",
                _ => "",
            },
        KeyCode.PadStart => LabelOf(KeyCode.PadEast) switch
        {
            "A" => "+",
            "○" => "Options",
            _ => "",
        },
        _ => "",
    };

    /// <summary>
    /// Runs the heavy and the light motor with a strength of 0 to 1, unless the player uses mouse and keyboard: the gamepad would rattle on
    /// the desk. Call it every frame with the elapsed seconds.
    /// </summary>
    public void Rumble((float Heavy, float Light) strength, double seconds)
    {
        const uint RumbleMilliseconds = 500;
        if (!controls.IsGamepadActive) strength = default;
        _rumbleSecondsLeft -= seconds;
        if (strength == _rumble && (strength == default || _rumbleSecondsLeft > 0.1)) return;
        SDL_RumbleGamepad(
            Active, (ushort)(strength.Heavy * ushort.MaxValue), (ushort)(strength.Light * ushort.MaxValue), RumbleMilliseconds);
        _rumble = strength;
        _rumbleSecondsLeft = RumbleMilliseconds / 1000.0;
    }

    /// <summary>Handles an event if it is a gamepad's.</summary>
    public void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED when SDL_OpenGamepad(e.gdevice.which) != null:
                _attached.Insert(0, e.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (IsActive(e.gdevice.which)) controls.ReleaseGamepad();
                _attached.Remove(e.gdevice.which);
                SDL_CloseGamepad(SDL_GetGamepadFromID(e.gdevice.which));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP
                when IsActive(e.gbutton.which) || e.gbutton.down && TryActivate(e.gbutton.which):
                controls.Set(KeyCode.PadSouth + e.gbutton.button, e.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION
                when IsActive(e.gaxis.which) || MathF.Abs(e.gaxis.value / 32767f) > Controls.MinUse && TryActivate(e.gaxis.which):
                Set((PadAxis)e.gaxis.axis, e.gaxis.value);
                break;
        }
    }

    bool IsActive(SDL_JoystickID pad) => _attached.Count > 0 && _attached[^1] == pad;

    /// <summary>
    /// Lets a gamepad that is used take over, but not while a button is held on another: some drivers list the same gamepad twice, and each
    /// switch would release what the player holds.
    /// </summary>
    bool TryActivate(SDL_JoystickID pad)
    {
        // The last events of a gamepad that was unplugged may come late.
        if (controls.IsGamepadButtonHeld || !_attached.Remove(pad)) return false;
        controls.ReleaseGamepad();
        _attached.Add(pad);
        for (var axis = PadAxis.LeftX; axis <= PadAxis.RightTrigger; axis++)
            Set(axis, SDL_GetGamepadAxis(Active, (SDL_GamepadAxis)axis));
        return true;
    }

    void Set(PadAxis axis, short value) => controls.Set(axis, Math.Max(value / 32767f, -1));
}
