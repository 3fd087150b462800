namespace Game;

public static class PlatformUtils
{
    static readonly PerGame<bool> Newer = new(() => true);

    public static Const.Platform GetCurrentPlatform() => Const.Platform.Quest;

    /// <summary>Whether the headset is the newer, more capable model. A desktop counts as one.</summary>
    public static bool IsQuest2() => Newer.Value;

    /// <summary>Overrides the model, so that a desktop can emulate the older one.</summary>
    public static void SetQuest2(bool newer) => Newer.Value = newer;
}
