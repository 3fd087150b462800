namespace Engine;

/// <summary>Draws a mesh at the place of its object. With more materials than the mesh has parts, the rest cover its last part.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    DrawnPose _motion;
    Bounds _bounds;
    (Mesh? Mesh, int Version, int Place) _boundsOf;

    public override Bounds WorldBounds
    {
        get
        {
            var of = (Mesh, Mesh?.Version ?? 0, Transform.Version);
            if (_boundsOf != of)
                (_bounds, _boundsOf) = (Mesh?.Bounds.Through(Transform.Matrix) ?? Bounds.Around(Transform.Position, Vector3.Zero), of);
            return _bounds;
        }
    }

    internal override void NoteMotion() => _motion.Note(Transform);

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Mesh == null) return;
        var place = _motion.At(Transform, view);
        for (var slot = 0; slot < Materials.Length; slot++) Draw(list, view, Mesh, slot, place);
    }
}

/// <summary>A mesh on a bone.</summary>
public readonly record struct ModelPart(Mesh Mesh, Transform Bone, int Slot = 0);

/// <summary>Draws the rigid parts of a character that are never named, recoloured or hidden apart.</summary>
public sealed class ModelRenderer : Renderer
{
    DrawnPose[] _motions = [];

    public List<ModelPart> Parts { get; } = [];

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var part in Parts) bounds = bounds.With(part.Mesh.Bounds.Through(part.Bone.Matrix));
            return bounds.IsEmpty ? Bounds.Around(Transform.Position, Vector3.Zero) : bounds;
        }
    }

    internal override void NoteMotion()
    {
        if (_motions.Length != Parts.Count) _motions = new DrawnPose[Parts.Count];
        for (var i = 0; i < Parts.Count; i++) _motions[i].Note(Parts[i].Bone);
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        for (var i = 0; i < Parts.Count; i++)
        {
            var part = Parts[i];
            Draw(list, view, part.Mesh, part.Slot, i < _motions.Length ? _motions[i].At(part.Bone, view) : part.Bone.Matrix);
        }
    }
}
