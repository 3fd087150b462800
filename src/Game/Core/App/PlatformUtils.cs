namespace Game;

public static class PlatformUtils
{
    static readonly PerGame<bool> Newer = new(() => true);

    /// <summary>Only PC platforms let the player choose the graphics quality.</summary>
    public static bool HasGraphicsOptions => GetCurrentPlatform() is Const.Platform.Rift or Const.Platform.SteamVR;

    public static Const.Platform GetCurrentPlatform() => Const.Platform.Rift;

    /// <summary>Whether the headset is the newer, more capable model. A desktop counts as one.</summary>
    public static bool IsQuest2() => Newer.Value;

    /// <summary>Overrides the model, so that a desktop can emulate the older one.</summary>
    public static void SetQuest2(bool newer) => Newer.Value = newer;
}
