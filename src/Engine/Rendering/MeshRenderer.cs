namespace Engine;

/// <summary>Draws a mesh at its object's transform. Surplus materials draw the last submesh again.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    /// <summary>Optional simpler meshes with the same parts, for far views and for the shadow map.</summary>
    public Mesh? FarMesh, ShadowMesh;

    /// <summary>The mesh was merged from static pieces.</summary>
    public bool IsPartOfStaticBatch;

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

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Mesh == null) return;
        var mesh = FarMesh != null && view.IsFar(WorldBounds) ? FarMesh : list.IsForShadows ? ShadowMesh ?? Mesh : Mesh;
        var matrix = _pose.At(Transform, view);
        if (list.IsForShadows && Materials.Length > 1 && Materials.Length >= mesh.Parts.Length
            && Array.TrueForAll(Materials, static m => m.IsPlain))
        {
            // Submeshes that differ only in colour cast their shadow in one draw call.
            Draw(list, view, mesh, 0, matrix, allParts: true);
            return;
        }
        for (var slot = 0; slot < Materials.Length; slot++) Draw(list, view, mesh, slot, matrix);
    }
}
