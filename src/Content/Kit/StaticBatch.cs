namespace Content;

/// <summary>
/// Joins the looks of all that stands still below its object into few large meshes: one for each stretch of ground and material.
/// </summary>
sealed class StaticBatch : Component
{
    /// <summary>As long as a stretch is, in metres, so that what lies behind the player need not be drawn.</summary>
    public float Stretch = 24;
    public bool CastsShadow = true;

    readonly List<(Mesh Mesh, Transform Place)> _pieces = [];

    public void Add(Mesh mesh, Transform place) => _pieces.Add((mesh, place));

    protected override void Start()
    {
        var back = Matrix4x4.Invert(Transform.Matrix, out var inverse) ? inverse : default;
        var stretches = new Dictionary<(int X, int Z, int Part), List<(Mesh Mesh, Matrix4x4 Place)>>();
        foreach (var (mesh, transform) in _pieces)
        {
            var place = transform.Matrix * back;
            var middle = Vector3.Transform(mesh.Bounds.Center, place);
            for (var part = 0; part < mesh.Parts.Length; part++)
            {
                if (mesh.Parts[part].Count == 0) continue;
                var key = ((int)MathF.Round(middle.X / Stretch), (int)MathF.Round(middle.Z / Stretch), part);
                if (!stretches.TryGetValue(key, out var pieces)) stretches[key] = pieces = [];
                pieces.Add((mesh, place));
            }
        }
        _pieces.Clear();
        foreach (var ((_, _, part), pieces) in stretches) Join(pieces, part);
    }

    void Join(List<(Mesh Mesh, Matrix4x4 Place)> pieces, int part)
    {
        var builder = new MeshBuilder();
        foreach (var (mesh, place) in pieces) builder.Add(mesh, part, place);
        var material = Surfaces.All[part];
        Object.Child(material.Name).Add(new MeshRenderer
        {
            Mesh = builder.Build(material.Name),
            Materials = [material],
            CastsShadow = CastsShadow,
        });
    }
}
