using SDL;
using static SDL.SDL3;

namespace Tests;

public sealed unsafe class WindowTests
{
    [Fact]
    public void A_new_window_fits_on_a_small_screen()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        using var window = new Window("Game", new Controls());
        int width, height;
        SDL_GetWindowSize((SDL_Window*)window.Handle, &width, &height);
        // SDL's off-screen display measures 1024 × 768.
        Assert.InRange(width, 900, 1000);
        Assert.Equal(16 / 9f, width / (float)height, 0.01f);
    }
}
