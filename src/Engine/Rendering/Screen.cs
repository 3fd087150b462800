using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Where pictures of the game appear: in a window, or nowhere but in memory.</summary>
public sealed unsafe class Screen : IDisposable
{
    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    readonly bool _ownsWindow;
    readonly GL _gl;
    readonly ForwardRenderer _painter;
    float _share = 1;
    double _spent;
    int _measured;

    /// <summary>Draws into a window that was made for OpenGL after <see cref="Prepare"/>.</summary>
    public Screen(nint window) : this((SDL_Window*)window, ownsWindow: false) { }

    Screen(SDL_Window* window, bool ownsWindow)
    {
        _window = window;
        _ownsWindow = ownsWindow;
        _context = window == null ? null : SDL_GL_CreateContext(window);
        if (_context == null)
        {
            if (ownsWindow && window != null) SDL_DestroyWindow(window);
            throw NoOpenGL();
        }
        _gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        if (!ownsWindow) SDL_GL_SetSwapInterval(1);
        var renderer = _gl.GetStringS(StringName.Renderer);
        IsSoftware = renderer.Contains("llvmpipe") || renderer.Contains("softpipe");
        _painter = new ForwardRenderer(_gl, IsSoftware);
        if (IsSoftware && OperatingSystem.IsLinux()) KeepMemory();
        Open++;
    }

    /// <summary>How many there are. Without one nobody asks where things were a step ago.</summary>
    internal static int Open { get; private set; }

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public bool IsSoftware { get; }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>What the last picture took, shadows included.</summary>
    public int DrawCalls => _painter.Calls;
    public int Triangles => _painter.Triangles;

    /// <summary>How many textures and meshes the graphics card keeps. What no picture has needed for some seconds goes.</summary>
    public int Kept => _painter.Kept;

    /// <summary>Degrees (yaw, pitch) that the player has turned since the last step. The next picture already shows them.</summary>
    public Vector2 UnseenTurn;

    /// <summary>Says what windows must be able to do; needed before the first is made.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>One sentence for the player, after something that needs OpenGL could not be made.</summary>
    internal static Exception NoOpenGL() =>
        new PlatformNotSupportedException($"The game needs OpenGL 3.3 to draw, and this machine's graphics driver doesn't offer it: {SDL_GetError()}");

    /// <summary>Pictures in memory, on a machine with or without a display.</summary>
    public static Screen OffScreen(int width, int height)
    {
        if ((SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) & SDL_InitFlags.SDL_INIT_VIDEO) == 0) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        Prepare();
        var window = SDL_CreateWindow("Pictures"u8, 16, 16, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        return new Screen(window, ownsWindow: true) { Width = width, Height = height };
    }

    /// <summary>Draws what the main camera sees, between the last two steps: 0 the older, 1 the newer.</summary>
    public void Draw(float blend = 1)
    {
        SDL_GL_MakeCurrent(_window, _context);
        if (!_ownsWindow)
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            Width = width;
            Height = height;
        }
        if (Width == 0 || Height == 0) return;

        var settings = RenderSettings.Current;
        if (_ownsWindow)
        {
            _painter.Paint(Width, Height, settings.RenderScale, settings.AntiAliasing, blend, UnseenTurn);
            return;
        }
        // Without a graphics card several samples cost as much as all the rest: only still pictures have them.
        var began = Stopwatch.GetTimestamp();
        _painter.Paint(Width, Height, settings.RenderScale * _share, IsSoftware ? 0 : settings.AntiAliasing, blend, UnseenTurn);
        _painter.Show(Width, Height);
        SDL_GL_SwapWindow(_window);
        if (IsSoftware) KeepPace(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
    }

    /// <summary>The last picture.</summary>
    public Image Read()
    {
        SDL_GL_MakeCurrent(_window, _context);
        return _painter.Read();
    }

    public void Dispose()
    {
        Open--;
        SDL_GL_MakeCurrent(_window, _context);
        _painter.Dispose();
        _gl.Dispose();
        SDL_GL_DestroyContext(_context);
        if (!_ownsWindow) return;
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Draws coarser while pictures take too long for the processor, and finer again when it has time.</summary>
    void KeepPace(double milliseconds)
    {
        _spent += milliseconds;
        if (++_measured < 20) return;
        var each = _spent / _measured;
        if (each > 18) _share = MathF.Max(_share - 0.1f, 0.6f);
        else if (each < 10) _share = MathF.Min(_share + 0.1f, 1);
        _spent = 0;
        _measured = 0;
    }

    /// <summary>
    /// A driver without a card takes megabytes for each call and gives them back. Left to itself the system takes them away in between,
    /// and a picture takes up to four times as long.
    /// </summary>
    static void KeepMemory()
    {
        const int TrimThreshold = -1, MapThreshold = -3;
        try
        {
            mallopt(TrimThreshold, 256 << 20);
            mallopt(MapThreshold, 32 << 20);
        }
        catch (TypeLoadException)
        {
            // Not every system library has such a setting, and nothing but speed depends on it.
        }
    }

    [DllImport("libc")]
    static extern int mallopt(int setting, int value);
}
