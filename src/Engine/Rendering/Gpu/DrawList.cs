using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One instanced draw call: Count instances, starting at index First of the instance buffer.</summary>
struct DrawCall
{
    /// <summary>A value for <see cref="Part"/> that draws all submeshes at once.</summary>
    public const int Whole = -1;

    public Mesh Mesh;
    public int Part;
    public Material Material;
    public ValueStore? Own, Slot;
    public int First, Count;
    public float Distance;
}

/// <summary>
/// The draw calls of one render pass. Opaque instances are batched by mesh and material; transparent ones are sorted back to front and
/// merged only with identical neighbours.
/// </summary>
sealed class DrawList(BoneList bones, bool isForShadows = false)
{
    readonly record struct Look(Mesh Mesh, int Part, string Shader, bool TwoSided, ValueStore? Values);

    sealed class Batch(DrawCall call)
    {
        public DrawCall Call = call;
        public Instance[] Instances = new Instance[4];
        public int Count, Unused;
    }

    static readonly Comparison<DrawCall>
        FarFirst = (a, b) => a.Distance == b.Distance ? a.First.CompareTo(b.First) : b.Distance.CompareTo(a.Distance),
        NearFirst = (a, b) => a.Distance == b.Distance ? a.First.CompareTo(b.First) : a.Distance.CompareTo(b.Distance);

    readonly Dictionary<Look, Batch> _batches = [];
    readonly List<DrawCall> _single = [], _clear = [];
    Instance[] _loose = new Instance[64];
    int _looseCount;
    (Look Look, Batch? Batch) _last;

    public BoneList Bones => bones;
    public bool IsForShadows => isForShadows;

    /// <summary>In draw order, once <see cref="Finish"/> has run.</summary>
    public readonly List<DrawCall> Calls = [];
    public int FirstTransparent { get; private set; }

    public void Begin()
    {
        _single.Clear();
        _clear.Clear();
        Calls.Clear();
        _looseCount = FirstTransparent = 0;
        foreach (var (look, batch) in _batches)
        {
            batch.Unused = batch.Count > 0 ? 0 : batch.Unused + 1;
            batch.Count = 0;
            if (batch.Unused > 600) _batches.Remove(look);
        }
        _last = default;
    }

    /// <summary>Queues a draw and returns its instances for the caller to fill in.</summary>
    public Span<Instance> Add(Mesh mesh, int part, Material material, ValueStore? own, ValueStore? slot, float distance, int count = 1)
    {
        if (own is { IsApart: false }) own = null;
        if (slot is { IsApart: false }) slot = null;
        if (material.Blend != Blend.Opaque || own != null || slot != null)
        {
            var call = new DrawCall { Mesh = mesh, Part = part, Material = material, Own = own, Slot = slot, First = _looseCount, Count = count, Distance = distance };
            (material.Blend == Blend.Opaque ? _single : _clear).Add(call);
            return Room(ref _loose, ref _looseCount, count);
        }

        var look = new Look(mesh, part, material.Shader, material.TwoSided, material.Values.Count == 0 ? null : material.Values);
        if (_last.Batch == null || _last.Look != look)
        {
            if (!_batches.TryGetValue(look, out var batch)) _batches[look] = batch = new Batch(new DrawCall { Mesh = mesh, Part = part, Material = material });
            // The material that represented this batch in an earlier frame may have been changed since.
            if (batch.Count == 0) batch.Call.Material = material;
            _last = (look, batch);
        }
        ref var first = ref _last.Batch.Call.Distance;
        if (_last.Batch.Count == 0 || distance < first) first = distance;
        return Room(ref _last.Batch.Instances, ref _last.Batch.Count, count);
    }

    /// <summary>Sorts the calls and appends their instances to the frame's instance buffer.</summary>
    public void Finish(ref Instance[] all, ref int written)
    {
        foreach (var batch in _batches.Values)
        {
            if (batch.Count == 0) continue;
            batch.Instances.AsSpan(0, batch.Count).CopyTo(Room(ref all, ref written, batch.Count));
            Calls.Add(batch.Call with { First = written - batch.Count, Count = batch.Count });
        }
        foreach (var call in _single) Append(call, ref all, ref written);
        FirstTransparent = Calls.Count;
        // Opaque geometry goes front to back, so that the depth test rejects hidden pixels early.
        CollectionsMarshal.AsSpan(Calls).Sort(NearFirst);
        _clear.Sort(FarFirst);
        foreach (var call in _clear) Append(call, ref all, ref written);
    }

    void Append(DrawCall call, ref Instance[] all, ref int written)
    {
        _loose.AsSpan(call.First, call.Count).CopyTo(Room(ref all, ref written, call.Count));
        var calls = CollectionsMarshal.AsSpan(Calls);
        if (calls.Length > FirstTransparent && call.Own == null && call.Slot == null)
        {
            ref var last = ref calls[^1];
            if (last.Mesh == call.Mesh && last.Part == call.Part && last.Material == call.Material && last.Own == null && last.Slot == null)
            {
                last.Count += call.Count;
                return;
            }
        }
        Calls.Add(call with { First = written - call.Count });
    }

    static Span<Instance> Room(ref Instance[] instances, ref int used, int count)
    {
        if (used + count > instances.Length) Array.Resize(ref instances, Math.Max(used + count, instances.Length * 2));
        used += count;
        return instances.AsSpan(used - count, count);
    }
}
