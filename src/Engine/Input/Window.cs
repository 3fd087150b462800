using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's SDL window and its mouse, keyboard and gamepad events.</summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>The size at first, on a screen of usual resolution.</summary>
    const int Width = 1280, Height = 720;

    readonly SDL_Window* _window;
    readonly Controls _controls;
    readonly Gamepads _gamepads;

    public Window(string title, Controls controls)
    {
        _controls = controls;
        _gamepads = new Gamepads(controls);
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

    /// <summary>How many frames a second the window's display shows; 0 if that is unknown.</summary>
    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode == null ? 0 : mode->refresh_rate;
        }
    }

    /// <summary>Shows a message box and waits until it is closed. It needs no window.</summary>
    public static void ShowError(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Handles all pending window and input events.</summary>
    public void Poll()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) HandleEvent(e);
    }

    /// <inheritdoc cref="Gamepads.Rumble"/>
    public void Rumble((float Heavy, float Light) strength, double seconds) => _gamepads.Rumble(strength, seconds);

    /// <summary>
    /// The label of a key in the player's layout, or of a gamepad's button; empty for other buttons. In a layout without Latin letters,
    /// such as Russian or Arabic, it is the Latin letter on the same key.
    /// </summary>
    public string NameOf(KeyCode key) => key >= KeyCode.MouseLeft
        ? _gamepads.LabelOf(key)
        : SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, key_event: true)) ?? "";

    public void Dispose()
    {
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    /// <summary>Returns null if OpenGL can't draw to the window.</summary>
    static SDL_Window* Open(string title)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new StartException(StartException.Kind.NoScreen, SDL_GetError());
        Screen.Prepare();
        var scale = WindowScale();
        var window = Create(title, scale, out var isSoftware);
        if (scale <= 1 || !isSoftware) return window;

        // Software rendering would be slow at this size. Resizing a new window can hang on X11, so create another one.
        SDL_DestroyWindow(window);
        return Create(title, scale: 1, out _);
    }

    static SDL_Window* Create(string title, float scale, out bool isSoftware)
    {
        isSoftware = false;
        var window = SDL_CreateWindow(title, (int)(Width * scale), (int)(Height * scale),
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window == null) return null;
        var context = SDL_GL_CreateContext(window);
        if (context == null)
        {
            SDL_DestroyWindow(window);
            return null;
        }
        isSoftware = Screen.IsContextSoftware();
        SDL_GL_DestroyContext(context);
        return window;
    }

    /// <summary>
    /// On a high-resolution screen, Windows and X11 count pixels and only suggest how much larger a window should be. On other systems the
    /// suggestion is 1. The window must still fit on the screen with its title bar.
    /// </summary>
    static float WindowScale()
    {
        SDL_Rect free;
        var display = SDL_GetPrimaryDisplay();
        if (!SDL_GetDisplayUsableBounds(display, &free)) return 1;
        var largest = 0.9f * MathF.Min((float)free.w / Width, (float)free.h / Height);
        // With several screens, X11 can report that one of them has hardly any usable area.
        if (largest < 0.5f) return 1;
        return MathF.Min(MathF.Max(SDL_GetDisplayContentScale(display), 1), largest);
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
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED when SDL_GetKeyboardFocus() == _window:
                CentreMouse();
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
            default:
                _gamepads.Handle(e);
                break;
        }
    }

    /// <summary>Enters relative mouse mode. The pointer is centred first, because outside the window it sends no events.</summary>
    void CaptureMouse()
    {
        SDL_SetWindowRelativeMouseMode(_window, false);
        CentreMouse();
        SDL_SetWindowRelativeMouseMode(_window, true);
    }

    /// <summary>
    /// In relative mouse mode this only sets the position that SDL remembers. If that lies outside a window that has become smaller, SDL
    /// frees the pointer at the next click and misses the release.
    /// </summary>
    void CentreMouse()
    {
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        SDL_WarpMouseInWindow(_window, width / 2f, height / 2f);
    }
}
