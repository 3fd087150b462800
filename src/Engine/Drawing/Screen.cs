namespace Engine;

/// <summary>Where pictures of the game appear: in a window, or nowhere but in memory.</summary>
public sealed class Screen : IDisposable
{
    /// <summary>Says what windows must be able to do; needed before the first is made.</summary>
    public static void Prepare() { }

    /// <summary>Draws into a window that was made with OpenGL.</summary>
    public Screen(nint window) { }

    public static Screen OffScreen(int width, int height) => new(0) { Width = width, Height = height };

    /// <summary>The width of the view as a multiple of its height.</summary>
    public static float Aspect { get; private set; } = 16 / 9f;

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Degrees (yaw, pitch) that the player has turned since the last step. The next picture already shows them.</summary>
    public Vector2 UnseenTurn;

    /// <summary>Draws what the main camera sees, between the last two steps: 0 the older, 1 the newer.</summary>
    public void Draw(float blend = 1) { }

    public Picture Read() => new(Width, Height, new byte[Width * Height * 4]);

    public void SavePng(string path) => Read().SavePng(path);

    public void Dispose() { }
}
