namespace Engine;

/// <summary>Where characters can walk, and how they get there.</summary>
public static class NavMesh
{
    public const int AllAreas = -1;

    /// <summary>The mask of ordinary ground, area 0.</summary>
    public const int Walkable = 1;

    /// <summary>
    /// Goes straight from one point towards another and answers whether an edge of the mesh stops it. The hit tells how far it came.
    /// From a point to itself it tells whether, and how near, there is mesh.
    /// </summary>
    public static bool Ray(Vector3 from, Vector3 to, NavFilter filter, out NavHit hit)
    {
        hit = new NavHit { Position = from, Distance = float.PositiveInfinity };
        return false;
    }

    /// <summary>The nearest place on the mesh.</summary>
    public static bool Sample(Vector3 point, float maxDistance, NavFilter filter, out NavHit hit)
    {
        hit = new NavHit { Position = point, Distance = float.PositiveInfinity };
        return false;
    }

    /// <summary>Finds the shortest way. True also for a partial one; false when start or goal are off the mesh.</summary>
    public static bool Path(Vector3 from, Vector3 to, NavFilter filter, NavPath into)
    {
        into.Clear();
        return false;
    }
}
