namespace Content;

/// <summary>
/// Joins the looks of all that stands still below its object into few large meshes: one for each stretch of ground and material.
/// </summary>
sealed class StillLife : Component
{
    /// <summary>As long as a stretch is, in metres, so that what lies behind the player need not be drawn.</summary>
    public float Stretch = 24;
    public bool CastsShadow = true;

    readonly List<(Mesh Mesh, Transform Place)> _pieces = [];

    public void Add(Mesh mesh, Transform place) => _pieces.Add((mesh, place));

    protected override void Start()
    {
        var joined = new Dictionary<(int X, int Z, Material Material), MeshBuilder>();
        foreach (var (mesh, place) in _pieces)
        {
            var from = place.Matrix * (Matrix4x4.Invert(Transform.Matrix, out var inverse) ? inverse : default);
            var middle = Vector3.Transform(mesh.Bounds.Center, from);
            for (var part = 0; part < mesh.Parts.Length; part++)
            {
                if (mesh.Parts[part].Count == 0) continue;
                var key = ((int)MathF.Round(middle.X / Stretch), (int)MathF.Round(middle.Z / Stretch), Surfaces.All[part]);
                if (!joined.TryGetValue(key, out var builder)) joined[key] = builder = new MeshBuilder();
                builder.Add(mesh, part, from);
            }
        }
        _pieces.Clear();
        foreach (var ((_, _, material), builder) in joined)
            Object.Child(material.Name).Add<MeshRenderer>(r => (r.Mesh, r.Materials, r.CastsShadow) = (builder.Build(material.Name), [material], CastsShadow));
    }
}
