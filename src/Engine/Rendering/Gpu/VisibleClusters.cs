namespace Engine;

/// <summary>The clusters of a mesh that a pass draws, with a draw call for each combination of light and fog that reaches them.</summary>
sealed class VisibleClusters
{
    public List<IndexRanges> ByLight { get; } = [];

    /// <summary>Chooses a mesh's clusters, and their level of detail, for a draw list.</summary>
    public void Select(MeshCluster[] clusters, in Matrix4x4 matrix, DrawList list, in ViewPoint view)
    {
        foreach (var ranges in ByLight) ranges.Clear();
        // Only valid while the mesh stands upright.
        var eye = matrix.M22 > 0.9999f && !list.IsForShadows ? view.Eye.Position - matrix.Translation : new Vector3(float.NegativeInfinity);
        foreach (var cluster in clusters)
        {
            var bounds = cluster.Bounds.Transformed(matrix);
            if (!list.Frustum.Intersects(bounds)) continue;
            var part = cluster.Levels[list.IsForShadows ? MeshDetail.ShadowLevel : view.LevelOf(bounds)].SeenFrom(eye);
            if (part.Count == 0 || list.Occlusion?.Hides(bounds) == true) continue;
            var distance = Vector3.Distance(bounds.ClosestPoint(view.Eye.Position), view.Eye.Position);
            WithLight(list.Lights?.LightOn(bounds, distance, cluster.IsMatt) ?? ShaderVariant.Plain).Add(part, distance);
        }
        foreach (var ranges in ByLight) ranges.Finish(list.IsForShadows);
    }

    IndexRanges WithLight(ShaderVariant light)
    {
        foreach (var ranges in ByLight)
            if (ranges.Light == light) return ranges;
        ByLight.Add(new IndexRanges(light));
        return ByLight[^1];
    }
}
