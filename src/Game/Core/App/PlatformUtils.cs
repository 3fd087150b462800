namespace Game;

public static class PlatformUtils
{
    static readonly PerGame<bool> Newer = new(() => true);

    public static Const.Platform GetCurrentPlatform() => Const.Platform.Quest;

    /// <summary>Whether the headset is the newer model, which shows more. A desktop counts as one.</summary>
    public static bool IsQuest2() => Newer.Value;

    /// <summary>Lets a desktop pass for the older model.</summary>
    public static void SetQuest2(bool newer) => Newer.Value = newer;
}
