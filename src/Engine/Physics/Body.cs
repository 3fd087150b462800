namespace Engine;

/// <summary>A body that the physics moves.</summary>
public sealed class Body : Component
{
}
