namespace Engine;

/// <summary>Draws a mesh at its object's transform. Surplus materials draw the last submesh again.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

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
        var matrix = _pose.At(Transform, view);
        if (list.IsForShadows && Materials.Length > 1 && Materials.Length >= Mesh.Parts.Length
            && Array.TrueForAll(Materials, static m => m.IsPlain))
        {
            // Submeshes that differ only in colour cast their shadow in one draw call.
            Draw(list, view, Mesh, 0, matrix, allParts: true);
            return;
        }
        for (var slot = 0; slot < Materials.Length; slot++) Draw(list, view, Mesh, slot, matrix);
    }
}
