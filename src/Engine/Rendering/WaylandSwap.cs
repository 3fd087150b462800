using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Threading;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Swaps the window's buffers. On Wayland, SDL's swap may never return if the compositor ends, as at a logout. The game then saves and
/// ends from a thread that watches the connection.
/// </summary>
static unsafe class WaylandSwap
{
    /// <summary>SDL waits for the display up to 50 ms.</summary>
    const int MaxSwapMilliseconds = 1000;

    /// <summary>Taken during a swap, and for good once the compositor has ended.</summary>
    static readonly SemaphoreSlim Connection = new(1);

    /// <summary>Does nothing for a window of another system.</summary>
    public static void Watch(SDL_Window* window)
    {
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
        if (display != 0) new Thread(() => WaitForEnd(wl_display_get_fd(display))) { IsBackground = true }.Start();
    }

    public static void Swap(SDL_Window* window)
    {
        if (!Connection.Wait(0)) return;
        SDL_GL_SwapWindow(window);
        Connection.Release();
    }

    static void WaitForEnd(nint connection)
    {
        var socket = new Socket(new SafeSocketHandle(connection, ownsHandle: false));
        socket.Poll(Timeout.InfiniteTimeSpan, SelectMode.SelectError);
        // Outside a swap, the main loop ends by itself, because SDL then raises its quit event.
        if (Connection.Wait(MaxSwapMilliseconds)) return;
        Loop.End();
        Environment.Exit(0);
    }

    [DllImport("libwayland-client.so.0")]
    static extern int wl_display_get_fd(nint display);
}
