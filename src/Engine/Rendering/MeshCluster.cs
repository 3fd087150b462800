namespace Engine;

/// <summary>A region of a static mesh, with its triangles at every level of detail.</summary>
sealed record MeshCluster(Bounds Bounds, MeshPart[] Levels);

/// <summary>
/// Merges static meshes into one that draws in a single call, and still culls and simplifies each of its regions on its own.
/// </summary>
public sealed class StaticMeshBuilder
{
    /// <summary>The edge of a region in metres.</summary>
    const float RegionMetres = 6;

    /// <summary>A builder for each level of detail, by grid cell.</summary>
    readonly Dictionary<(int X, int Y, int Z), MeshBuilder[]> _regions = [];

    /// <summary>Appends a transformed copy of one submesh.</summary>
    public void Add(Mesh mesh, int part, in Matrix4x4 matrix)
    {
        foreach (var (shape, triangles) in mesh.ShapesOf(part))
        {
            var region = RegionAt(Vector3.Transform(mesh.Vertices[mesh.Indices[triangles.First]].Position, matrix));
            for (var level = 0; level < region.Length; level++) MeshDetail.Add(region[level], mesh, shape, triangles, matrix, level);
        }
    }

    /// <summary>Builds the mesh. Every region is finished by a function that takes its triangles and their level of detail.</summary>
    public Mesh Build(string name, Func<Mesh, int, Mesh> finish)
    {
        var meshes = _regions.Values.SelectMany(r => r.Select((builder, level) => (Mesh: builder.Build(name), Level: level))).ToArray();
        Parallel.For(0, meshes.Length, i => meshes[i].Mesh = finish(meshes[i].Mesh, meshes[i].Level));

        var vertices = new List<Vertex>();
        var indices = new List<int>();
        var clusters = new List<MeshCluster>();
        foreach (var levels in meshes.Chunk(MeshDetail.ToleranceMetres.Length))
            clusters.Add(new MeshCluster(levels[0].Mesh.Bounds, Array.ConvertAll(levels, l => Append(l.Mesh))));
        return new Mesh(name, [.. vertices], [.. indices]) { Clusters = [.. clusters] };

        MeshPart Append(Mesh mesh)
        {
            var firstVertex = vertices.Count;
            var first = indices.Count;
            vertices.AddRange(mesh.Vertices);
            foreach (var index in mesh.Indices) indices.Add(firstVertex + index);
            return new MeshPart(first, mesh.IndexCount);
        }
    }

    MeshBuilder[] RegionAt(Vector3 position)
    {
        var cell = Vector3.Round(position / RegionMetres);
        var key = ((int)cell.X, (int)cell.Y, (int)cell.Z);
        if (_regions.TryGetValue(key, out var region)) return region;
        return _regions[key] = [.. MeshDetail.ToleranceMetres.Select(_ => new MeshBuilder())];
    }
}
