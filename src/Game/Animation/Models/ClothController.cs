namespace Game;

/// <summary>Keeps cloth from tearing when its wearer is moved.</summary>
public sealed class ClothController : Component
{
    public enum CheckTiming { PreUpdate, PostUpdate }
}
