namespace Engine;

/// <summary>A rigid mesh attached to a bone, with its material slot.</summary>
public readonly record struct ModelPart(Mesh Mesh, Transform Bone, int Slot = 0)
{
    /// <summary>The point of the mesh that lies on the bone, for meshes modelled in a shared bind pose.</summary>
    public Vector3 Pivot { get; init; }

    /// <summary>From the mesh's space to the world.</summary>
    public Matrix4x4 Matrix => MatrixFor(Bone.Matrix);

    internal Matrix4x4 MatrixFor(Matrix4x4 bone) => bone with { Translation = Vector3.Transform(-Pivot, bone) };
}

/// <summary>
/// Draws a character's rigid parts as one skinned mesh per material; characters made of the same meshes are instanced together. Parts
/// that must be hidden or recoloured individually need their own renderer.
/// </summary>
public sealed class ModelRenderer : Renderer
{
    InterpolatedPose[] _poses = [];
    MergedModel? _model;

    public List<ModelPart> Parts { get; } = [];

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var part in Parts)
                if (part.Mesh.VertexCount > 0) bounds = bounds.With(part.Mesh.Bounds.Transformed(part.Matrix));
            return bounds.IsEmpty ? Bounds.FromCenterSize(Transform.Position, Vector3.Zero) : bounds;
        }
    }

    internal override bool HasBones => true;

    internal override IEnumerable<Mesh> Meshes =>
        Parts.Count == 0 ? [] : (CastsShadow ? Model.Meshes.Concat(Model.Casters) : Model.Meshes).OfType<Mesh>();

    MergedModel Model => _model?.IsOf(Parts) == true ? _model : _model = MergedModel.Of(Parts);

    private protected override bool RecordPose()
    {
        if (_poses.Length != Parts.Count) _poses = new InterpolatedPose[Parts.Count];
        for (var i = 0; i < Parts.Count; i++) _poses[i].Record(Parts[i].Bone);
        return false;
    }

    private protected override void ForgetPose() => Array.Clear(_poses);

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Parts.Count == 0) return;

        var bones = list.Bones.Add(Parts.Count, out var first);
        for (var i = 0; i < bones.Length; i++)
            bones[i] = new PackedMatrix(i < _poses.Length ? Parts[i].MatrixFor(_poses[i].At(Parts[i].Bone, view)) : Parts[i].Matrix);
        var meshes = list.IsForShadows ? Model.Casters : Model.Meshes;
        for (var slot = 0; slot < Materials.Length; slot++)
        {
            if (meshes[Math.Min(slot, meshes.Length - 1)] is not { } mesh) continue;
            Draw(list, view, mesh, slot, Transform.Matrix).FirstBone = first;
        }
    }

    /// <summary>The parts merged into one mesh per material slot, shared between characters with the same parts.</summary>
    sealed class MergedModel((Mesh Mesh, int Slot)[] parts)
    {
        static readonly PerGame<List<MergedModel>> Known = new(() => []);

        public readonly Mesh?[] Meshes = Join(parts);

        /// <summary>The simpler meshes that cast the shadow. Hands and the like have none.</summary>
        public Mesh?[] Casters =>
            field ??= Join(Array.ConvertAll(parts, part => (MeshDetail.Simplify(part.Mesh, MeshDetail.ShadowLevel), part.Slot)));

        public static MergedModel Of(List<ModelPart> parts)
        {
            foreach (var known in Known.Value)
                if (known.IsOf(parts)) return known;
            var body = new MergedModel([.. parts.Select(part => (part.Mesh, part.Slot))]);
            Known.Value.Add(body);
            return body;
        }

        public bool IsOf(List<ModelPart> others)
        {
            if (others.Count != parts.Length) return false;
            for (var i = 0; i < parts.Length; i++)
                if (others[i].Mesh != parts[i].Mesh) return false;
            return true;
        }

        static Mesh?[] Join((Mesh Mesh, int Slot)[] parts) =>
            [.. Enumerable.Range(0, parts.Max(part => part.Slot) + 1).Select(slot => Join(parts, slot))];

        static Mesh? Join((Mesh Mesh, int Slot)[] parts, int slot)
        {
            var vertices = new List<Vertex>();
            var indices = new List<int>();
            for (var bone = 0; bone < parts.Length; bone++)
            {
                if (parts[bone].Slot != slot) continue;
                var mesh = parts[bone].Mesh;
                var first = vertices.Count;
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
    /// <summary>Below 256 bytes, the software driver compiles the shaders that read the buffer anew.</summary>
    const int MinCount = 6;

    PackedMatrix[] _places = new PackedMatrix[64];
    int _count;

    public ReadOnlySpan<PackedMatrix> All => _places.AsSpan(0, Math.Max(_count, MinCount));

    public void Clear() => _count = 0;

    public Span<PackedMatrix> Add(int count, out int first)
    {
        if (_count + count > _places.Length) Array.Resize(ref _places, Math.Max(_count + count, _places.Length * 2));
        first = _count;
        _count += count;
        return _places.AsSpan(first, count);
    }
}
