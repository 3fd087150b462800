namespace Game;

/// <summary>Heals player and partner while they hold both hands.</summary>
public sealed class JoinHandCure : Component
{
    public bool IsCuring { get; private set; }
}
