namespace Game;

/// <summary>Keeps cloth simulation stable when its wearer is teleported.</summary>
public sealed class ClothController : Component
{
    public enum CheckTiming { PreUpdate, PostUpdate }
}
