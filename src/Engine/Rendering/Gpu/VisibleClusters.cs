namespace Engine;

/// <summary>The clusters of a mesh that a pass draws, with a draw call for each combination of light and fog that reaches them.</summary>
sealed class VisibleClusters
{
    public List<IndexRanges> ByLight { get; } = [];

    /// <summary>Chooses a mesh's clusters, their level of detail and their front faces for a draw list.</summary>
    public void Select(MeshCluster[] clusters, in Matrix4x4 matrix, bool isTwoSided, DrawList list, in ViewPoint view)
    {
        foreach (var ranges in ByLight) ranges.Clear();
        var showsAllFaces = isTwoSided || list.IsForShadows;
        Matrix4x4.Invert(matrix, out var toMesh);
        var eye = Vector3.Transform(view.Eye.Position, toMesh);
        foreach (var cluster in clusters)
        {
            var bounds = cluster.Bounds.Transformed(matrix);
            if (!list.Frustum.Intersects(bounds) || list.Occlusion?.Hides(bounds) == true) continue;
            var distance = Vector3.Distance(bounds.ClosestPoint(view.Eye.Position), view.Eye.Position);
            var ranges = WithLight(list.Lights?.LightOn(bounds, distance, cluster.IsMatt) ?? ShaderVariant.Plain);
            var seen = default(MeshPart);
            foreach (var group in cluster.Levels[list.IsForShadows ? MeshDetail.ShadowLevel : view.LevelOf(bounds)])
            {
                if (!showsAllFaces && !group.IsSeenFrom(eye)) continue;
                if (seen.First + seen.Count != group.Triangles.First)
                {
                    if (seen.Count > 0) ranges.Add(seen, distance);
                    seen = group.Triangles with { Count = 0 };
                }
                seen = seen with { Count = seen.Count + group.Triangles.Count };
            }
            if (seen.Count > 0) ranges.Add(seen, distance);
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
