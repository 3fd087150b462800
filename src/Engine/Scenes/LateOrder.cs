namespace Engine;

/// <summary>Values for <see cref="RunsAttribute.Late"/>, in execution order. Each stage builds on the pose of the one before.</summary>
public static class LateOrder
{
    public const int StateMachines = -50;

    /// <summary>The height of the eyes, before anything is placed by them.</summary>
    public const int StairSmoothing = -10;

    /// <summary>For components that only show what others have decided at 0, the default.</summary>
    public const int Visuals = 10;
    public const int IKTargets = 40;

    /// <summary>Before the limbs, because turning the spine would move a solved hand off its target.</summary>
    public const int LookAt = 44;
    public const int Eyes = 46;
    public const int Limbs = 48;
    public const int IKManager = 50;
    public const int Aim = 52;
    public const int SubBones = 60;
    public const int Springs = 62;
    public const int Cloth = 64;

    /// <summary>For components that read the final pose of a bone.</summary>
    public const int ReadBones = 100;

    /// <summary>After the player's hands, which may follow the partner's bones.</summary>
    public const int Sleeves = 101;

    /// <summary>
    /// After all that can make a hint untrue. The text is chosen first. The key hint follows at +1, and the subtitle panel, which it may
    /// replace, at +2 and +3.
    /// </summary>
    public const int Texts = 105;
}
