namespace Engine;

/// <summary>
/// The matt or the glossy surfaces in a region of a static mesh, with their triangles at every level of detail. The large ones, given by
/// their corners, hide what is behind.
/// </summary>
sealed record MeshCluster(Bounds Bounds, FaceGroup[][] Levels, Vector3[] Occluders, bool IsMatt);

/// <summary>
/// Flat faces that point about the same way. While all of them are turned away from the camera, they needn't even be transformed.
/// </summary>
readonly record struct FaceGroup(MeshPart Triangles, Bounds Normals, Vector3 Origin, float LowestPlane)
{
    /// <summary>Takes one corner of each triangle.</summary>
    public static FaceGroup Of(MeshPart triangles, List<Vertex> corners)
    {
        var origin = corners[0].Position;
        var normals = Bounds.Empty;
        foreach (var corner in corners) normals = normals.With(corner.Normal);
        return new FaceGroup(triangles, normals, origin, corners.Min(c => Vector3.Dot(c.Normal, c.Position - origin)));
    }

    /// <summary>Conservative: may be true for a group that is only just turned away.</summary>
    public bool IsSeenFrom(Vector3 eye)
    {
        var toEye = eye - Origin;
        return Vector3.Dot(Vector3.Max(Normals.Min * toEye, Normals.Max * toEye), Vector3.One) > LowestPlane;
    }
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

        FaceGroup[] Append(Mesh mesh)
        {
            mesh.Vertices.CopyTo(vertices, vertexCount);
            var groups = GroupByDirection(mesh).ConvertAll(triangles =>
            {
                var part = new MeshPart(indexCount, triangles.Count * 3);
                foreach (var i in triangles)
                    for (var k = 0; k < 3; k++) indices[indexCount++] = vertexCount + mesh.Indices[i + k];
                return FaceGroup.Of(part, triangles.ConvertAll(i => mesh.Vertices[mesh.Indices[i]]));
            });
            vertexCount += mesh.VertexCount;
            return [.. groups];
        }
    }

    /// <summary>Where a mesh's triangles start, grouped by their direction. Neighbouring groups are often seen together.</summary>
    static List<List<int>> GroupByDirection(Mesh mesh) =>
    [
        .. Enumerable.Range(0, mesh.IndexCount / 3)
            .Select(i => i * 3)
            .GroupBy(i => Vector3.Round(mesh.Vertices[mesh.Indices[i]].Normal * 2))
            .OrderBy(group => group.Key.Y)
            .ThenBy(group => MathF.Atan2(group.Key.X, group.Key.Z))
            .Select(group => group.ToList()),
    ];

    static Vector3[] OccludersIn(Mesh mesh)
    {
        var corners = new List<Vector3>();
        for (var i = 0; i < mesh.IndexCount; i += 3)
            if (mesh.TriangleArea(i) >= SmallestOccluder)
                for (var k = i; k < i + 3; k++) corners.Add(mesh.Vertices[mesh.Indices[k]].Position);
        return [.. corners];
    }
}
