using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's SDL window and its mouse, keyboard and gamepad events.</summary>
public sealed unsafe class Window : IDisposable
{
    readonly SDL_Window* _window;
    readonly Controls _controls;
    SDL_Gamepad* _pad;
    float _rumble;
    double _rumbleSecondsLeft;

    public Window(string title, Controls controls)
    {
        _controls = controls;
        XlibErrors.Handle();
        _window = Open(title);
        if (_window == null)
        {
            // On X11, SDL uses GLX by default. EGL works with some displays that have no GLX.
            SDL_Quit();
            SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"u8);
            _window = Open(title);
        }
        if (_window == null) throw Screen.NoOpenGL();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Gamepads won't work: {SDL_GetError()}");
    }

    public nint Handle => (nint)_window;
    public bool IsClosed { get; private set; }

    /// <summary>Minimised or hidden, so there is no need to render.</summary>
    public bool IsHidden { get; private set; }

    /// <summary>Handles all pending window and input events.</summary>
    public void Poll()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) HandleEvent(e);
    }

    /// <summary>Sets the gamepad's rumble, 0 to 1. Call it every frame with the elapsed seconds.</summary>
    public void Rumble(float strength, double seconds)
    {
        const uint RumbleMilliseconds = 500;
        _rumbleSecondsLeft -= seconds;
        if (_pad == null || strength == _rumble && (strength == 0 || _rumbleSecondsLeft > 0.1)) return;
        var power = (ushort)(strength * ushort.MaxValue);
        SDL_RumbleGamepad(_pad, power, power, RumbleMilliseconds);
        _rumble = strength;
        _rumbleSecondsLeft = RumbleMilliseconds / 1000.0;
    }

    /// <summary>
    /// The label of a key in the player's layout, or of a gamepad face button; empty for other buttons. In a layout without Latin letters,
    /// such as Russian or Arabic, it is the Latin letter on the same key.
    /// </summary>
    public string NameOf(KeyCode key)
    {
        if (key < KeyCode.MouseLeft)
            return SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, key_event: true)) ?? "";
        if (key is < KeyCode.PadSouth or > KeyCode.PadNorth) return "";
        return SDL_GetGamepadButtonLabel(_pad, (SDL_GamepadButton)(key - KeyCode.PadSouth)) switch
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
        };
    }

    public void Dispose()
    {
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    /// <summary>Returns null if OpenGL can't draw to the window.</summary>
    static SDL_Window* Open(string title)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NotSupportedException($"There is no screen to play on: {SDL_GetError()}");
        Screen.Prepare();
        var window = SDL_CreateWindow(title, 1280, 720,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) return null;
        var context = SDL_GL_CreateContext(window);
        if (context != null) SDL_GL_DestroyContext(context);
        else SDL_DestroyWindow(window);
        return context == null ? null : window;
    }

    void HandleEvent(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                IsClosed = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                _controls.ReleaseAll();
                Devices.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                CaptureMouse();
                Devices.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                IsHidden = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                IsHidden = false;
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.scancode == (SDL_Scancode)KeyCode.F11:
                var isFullscreen = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
                if (!e.key.repeat) SDL_SetWindowFullscreen(_window, !isFullscreen);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                _controls.Set((KeyCode)e.key.scancode, e.key.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                _controls.MoveMouse(new Vector2(e.motion.xrel, e.motion.yrel));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                _controls.Set(KeyCode.MouseLeft - 1 + e.button.button, e.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                _controls.Scroll(e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                var added = SDL_OpenGamepad(e.gdevice.which);
                if (_pad == null) SetActivePad(added);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                if (IsActivePad(e.gdevice.which)) SetActivePad(null);
                SDL_CloseGamepad(SDL_GetGamepadFromID(e.gdevice.which));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP
                when IsActivePad(e.gbutton.which, isUsed: e.gbutton.down):
                _controls.Set(KeyCode.PadSouth + e.gbutton.button, e.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when IsActivePad(e.gaxis.which, isUsed: Math.Abs((int)e.gaxis.value) > 20000):
                _controls.Set((PadAxis)e.gaxis.axis, Math.Max(e.gaxis.value / 32767f, -1));
                break;
        }
    }

    /// <summary>Whether this is the active gamepad. A gamepad that is being used becomes the active one.</summary>
    bool IsActivePad(SDL_JoystickID pad, bool isUsed = false)
    {
        if (_pad != null && SDL_GetGamepadID(_pad) == pad) return true;
        if (isUsed) SetActivePad(SDL_GetGamepadFromID(pad));
        return isUsed;
    }

    void SetActivePad(SDL_Gamepad* pad)
    {
        if (_pad != null) _controls.ReleaseAll();
        _pad = pad;
    }

    /// <summary>Enters relative mouse mode. The pointer is centred first, because outside the window it sends no events.</summary>
    void CaptureMouse()
    {
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        SDL_SetWindowRelativeMouseMode(_window, false);
        SDL_WarpMouseInWindow(_window, width / 2f, height / 2f);
        SDL_SetWindowRelativeMouseMode(_window, true);
    }
}
