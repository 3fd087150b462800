namespace Engine;

/// <summary>
/// A draw call of a single triangle for each way in which some renderers can be drawn: with each material, near and far, in every light.
/// </summary>
/// <param name="staticLight">The light that can fall on static scenery.</param>
/// <param name="fadesNear">Whether the camera lets near things dissolve.</param>
/// <param name="instance">The index of an instance for all calls.</param>
sealed class PrewarmCalls(IEnumerable<ShaderVariant> staticLight, bool fadesNear, int instance)
{
    /// <summary>What decides, together with the light, how a driver compiles a shader.</summary>
    readonly record struct Look(
        Pass Pass, string Shader, Blend Blend, bool TwoSided, bool IsGimmick, ValueStore? Values, bool IsText, bool HasBones,
        bool IsStatic, bool CastsShadow, bool FadesNear);

    static readonly Mesh Rigid = Triangle(hasBones: false), Skinned = Triangle(hasBones: true);

    readonly IndexRanges[] _staticLight = [.. staticLight.Select(Ranges)];
    readonly HashSet<Look> _known = [];
    readonly List<DrawCall>[] _passes = [[], [], [], []];

    public List<DrawCall> Casters { get; } = [];
    public List<DrawCall> WorldText { get; } = [];

    public List<DrawCall> In(Pass pass) => _passes[(int)pass];

    public void Add(Renderer renderer)
    {
        foreach (var material in renderer.Materials)
        {
            Add(renderer, material, fades: false);
            if (fadesNear && renderer.FadesNearCamera) Add(renderer, material, fades: true);
        }
    }

    void Add(Renderer renderer, Material material, bool fades)
    {
        var look = new Look(
            renderer.Pass, material.Shader, material.Blend, material.TwoSided, material.IsGimmick,
            material.Values.Count == 0 ? null : material.Values, renderer is TextMesh, renderer.HasBones,
            IsStatic: renderer is MeshRenderer { Mesh.Clusters: not null },
            CastsShadow: renderer.CastsShadow && renderer.Pass == Pass.World && material.Blend == Blend.Opaque, fades);
        if (!_known.Add(look)) return;

        var call = new DrawCall
        {
            Mesh = look.HasBones ? Skinned : Rigid,
            Material = material,
            RendererValues = renderer.Values,
            First = instance,
            Count = 1,
            FadesNear = fades,
        };
        if (look.IsStatic) In(look.Pass).AddRange(_staticLight.Select(light => call with { Ranges = light }));
        else In(look.Pass).Add(call);
        if (look.CastsShadow) Casters.Add(call with { FadesNear = false });
        if (look is { IsText: true, Pass: Pass.World }) WorldText.Add(call);
    }

    static Mesh Triangle(bool hasBones) => new("Triangle", new Vertex[3], [0, 1, 2]) { HasBones = hasBones };

    static IndexRanges Ranges(ShaderVariant light)
    {
        var ranges = new IndexRanges(light);
        ranges.Add(new MeshPart(0, 3), distance: 0);
        ranges.Finish(isForShadows: false);
        return ranges;
    }
}
