namespace Engine;

/// <summary>Draws a mesh at its object's transform. Surplus materials draw the last submesh again.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    /// <summary>The mesh was merged from static pieces.</summary>
    public bool IsPartOfStaticBatch;

    VisibleClusters? _visibleClusters, _shadowCasters;
    Bounds _bounds;
    (Mesh? Mesh, int Version, int Place) _boundsKey;

    public override Bounds WorldBounds
    {
        get
        {
            var key = (Mesh, Mesh?.Version ?? 0, Transform.Version);
            if (_boundsKey != key)
            {
                _bounds = Mesh?.Bounds.Transformed(Transform.Matrix) ?? Bounds.FromCenterSize(Transform.Position, Vector3.Zero);
                _boundsKey = key;
            }
            return _bounds;
        }
    }

    internal override IEnumerable<Mesh> Meshes => Mesh == null ? [] : [Mesh];

    internal override bool CastsStaticShadow =>
        Mesh?.Clusters != null && CastsShadow && !ForcedOff && Materials[0].IsPlain && _pose.IsResting;

    /// <summary>Adds the large faces of static scenery.</summary>
    internal override void AddTo(OcclusionMap occlusion, in Frustum view)
    {
        if (!CastsStaticShadow || FadesNearCamera) return;
        foreach (var cluster in Mesh!.Clusters!)
            if (cluster.Occluders.Length > 0 && view.Intersects(cluster.Bounds.Transformed(Transform.Matrix)))
                occlusion.Add(cluster.Occluders, Transform.Matrix);
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Mesh == null) return;
        var matrix = _pose.At(Transform, view);
        if (Mesh.Clusters is { } clusters)
        {
            var visible = list.IsForShadows ? _shadowCasters ??= new() : _visibleClusters ??= new();
            visible.Select(clusters, matrix, Materials[0].TwoSided, list, view);
            foreach (var ranges in visible.ByLight)
                if (ranges.Count > 0) Draw(list, view, Mesh, 0, matrix, ranges: ranges);
            return;
        }
        var isPlain = Array.TrueForAll(Materials, static m => m.IsPlain);
        if (isPlain && list.Occlusion?.Hides(WorldBounds) == true) return;
        // An enlarged object would enlarge the differences too.
        var isFar = view.LevelOf(WorldBounds) >= MeshDetail.FarLevel && Transform.Scale.X < 1.5f;
        var mesh = isPlain && isFar ? Mesh.Far : Mesh;
        if (isPlain && list.IsForShadows && Materials.Length > 1 && Materials.Length >= mesh.Parts.Length)
        {
            // Submeshes that differ only in colour cast their shadow in one draw call.
            Draw(list, view, mesh, 0, matrix, allParts: true);
            return;
        }
        for (var slot = 0; slot < Materials.Length; slot++) Draw(list, view, mesh, slot, matrix);
    }
}
