namespace Game;

public static class PlatformUtils
{
    static readonly PerGame<bool> Newer = new(() => true);

    static readonly PerGame<Const.Platform> Platform = new(() => Const.Platform.Rift);

    /// <summary>Only PC platforms let the player choose the graphics quality.</summary>
    public static bool HasGraphicsOptions => GetCurrentPlatform() is Const.Platform.Rift or Const.Platform.SteamVR;

    public static Const.Platform GetCurrentPlatform() => Platform.Value;

    /// <summary>Overrides the platform, so that a desktop can emulate a stand-alone headset.</summary>
    public static void SetCurrentPlatform(Const.Platform platform) => Platform.Value = platform;

    /// <summary>Whether the headset is the newer, more capable model. A desktop counts as one.</summary>
    public static bool IsQuest2() => Newer.Value;

    /// <summary>Overrides the model, so that a desktop can emulate the older one.</summary>
    public static void SetQuest2(bool newer) => Newer.Value = newer;
}
