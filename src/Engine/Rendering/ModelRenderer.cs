namespace Engine;

/// <summary>A rigid mesh attached to a bone, with its material slot.</summary>
public readonly record struct ModelPart(Mesh Mesh, Transform Bone, int Slot = 0);

/// <summary>
/// Draws a character's rigid parts as one skinned mesh per material; characters made of the same meshes are instanced together. Parts
/// that must be hidden or recoloured individually need their own renderer.
/// </summary>
public sealed class ModelRenderer : Renderer
{
    DrawnPose[] _poses = [];
    Body? _body;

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
        if (_poses.Length != Parts.Count) _poses = new DrawnPose[Parts.Count];
        for (var i = 0; i < Parts.Count; i++) _poses[i].Note(Parts[i].Bone);
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Parts.Count == 0) return;
        if (_body?.IsOf(Parts) != true) _body = Body.Of(Parts);

        var bones = list.Bones.Add(Parts.Count, out var first);
        for (var i = 0; i < bones.Length; i++)
            bones[i] = new Place(i < _poses.Length ? _poses[i].At(Parts[i].Bone, view) : Parts[i].Bone.Matrix);
        for (var slot = 0; slot < Materials.Length; slot++)
        {
            if (_body.Meshes[Math.Min(slot, _body.Meshes.Length - 1)] is not { } mesh) continue;
            Draw(list, view, mesh, slot, Transform.Matrix).Bones = first;
        }
    }

    /// <summary>The parts merged into one mesh per material slot, shared between characters with the same parts.</summary>
    sealed class Body(Mesh[] parts, Mesh?[] meshes)
    {
        static readonly PerGame<List<Body>> Known = new(() => []);

        public readonly Mesh?[] Meshes = meshes;

        public static Body Of(List<ModelPart> parts)
        {
            foreach (var known in Known.Value)
                if (known.IsOf(parts)) return known;
            var slots = parts.Max(p => p.Slot) + 1;
            var body = new Body([.. parts.Select(p => p.Mesh)], [.. Enumerable.Range(0, slots).Select(slot => Join(parts, slot))]);
            Known.Value.Add(body);
            return body;
        }

        public bool IsOf(List<ModelPart> others)
        {
            if (others.Count != parts.Length) return false;
            for (var i = 0; i < parts.Length; i++)
                if (others[i].Mesh != parts[i]) return false;
            return true;
        }

        static Mesh? Join(List<ModelPart> parts, int slot)
        {
            var (vertices, indices) = (new List<Vertex>(), new List<int>());
            for (var bone = 0; bone < parts.Count; bone++)
            {
                if (parts[bone].Slot != slot) continue;
                var (mesh, first) = (parts[bone].Mesh, vertices.Count);
                for (var i = 0; i < mesh.VertexCount; i++) vertices.Add(mesh.Vertices[i] with { Bone = bone });
                for (var i = 0; i < mesh.IndexCount; i++) indices.Add(first + mesh.Indices[i]);
            }
            return indices.Count == 0 ? null : new Mesh("Body", [.. vertices], [.. indices]) { HasBones = true };
        }
    }
}

/// <summary>The bone matrices of all characters in a frame.</summary>
sealed class BoneList
{
    Place[] _places = new Place[64];
    int _count;

    public ReadOnlySpan<Place> All => _places.AsSpan(0, Math.Max(_count, 1));

    public void Clear() => _count = 0;

    public Span<Place> Add(int count, out int first)
    {
        if (_count + count > _places.Length) Array.Resize(ref _places, Math.Max(_count + count, _places.Length * 2));
        first = _count;
        _count += count;
        return _places.AsSpan(first, count);
    }
}
