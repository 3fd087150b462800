namespace Content;

/// <summary>
/// Bakes ambient occlusion into vertex colours: wall feet, eaves and the ground under props darken. All surfaces are collected in a sparse
/// voxel grid, and a vertex is shaded by how much surface lies a short way in front of it.
/// </summary>
sealed class ContactShade
{
    const float CellMetres = 0.35f;

    /// <summary>Two cells, so that a flat surface does not shade itself.</summary>
    const float ProbeMetres = 2 * CellMetres;
    const float Strength = 0.42f;

    // Edges are split where the shade along them is not linear, down to the shortest length. On floors, edges above the longest
    // length are always split, so that a prop in the middle of a large triangle is not missed. Both double with each level of detail.
    const float ShortestEdgeMetres = 0.9f, LongestFloorEdgeMetres = 5;
    const float Tolerance = 0.3f;

    /// <summary>In square metres. Every split halves the area, so this ends the recursion.</summary>
    const float SmallestArea = 0.12f;

    /// <summary>Surface area in each cell, in units of a cell's face.</summary>
    readonly Dictionary<(int X, int Y, int Z), float> _density;
    readonly float _edgeScale = 1;
    readonly List<Vertex> _vertices = [];
    readonly List<int> _indices = [];

    public ContactShade() => _density = [];

    ContactShade(ContactShade surfaces, int detailLevel)
    {
        _density = surfaces._density;
        _edgeScale = 1 << detailLevel;
    }

    public void AddOccluder(Mesh mesh, int part, Matrix4x4 matrix)
    {
        var (first, count) = mesh.Parts[part];
        for (var i = first; i < first + count; i += 3) AddOccluder(Corner(i), Corner(i + 1), Corner(i + 2));

        Vector3 Corner(int index) => Vector3.Transform(mesh.Vertices[mesh.Indices[index]].Position, matrix) / CellMetres;
    }

    /// <summary>
    /// Returns a shaded copy of a single-part mesh, subdivided where the shade needs more vertices. Safe to call from several threads.
    /// </summary>
    public Mesh Bake(Mesh mesh, int detailLevel) => new ContactShade(this, detailLevel).Bake(mesh);

    Mesh Bake(Mesh mesh)
    {
        _vertices.AddRange(mesh.Vertices.AsSpan(0, mesh.VertexCount));
        for (var i = 0; i < mesh.IndexCount; i += 3) Subdivide(mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
        var shaded = _vertices.Select(v => v.Glow > 0 ? v : v with { Color = v.Color * (1 - Strength * Occlusion(v.Position, v.Normal)) });
        return new Mesh(mesh.Name, [.. shaded], [.. _indices]);
    }

    /// <summary>Halves the triangle, in grid units, until its pieces are about a cell in size.</summary>
    void AddOccluder(Vector3 a, Vector3 b, Vector3 c)
    {
        float ab = Vector3.DistanceSquared(a, b), bc = Vector3.DistanceSquared(b, c), ca = Vector3.DistanceSquared(c, a);
        if (bc > ab && bc >= ca) (a, b, c) = (b, c, a);
        else if (ca > ab) (a, b, c) = (c, a, b);
        var area = Vector3.Cross(b - a, c - a).Length() / 2;
        if (MathF.Max(ab, MathF.Max(bc, ca)) > 2.5f && area > 0.1f)
        {
            AddOccluder(a, (a + b) / 2, c);
            AddOccluder((a + b) / 2, b, c);
            return;
        }
        var centre = Vector3.Round((a + b + c) / 3);
        var cell = ((int)centre.X, (int)centre.Y, (int)centre.Z);
        _density[cell] = _density.GetValueOrDefault(cell) + area;
    }

    /// <summary>Whether an edge is split depends on the edge alone, so that neighbouring triangles agree on it.</summary>
    void Subdivide(int a, int b, int c)
    {
        var origin = _vertices[a].Position;
        var isSmall = Vector3.Cross(_vertices[b].Position - origin, _vertices[c].Position - origin).Length() / 2 < SmallestArea;
        var (ab, bc, ca) = isSmall ? (0, 0, 0) : (SplitLength(a, b), SplitLength(b, c), SplitLength(c, a));
        if (ab + bc + ca == 0)
        {
            _indices.AddRange(a, b, c);
            return;
        }
        if (bc > ab && bc >= ca) (a, b, c) = (b, c, a);
        else if (ca > ab) (a, b, c) = (c, a, b);

        Vertex start = _vertices[a], end = _vertices[b];
        var middle = _vertices.Count;
        _vertices.Add(start with
        {
            Position = (start.Position + end.Position) / 2,
            Uv = (start.Uv + end.Uv) / 2,
            Color = Color.Lerp(start.Color, end.Color, 0.5f),
        });
        Subdivide(a, middle, c);
        Subdivide(middle, b, c);
    }

    /// <summary>The edge's length if it needs splitting, otherwise 0.</summary>
    float SplitLength(int a, int b)
    {
        Vector3 from = _vertices[a].Position, to = _vertices[b].Position, normal = _vertices[a].Normal;
        var length = Vector3.Distance(from, to);
        if (length < ShortestEdgeMetres * _edgeScale || normal.Y < -0.2f) return 0;
        if (length > LongestFloorEdgeMetres * _edgeScale && normal.Y > 0.95f) return length;

        float start = Occlusion(from, normal), end = Occlusion(to, normal);
        var steps = (int)(length / ShortestEdgeMetres) + 1;
        for (var i = 1f; i < steps; i++)
            if (MathF.Abs(Occlusion(Vector3.Lerp(from, to, i / steps), normal) - Maths.Lerp(start, end, i / steps)) > Tolerance)
                return length;
        return 0;
    }

    /// <summary>From 0 to 1: the grid, sampled trilinearly in front of a point.</summary>
    float Occlusion(Vector3 position, Vector3 normal)
    {
        var probe = (position + normal * ProbeMetres) / CellMetres;
        var origin = Vector3.Round(probe, MidpointRounding.ToNegativeInfinity);
        var sum = 0f;
        for (var corner = 0; corner < 8; corner++)
        {
            var cell = origin + new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
            if (!_density.TryGetValue(((int)cell.X, (int)cell.Y, (int)cell.Z), out var density)) continue;
            var weight = Vector3.One - Vector3.Abs(probe - cell);
            sum += MathF.Min(density, 1) * weight.X * weight.Y * weight.Z;
        }
        return MathF.Min(sum * 1.4f, 1);
    }
}
