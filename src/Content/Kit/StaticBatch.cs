namespace Content;

/// <summary>Static batching: merges the static meshes below its object into one mesh for each material.</summary>
sealed class StaticBatch : Component
{
    /// <summary>A backdrop is only seen from afar: it has no shadows or contact shade.</summary>
    public bool IsBackdrop;

    readonly List<(Mesh Mesh, Transform Transform)> _pieces = [];
    List<(Mesh Mesh, Matrix4x4 Matrix)> _placed = [];
    readonly List<MeshRenderer> _renderers = [];

    public void Add(Mesh mesh, Transform transform) => _pieces.Add((Surfaces.MergeLacquer(mesh), transform));

    protected override void Start()
    {
        var worldToLocal = Transform.InverseMatrix;
        _placed = _pieces.ConvertAll(p => (p.Mesh, p.Transform.Matrix * worldToLocal));
        _pieces.Clear();
        foreach (var (part, material) in Surfaces.All.Index())
        {
            if (!_placed.Exists(p => part < p.Mesh.Parts.Length && p.Mesh.Parts[part].Count > 0)) continue;
            _renderers.Add(Object.Child(material.Name).Add(new MeshRenderer
            {
                Mesh = new Mesh(material.Name, [], []),
                Materials = [material],
                CastsShadow = !IsBackdrop,
                IsPartOfStaticBatch = true,
            }));
        }
        // Merging takes a while, and a game that renders nothing never needs it.
        Screen.BeforeDraw += Merge;
    }

    protected override void OnDestroy() => Screen.BeforeDraw -= Merge;

    void Merge()
    {
        Screen.BeforeDraw -= Merge;
        var shade = new ContactShade();
        foreach (var renderer in _renderers)
        {
            var part = Array.IndexOf(Surfaces.All, renderer.Materials[0]);
            var isShaded = !IsBackdrop && !Surfaces.All[part].TwoSided;
            var merged = new StaticMeshBuilder();
            foreach (var (mesh, matrix) in _placed)
            {
                if (part >= mesh.Parts.Length) continue;
                merged.Add(mesh, part, matrix);
                if (isShaded) shade.AddOccluder(mesh, part, matrix);
            }
            renderer.Mesh = merged.Build(renderer.Name, isShaded ? shade.Bake : static (mesh, _) => mesh);
        }
        _placed = [];
    }
}
