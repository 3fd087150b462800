namespace Engine;

/// <summary>The walkable ground of a scene for one kind of agent, made from the solid colliders of that scene.</summary>
public sealed class NavSurface : Component
{
    public int AgentType;

    /// <summary>The layers whose colliders count, as a mask.</summary>
    public int Layers = 1;

    /// <summary>Makes the mesh anew from the colliders as they stand now.</summary>
    public void Build() { }
}

/// <summary>Gives the colliders on its object and below an area of their own.</summary>
public sealed class NavArea : Component
{
    /// <summary>0 to 31, or -1 for ground that nobody walks on.</summary>
    public int Area = -1;
}

/// <summary>A round hole in the mesh, of any size at any time.</summary>
public sealed class NavObstacle : Component
{
    public float Radius = 0.5f;
    public float Height = 2;
}
