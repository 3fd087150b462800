namespace Engine;

/// <summary>
/// The matt or the glossy surfaces in a region of a static mesh, with their triangles at every level of detail. The large ones, given by
/// their corners, hide what is behind.
/// </summary>
sealed record MeshCluster(Bounds Bounds, ClusterLevel[] Levels, Vector3[] Occluders, bool IsMatt);

/// <summary>The undersides come last, so that they can be left out while the camera is above the highest of them.</summary>
readonly record struct ClusterLevel(MeshPart Triangles, int UndersideIndices, float HighestUnderside)
{
    public MeshPart SeenFrom(Vector3 eye) =>
        eye.Y > HighestUnderside ? Triangles with { Count = Triangles.Count - UndersideIndices } : Triangles;
}

/// <summary>
/// Merges static meshes into one that draws in a single call, and still culls and simplifies each of its regions on its own.
/// </summary>
public sealed class StaticMeshBuilder
{
    /// <summary>The edge of a region in metres.</summary>
    const float RegionMetres = 6;

    /// <summary>In square metres.</summary>
    const float SmallestOccluder = 0.7f;

    readonly record struct Piece(Mesh Mesh, LoftedShape? Shape, MeshPart Triangles, Matrix4x4 Matrix);

    readonly Dictionary<(int X, int Y, int Z, bool IsMatt), List<Piece>> _regions = [];

    /// <summary>Adds a transformed copy of one submesh.</summary>
    public void Add(Mesh mesh, int part, in Matrix4x4 matrix)
    {
        foreach (var (shape, triangles) in mesh.ShapesOf(part))
        {
            var corner = mesh.Vertices[mesh.Indices[triangles.First]];
            var cell = Vector3.Round(Vector3.Transform(corner.Position, matrix) / RegionMetres);
            var key = ((int)cell.X, (int)cell.Y, (int)cell.Z, corner.Gloss == 0);
            if (!_regions.TryGetValue(key, out var region)) _regions[key] = region = [];
            region.Add(new Piece(mesh, shape, triangles, matrix));
        }
    }

    /// <summary>
    /// Builds the mesh. A function finishes the triangles of each region at each level of detail; several threads call it at once.
    /// </summary>
    public Mesh Build(string name, Func<Mesh, int, Mesh> finish)
    {
        var regions = _regions.ToArray();
        var levels = MeshDetail.ToleranceMetres.Length;
        var meshes = new Mesh[regions.Length * levels];
        var occluders = new Vector3[regions.Length][];
        Parallel.For(0, meshes.Length, i =>
        {
            var builder = new MeshBuilder();
            foreach (var piece in regions[i / levels].Value)
                MeshDetail.Add(builder, piece.Mesh, piece.Shape, piece.Triangles, piece.Matrix, i % levels);
            var mesh = builder.Build(name);
            if (i % levels == MeshDetail.ShadowLevel) occluders[i / levels] = OccludersIn(mesh);
            meshes[i] = finish(mesh, i % levels);
        });

        var vertices = new Vertex[meshes.Sum(m => m.VertexCount)];
        var indices = new int[meshes.Sum(m => m.IndexCount)];
        int vertexCount = 0, indexCount = 0;
        var clusters = meshes.Chunk(levels).Select((region, i) =>
            new MeshCluster(region[0].Bounds, Array.ConvertAll(region, Append), occluders[i], regions[i].Key.IsMatt)).ToArray();
        return new Mesh(name, vertices, indices) { Clusters = clusters };

        ClusterLevel Append(Mesh mesh)
        {
            var first = indexCount;
            var undersides = 0;
            var highest = float.NegativeInfinity;
            mesh.Vertices.CopyTo(vertices, vertexCount);
            foreach (var isUnderside in (ReadOnlySpan<bool>)[false, true])
                for (var i = 0; i < mesh.IndexCount; i += 3)
                {
                    ref readonly var corner = ref mesh.Vertices[mesh.Indices[i]];
                    if (corner.Normal.Y < -0.999f != isUnderside) continue;
                    if (isUnderside) (undersides, highest) = (undersides + 3, MathF.Max(highest, corner.Position.Y));
                    for (var k = 0; k < 3; k++) indices[indexCount++] = vertexCount + mesh.Indices[i + k];
                }
            vertexCount += mesh.VertexCount;
            return new ClusterLevel(new MeshPart(first, mesh.IndexCount), undersides, highest + 0.1f);
        }
    }

    static Vector3[] OccludersIn(Mesh mesh)
    {
        var corners = new List<Vector3>();
        for (var i = 0; i < mesh.IndexCount; i += 3)
            if (mesh.TriangleArea(i) >= SmallestOccluder)
                for (var k = i; k < i + 3; k++) corners.Add(mesh.Vertices[mesh.Indices[k]].Position);
        return [.. corners];
    }
}
