using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Owns the OpenGL context and renders frames to a window or off-screen.</summary>
public sealed unsafe class Screen : IDisposable
{
    /// <summary>Software rendering lowers the resolution where it would drop below 30 frames a second.</summary>
    const double MaxFrameMilliseconds = 30;

    static readonly List<Screen> Open = [];
    static readonly PerGame<Action?> BeforeDrawHandlers = new(() => null);

    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    readonly bool _ownsWindow;
    readonly GL _gl;
    readonly ForwardRenderer _renderer;
    float _resolutionScale = 1;
    double _measuredMilliseconds;
    int _measuredFrames;

    /// <summary>Renders to an OpenGL window created after <see cref="Prepare"/>.</summary>
    public Screen(nint window) : this((SDL_Window*)window, ownsWindow: false)
    {
        // All menus that open in front of the player fit into this shape.
        MinAspect = 4 / 3f;
        IsPrewarmed = true;
    }

    Screen(SDL_Window* window, bool ownsWindow, bool usesGpuPath = false)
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
        if (!ownsWindow)
        {
            SDL_GL_SetSwapInterval(1);
            WaylandSwap.Watch(window);
        }
        IsSoftware = !usesGpuPath && IsContextSoftware();
        _renderer = new ForwardRenderer(_gl, IsSoftware);
        if (IsSoftware && OperatingSystem.IsLinux()) DisableHeapTrimming();
        Open.Add(this);
    }

    /// <summary>Raised before a frame is rendered. Handlers may change only what is drawn, never the simulation.</summary>
    public static event Action? BeforeDraw { add => BeforeDrawHandlers.Value += value; remove => BeforeDrawHandlers.Value -= value; }

    /// <summary>Without a screen, transforms are not recorded for interpolation.</summary>
    internal static bool IsAnyOpen => Open.Count > 0;

    /// <summary>Whether OpenGL is a software rasteriser.</summary>
    public bool IsSoftware { get; }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Draw calls in the last frame, including shadows.</summary>
    public int DrawCalls => _renderer.DrawCalls;
    public int Triangles => _renderer.Triangles;

    /// <summary>The shader programs compiled so far.</summary>
    public int ShaderCount => _renderer.ShaderCount;

    /// <summary>The number of textures and meshes in GPU memory. Unused ones are evicted after some seconds.</summary>
    public int GpuResourceCount => _renderer.GpuResourceCount;

    /// <summary>Look input (yaw, pitch) in degrees that no step has consumed yet. Applied when rendering, to reduce latency.</summary>
    public Vector2 PendingLookDegrees;

    /// <summary>A picture narrower than this, in widths per height, shows more above and below instead of less at the sides.</summary>
    public float MinAspect { get; private init; }

    /// <summary>Whether prewarming cameras render here, too. It would only delay a single off-screen frame.</summary>
    public bool IsPrewarmed { get; private init; }

    /// <summary>
    /// MSAA doubles the cost of software rendering, so there only off-screen frames use it, with two samples at most.
    /// </summary>
    int Samples => !IsSoftware ? RenderSettings.Current.AntiAliasing : _ownsWindow ? Math.Min(RenderSettings.Current.AntiAliasing, 2) : 0;

    /// <summary>Sets the OpenGL context attributes. Call it before creating a window.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Whether the current OpenGL context is a software rasteriser's.</summary>
    internal static bool IsContextSoftware()
    {
        using var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        var renderer = gl.GetStringS(StringName.Renderer);
        return renderer.Contains("llvmpipe") || renderer.Contains("softpipe");
    }

    /// <summary>Thrown when no OpenGL window or context can be created.</summary>
    internal static Exception NoOpenGL() => new StartException(StartException.Kind.NoOpenGL, SDL_GetError());

    /// <summary>Creates an off-screen target; needs no display.</summary>
    /// <param name="minAspect">See <see cref="MinAspect"/>.</param>
    /// <param name="isPrewarmed">See <see cref="IsPrewarmed"/>.</param>
    /// <param name="usesGpuPath">Renders as on a graphics card, also in software.</param>
    public static Screen OffScreen(int width, int height, float minAspect = 0, bool isPrewarmed = false, bool usesGpuPath = false)
    {
        if ((SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) & SDL_InitFlags.SDL_INIT_VIDEO) == 0)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        Prepare();
        var window = SDL_CreateWindow("Off-screen"u8, 16, 16, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        return new Screen(window, ownsWindow: true, usesGpuPath)
        {
            Width = width,
            Height = height,
            MinAspect = minAspect,
            IsPrewarmed = isPrewarmed,
        };
    }

    /// <summary>Renders the main camera's view, interpolated from the previous step (0) to the latest (1).</summary>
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

        Log.Catch(BeforeDrawHandlers.Value);
        var start = Stopwatch.GetTimestamp();
        var scale = RenderSettings.Current.RenderScale * _resolutionScale;
        _renderer.Render(Camera.Main, Width, Height, scale, Samples, blend, PendingLookDegrees, MinAspect);
        if (_ownsWindow) return;
        _renderer.Present(Width, Height);
        if (IsSoftware)
        {
            // The swap may also wait for the display, and longer for a hidden window.
            _gl.Finish();
            AdaptResolution(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        WaylandSwap.Swap(_window);
    }

    /// <summary>Renders a camera's view and all else that the loaded scenes can show, without presenting it.</summary>
    internal static void Prewarm(Camera camera)
    {
        foreach (var screen in Open)
        {
            if (!screen.IsPrewarmed) continue;
            SDL_GL_MakeCurrent(screen._window, screen._context);
            Log.Catch(BeforeDrawHandlers.Value);
            screen._renderer.Prewarm(camera, screen.Samples);
        }
    }

    /// <summary>Waits until the last frame has been rendered, for measurements.</summary>
    public void Finish() => _gl.Finish();

    /// <summary>Reads back the last frame.</summary>
    public Image Read()
    {
        SDL_GL_MakeCurrent(_window, _context);
        return _renderer.Read();
    }

    public void Dispose()
    {
        Open.Remove(this);
        SDL_GL_MakeCurrent(_window, _context);
        _renderer.Dispose();
        _gl.Dispose();
        SDL_GL_DestroyContext(_context);
        if (!_ownsWindow) return;
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>
    /// Dynamic resolution for software rendering: lowers the scale while frames are slow and raises it when they are fast. Text, menus
    /// and overlays keep the full resolution.
    /// </summary>
    void AdaptResolution(double milliseconds)
    {
        _measuredMilliseconds += milliseconds;
        if (++_measuredFrames < 20) return;
        var average = _measuredMilliseconds / _measuredFrames;
        if (average > MaxFrameMilliseconds) _resolutionScale = MathF.Max(_resolutionScale - 0.1f, 0.6f);
        else if (average < MaxFrameMilliseconds / 2) _resolutionScale = MathF.Min(_resolutionScale + 0.1f, 1);
        _measuredMilliseconds = 0;
        _measuredFrames = 0;
    }

    /// <summary>
    /// Stops malloc from returning freed memory to the system. The software driver allocates and frees megabytes per draw call, which
    /// otherwise makes a frame up to four times slower.
    /// </summary>
    static void DisableHeapTrimming()
    {
        const int TrimThreshold = -1; // M_TRIM_THRESHOLD
        const int MapThreshold = -3; // M_MMAP_THRESHOLD
        try
        {
            _ = mallopt(TrimThreshold, 256 << 20);
            _ = mallopt(MapThreshold, 32 << 20);
        }
        catch (TypeLoadException)
        {
            // Not every C library has mallopt, and it only affects speed.
        }
    }

    [DllImport("libc")]
    static extern int mallopt(int setting, int value);
}
