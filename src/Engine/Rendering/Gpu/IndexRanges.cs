namespace Engine;

/// <summary>The parts of a mesh's index buffer that one draw call draws, nearest first.</summary>
sealed class IndexRanges(ShaderVariant light)
{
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

    public void Clear() => Count = Triangles = 0;

    public void Add(MeshPart part, float distance)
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

    public void Finish(bool isForShadows)
    {
        if (!isForShadows) Array.Sort(_distances, _parts, 0, Count);
        for (var i = 0; i < Count; i++)
        {
            Lengths[i] = (uint)_parts[i].Count;
            Offsets[i] = _parts[i].First * sizeof(int);
        }
    }
}
