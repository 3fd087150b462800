using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Replaces the error handlers of Xlib, the X11 client library. By default they end the program without a last save: at any failed
/// request, such as one that needs a missing graphics driver, and when the display closes, as at a logout.
/// </summary>
static unsafe class XlibErrors
{
    public static void Handle()
    {
        try
        {
            XSetErrorHandler(&Ignore);
            XSetIOErrorHandler(&EndGame);
        }
        catch (TypeLoadException)
        {
            // There is no Xlib, so SDL doesn't use it either.
        }
    }

    /// <summary>SDL notices a failed request by its result.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint error) => 0;

    /// <summary>Xlib ends the program as soon as this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int EndGame(nint display)
    {
        Loop.End();
        return 0;
    }

    [DllImport("libX11.so.6")]
    static extern nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [DllImport("libX11.so.6")]
    static extern nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
