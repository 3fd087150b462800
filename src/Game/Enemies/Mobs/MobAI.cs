namespace Game;

/// <summary>Decides where a mob goes and when it attacks.</summary>
public sealed class MobAI
{
    public enum DetectionPriority { Nearest, Player, Partner }
}
