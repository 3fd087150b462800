namespace Game;

/// <summary>Navigation mesh queries that tolerate points slightly off the mesh.</summary>
public static class NavMeshUtils
{
    const float OnMeshToleranceMetres = 0.4f;
    const float SearchStepMetres = 0.1f;

    public static bool TryGetSettingsByName(string name, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out NavAgentType? settings) =>
        (settings = Array.Find(NavAgentType.All, t => t.Name == name)) != null;

    /// <summary>Whether the point is on the mesh. The hit is filled in either case.</summary>
    public static bool HasNavMesh(Vector3 point, out NavHit hit, NavFilter filter)
    {
        NavMesh.Ray(point, point, filter, out hit);
        return hit.Mask != 0 && hit.Distance < OnMeshToleranceMetres;
    }

    /// <summary>Finds the first mesh edge along a direction from an off-mesh point, or the point itself if it is on the mesh.</summary>
    public static bool FindNavMeshValidPosition(Vector3 srcPos, Vector3 dir, float maxDist, out NavHit hit, NavFilter filter)
    {
        if (HasNavMesh(srcPos, out hit, filter)) return true;

        hit = default;
        if (maxDist <= 0) return false;

        var target = srcPos + dir * maxDist;
        var p = srcPos;
        do
        {
            if (p == target) return false;
            p = Maths.MoveTowards(p, target, SearchStepMetres);
        }
        while (!HasNavMesh(p, out _, filter));

        if (!NavMesh.Ray(p, srcPos, filter, out var edge)) return false;
        edge.Distance = Vector3.Distance(srcPos, edge.Position);
        hit = edge;
        return true;
    }

    /// <summary>Whether a complete path exists. The path is filled in either case.</summary>
    public static bool IsReachable(Vector3 from, Vector3 to, NavFilter filter, NavPath path) =>
        CalculatePath(from, to, filter, path) && path.Status == NavPathStatus.Complete;

    /// <summary>True for a complete path and for a partial one.</summary>
    public static bool CalculatePath(Vector3 sourcePosition, Vector3 targetPosition, NavFilter filter, NavPath path)
    {
        if (HasNavMesh(sourcePosition, out var source, filter)) sourcePosition = source.Position;

        var levelTarget = targetPosition with { Y = sourcePosition.Y };
        if (HasNavMesh(targetPosition, out var target, filter) || HasNavMesh(levelTarget, out target, filter))
            levelTarget = target.Position;
        return NavMesh.Path(sourcePosition, levelTarget, filter, path);
    }
}
