using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One instanced draw call: Count instances, starting at index First of the instance buffer.</summary>
struct DrawCall
{
    /// <summary>A value for <see cref="Part"/> that draws all submeshes at once.</summary>
    public const int AllParts = -1;

    public Mesh Mesh;
    public int Part;
    public Material Material;
    public ValueStore? RendererValues, SlotValues;

    /// <summary>The index ranges to draw instead of a whole part.</summary>
    public IndexRanges? Ranges;
    public int First, Count;
    public float Distance;

    /// <summary>Dissolves near the camera.</summary>
    public bool FadesNear;
}

/// <summary>
/// The draw calls of one render pass. Opaque instances are batched by mesh and material; transparent ones are sorted back to front and
/// merged only with identical neighbours.
/// </summary>
sealed class DrawList(BoneList bones, bool isForShadows = false)
{
    /// <summary>Clusters outside of this volume are left out.</summary>
    public Frustum Frustum;

    /// <summary>What hides other things in this pass, if anything does.</summary>
    public OcclusionMap? Occlusion;

    /// <summary>The lights of this pass, if it has any.</summary>
    public LightSelection? Lights;

    const int EvictAfterFrames = 600;

    readonly record struct BatchKey(Mesh Mesh, int Part, string Shader, bool TwoSided, bool IsGimmick, ValueStore? Values);

    sealed class Batch(DrawCall call)
    {
        public DrawCall Call = call;
        public Instance[] Instances = new Instance[4];
        public int Count, UnusedFrames;
    }

    static readonly Comparison<DrawCall>
        BackToFront = (a, b) => a.Distance == b.Distance ? a.First.CompareTo(b.First) : b.Distance.CompareTo(a.Distance),
        FrontToBack = (a, b) => a.Distance == b.Distance ? a.First.CompareTo(b.First) : a.Distance.CompareTo(b.Distance);

    readonly Dictionary<BatchKey, Batch> _batches = [];
    readonly List<DrawCall> _unbatched = [], _transparent = [];
    Instance[] _unbatchedInstances = new Instance[64];
    int _unbatchedCount;
    (BatchKey Look, Batch? Batch) _last;

    public BoneList Bones => bones;
    public bool IsForShadows => isForShadows;

    /// <summary>In draw order, once <see cref="Finish"/> has run.</summary>
    public readonly List<DrawCall> Calls = [];
    public int FirstTransparent { get; private set; }

    /// <summary>Applies to the draws queued from now on.</summary>
    public bool FadesNear;

    public void Begin()
    {
        _unbatched.Clear();
        _transparent.Clear();
        Calls.Clear();
        _unbatchedCount = FirstTransparent = 0;
        foreach (var (key, batch) in _batches)
        {
            batch.UnusedFrames = batch.Count > 0 ? 0 : batch.UnusedFrames + 1;
            batch.Count = 0;
            if (batch.UnusedFrames > EvictAfterFrames) _batches.Remove(key);
        }
        _last = default;
    }

    /// <summary>Queues a draw and returns its instances for the caller to fill in.</summary>
    public Span<Instance> Add(
        Mesh mesh, int part, Material material, ValueStore? rendererValues, ValueStore? slotValues, float distance, int count = 1,
        IndexRanges? ranges = null)
    {
        if (rendererValues is { BreaksBatch: false }) rendererValues = null;
        if (slotValues is { BreaksBatch: false }) slotValues = null;
        if (material.Blend != Blend.Opaque || rendererValues != null || slotValues != null || ranges != null)
        {
            var call = new DrawCall
            {
                Mesh = mesh,
                Part = part,
                Material = material,
                RendererValues = rendererValues,
                SlotValues = slotValues,
                Ranges = ranges,
                First = _unbatchedCount,
                Count = count,
                Distance = distance,
                FadesNear = FadesNear,
            };
            (material.Blend == Blend.Opaque ? _unbatched : _transparent).Add(call);
            return Allocate(ref _unbatchedInstances, ref _unbatchedCount, count);
        }

        var values = material.Values.Count == 0 ? null : material.Values;
        var key = new BatchKey(mesh, part, material.Shader, material.TwoSided, material.IsGimmick, values);
        if (_last.Batch == null || _last.Look != key)
        {
            if (!_batches.TryGetValue(key, out var batch))
                _batches[key] = batch = new Batch(new DrawCall { Mesh = mesh, Part = part, Material = material });
            // The material that represented this batch in an earlier frame may have been changed since.
            if (batch.Count == 0) batch.Call.Material = material;
            _last = (key, batch);
        }
        ref var shared = ref _last.Batch.Call;
        var isFirst = _last.Batch.Count == 0;
        if (isFirst || distance < shared.Distance) shared.Distance = distance;
        shared.FadesNear = FadesNear || !isFirst && shared.FadesNear;
        return Allocate(ref _last.Batch.Instances, ref _last.Batch.Count, count);
    }

    /// <summary>Sorts the calls and appends their instances to the frame's instance buffer.</summary>
    public void Finish(ref Instance[] all, ref int written)
    {
        foreach (var batch in _batches.Values)
        {
            if (batch.Count == 0) continue;
            batch.Instances.AsSpan(0, batch.Count).CopyTo(Allocate(ref all, ref written, batch.Count));
            Calls.Add(batch.Call with { First = written - batch.Count, Count = batch.Count });
        }
        foreach (var call in _unbatched) Append(call, ref all, ref written);
        FirstTransparent = Calls.Count;
        // Opaque geometry goes front to back, so that the depth test rejects hidden pixels early.
        CollectionsMarshal.AsSpan(Calls).Sort(FrontToBack);
        _transparent.Sort(BackToFront);
        foreach (var call in _transparent) Append(call, ref all, ref written);
    }

    void Append(DrawCall call, ref Instance[] all, ref int written)
    {
        _unbatchedInstances.AsSpan(call.First, call.Count).CopyTo(Allocate(ref all, ref written, call.Count));
        var calls = CollectionsMarshal.AsSpan(Calls);
        if (calls.Length > FirstTransparent && call.RendererValues == null && call.SlotValues == null)
        {
            ref var last = ref calls[^1];
            if (last.Mesh == call.Mesh && last.Part == call.Part && last.Material == call.Material && last.FadesNear == call.FadesNear
                && last.RendererValues == null && last.SlotValues == null && last.Ranges == null && call.Ranges == null)
            {
                last.Count += call.Count;
                return;
            }
        }
        Calls.Add(call with { First = written - call.Count });
    }

    static Span<Instance> Allocate(ref Instance[] instances, ref int used, int count)
    {
        if (used + count > instances.Length) Array.Resize(ref instances, Math.Max(used + count, instances.Length * 2));
        used += count;
        return instances.AsSpan(used - count, count);
    }
}
