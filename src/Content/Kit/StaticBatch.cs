namespace Content;

/// <summary>Static batching: merges the static meshes below its object into one mesh for each grid cell and material.</summary>
sealed class StaticBatch : Component
{
    /// <summary>The edge of a grid cell in metres. Smaller cells cull better but take more draw calls.</summary>
    public float CellSize = 24;

    /// <summary>A backdrop is only seen from afar: it has no fine detail, shadows or contact shade.</summary>
    public bool IsBackdrop;

    readonly List<(Mesh Mesh, Transform Transform)> _pieces = [];
    readonly List<MeshRenderer> _solids = [];

    public void Add(Mesh mesh, Transform transform) => _pieces.Add((Surfaces.MergeLacquer(mesh), transform));

    protected override void Start()
    {
        var worldToLocal = Transform.InverseMatrix;
        var cells = new Dictionary<(int X, int Z, int Part), List<(Mesh Mesh, Matrix4x4 Matrix)>>();
        foreach (var (mesh, transform) in _pieces)
        {
            var matrix = transform.Matrix * worldToLocal;
            var center = Vector3.Transform(mesh.Bounds.Center, matrix);
            for (var part = 0; part < mesh.Parts.Length; part++)
            {
                if (mesh.Parts[part].Count == 0) continue;
                var key = ((int)MathF.Round(center.X / CellSize), (int)MathF.Round(center.Z / CellSize), part);
                if (!cells.TryGetValue(key, out var pieces)) cells[key] = pieces = [];
                pieces.Add((mesh, matrix));
            }
        }
        _pieces.Clear();
        foreach (var ((_, _, part), pieces) in cells) Merge(pieces, part);
        // Baking takes a while, and a game that renders nothing never needs it.
        Screen.BeforeDraw += Bake;
    }

    protected override void OnDestroy() => Screen.BeforeDraw -= Bake;

    /// <summary>Makes the meshes for far views, and those with contact shade.</summary>
    void Bake()
    {
        Screen.BeforeDraw -= Bake;
        var shade = IsBackdrop ? null : new ContactShade(_solids.Select(solid => solid.Mesh!));
        foreach (var solid in _solids)
        {
            var plain = solid.Mesh!;
            solid.ShadowMesh = WithoutDetail(plain, smallestArea: 0.008f);
            solid.FarMesh = WithoutDetail(plain, smallestArea: 0.025f);
            solid.Mesh = shade?.Bake(plain) ?? solid.FarMesh;
        }
    }

    /// <summary>Drops the triangles below an area in square metres: bevels, knobs and ornaments.</summary>
    static Mesh WithoutDetail(Mesh mesh, float smallestArea)
    {
        var indices = new List<int>();
        for (var i = 0; i < mesh.IndexCount; i += 3)
            if (mesh.TriangleArea(i) >= smallestArea) indices.AddRange(mesh.Indices.AsSpan(i, 3));
        return new Mesh(mesh.Name, mesh.Vertices, [.. indices]);
    }

    void Merge(List<(Mesh Mesh, Matrix4x4 Matrix)> pieces, int part)
    {
        var builder = new MeshBuilder();
        foreach (var (mesh, matrix) in pieces) builder.Add(mesh, part, matrix);
        var material = Surfaces.All[part];
        var renderer = Object.Child(material.Name).Add(new MeshRenderer
        {
            Mesh = builder.Build(material.Name),
            Materials = [material],
            CastsShadow = !IsBackdrop,
            IsPartOfStaticBatch = true,
        });
        if (!material.TwoSided) _solids.Add(renderer);
    }
}
