namespace Engine;

/// <summary>
/// The parts of a mesh's index buffer that one draw call draws, nearest first. In a view, a mesh takes one for each combination of light
/// that it needs.
/// </summary>
sealed class IndexRanges(ShaderVariant light)
{
    const float OccluderMetres = 12;

    float[] _distances = new float[64];
    MeshPart[] _parts = new MeshPart[64];

    /// <summary>The number of indices in each range.</summary>
    public uint[] Lengths { get; private set; } = new uint[64];

    /// <summary>Each range's offset in bytes.</summary>
    public nint[] Offsets { get; private set; } = new nint[64];
    public int Count { get; private set; }
    public int Triangles { get; private set; }
    public float Nearest => _distances[0];
    public ShaderVariant Light => light;

    /// <summary>The number of ranges that a depth pass draws: in a view, those near enough to hide much of what is behind them.</summary>
    public int OccluderCount { get; private set; }

    /// <summary>Chooses a mesh's clusters, and their level of detail, for a draw list.</summary>
    public void Select(MeshCluster[] clusters, in Matrix4x4 matrix, DrawList list, in ViewPoint view)
    {
        Count = Triangles = OccluderCount = 0;
        // Only valid while the mesh stands upright.
        var eye = matrix.M22 > 0.9999f && !list.IsForShadows ? view.Eye.Position - matrix.Translation : new Vector3(float.NegativeInfinity);
        foreach (var cluster in clusters)
        {
            var bounds = cluster.Bounds.Transformed(matrix);
            if (!list.Frustum.Intersects(bounds) || (list.Lights?.LightOn(bounds, cluster.IsMatt) ?? light) != light) continue;
            var part = cluster.Levels[list.IsForShadows ? MeshDetail.ShadowLevel : view.LevelOf(bounds)].SeenFrom(eye);
            if (part.Count == 0 || list.Occlusion?.Hides(bounds) == true) continue;
            Add(part, Vector3.Distance(bounds.ClosestPoint(view.Eye.Position), view.Eye.Position));
        }
        if (!list.IsForShadows) Array.Sort(_distances, _parts, 0, Count);
        for (var i = 0; i < Count; i++)
        {
            if (list.IsForShadows || _distances[i] < OccluderMetres) OccluderCount++;
            Lengths[i] = (uint)_parts[i].Count;
            Offsets[i] = _parts[i].First * sizeof(int);
        }
    }

    void Add(MeshPart part, float distance)
    {
        if (Count == _parts.Length)
        {
            Array.Resize(ref _distances, Count * 2);
            Array.Resize(ref _parts, Count * 2);
            Lengths = new uint[Count * 2];
            Offsets = new nint[Count * 2];
        }
        _distances[Count] = distance;
        _parts[Count++] = part;
        Triangles += part.Count / 3;
    }
}
