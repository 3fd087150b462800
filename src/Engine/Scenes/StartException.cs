namespace Engine;

/// <summary>The game can't start. The player reads the reason in his language, followed by the details.</summary>
public sealed class StartException(StartException.Kind reason, string? details = null) : Exception($"{reason}: {details}")
{
    public enum Kind { AlreadyRunning, SavesInUse, NoScreen, NoOpenGL }

    public Kind Reason => reason;
    public string? Details => details;
}
