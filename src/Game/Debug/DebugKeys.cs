namespace Game;

/// <summary>The keyboard, for debug tools. No key is pressed in a game without desktop controls.</summary>
static class DebugKeys
{
    public static bool Down(KeyCode key) => Devices.Source is DesktopPlayer player && player.Controls.Down(key);
    public static bool Held(KeyCode key) => Devices.Source is DesktopPlayer player && player.Controls.Held(key);
}
