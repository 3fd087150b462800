namespace Content;

/// <summary>Static batching: merges the static meshes below its object into one mesh for each grid cell and material.</summary>
sealed class StaticBatch : Component
{
    /// <summary>The edge of a grid cell in metres. Smaller cells cull better but take more draw calls.</summary>
    public float CellSize = 24;
    public bool CastsShadow = true;

    readonly List<(Mesh Mesh, Transform Transform)> _pieces = [];

    public void Add(Mesh mesh, Transform transform) => _pieces.Add((mesh, transform));

    protected override void Start()
    {
        var worldToLocal = Matrix4x4.Invert(Transform.Matrix, out var inverse) ? inverse : default;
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
    }

    void Merge(List<(Mesh Mesh, Matrix4x4 Matrix)> pieces, int part)
    {
        var builder = new MeshBuilder();
        foreach (var (mesh, matrix) in pieces) builder.Add(mesh, part, matrix);
        var material = Surfaces.All[part];
        Object.Child(material.Name).Add(new MeshRenderer
        {
            Mesh = builder.Build(material.Name),
            Materials = [material],
            CastsShadow = CastsShadow,
            IsPartOfStaticBatch = true,
        });
    }
}
