namespace Engine;

/// <summary>
/// Render passes in draw order: the world, menus (never occluded by the world), the full-screen overlay, and UI that must stay readable
/// when the overlay is black.
/// </summary>
public enum Pass { World, Menus, Overlay, OnBlack }

/// <summary>
/// Base class of components that draw. The shader values "_Color", "_EmissionScale", "_Phase" (dissolve) and "_Flash" (hit, 0 to 1) are
/// instanced; setting any other value on a renderer gives it a draw call of its own.
/// </summary>
public abstract class Renderer : Component
{
    static readonly PerGame<List<Renderer>> EnabledRenderers = new(() => []), Watched = new(() => []), Seen = new(() => []);

    /// <summary>Enabled renderers that moved since their pose was last recorded, or are still coming to rest.</summary>
    static readonly PerGame<HashSet<Renderer>> Moving = new(() => []);

    readonly List<ValueStore?> _slots = [];
    int _index = -1;
    bool _ownsMaterials, _isMoving;
    Action? _willDraw;
    private protected InterpolatedPose _pose;

    public Material[] Materials = [];
    public Pass Pass;
    public bool CastsShadow = true;

    /// <summary>Transparency sorting treats it as this many metres closer, to keep it on top of a surface just behind it.</summary>
    public float SortBias;

    /// <summary>Hides it regardless of whether it is enabled.</summary>
    public bool ForcedOff;

    /// <summary>Whether the parts of it that are nearer than <see cref="Camera.FadeDistance"/> dissolve.</summary>
    public bool FadesNearCamera;

    /// <summary>Raised in every step in which it is inside the main camera's frustum, even if no frame is rendered.</summary>
    public event Action? WillDraw
    {
        add
        {
            if (_willDraw == null) Watched.Value.Add(this);
            _willDraw += value;
        }
        remove
        {
            _willDraw -= value;
            if (_willDraw == null) Watched.Value.Remove(this);
        }
    }

    /// <summary>Per-renderer shader values, which override the material's.</summary>
    public ValueStore Values { get; } = new();

    public abstract Bounds WorldBounds { get; }
    public bool IsShown => IsActiveAndEnabled && !ForcedOff;

    /// <summary>Shader values for one material slot, which override all others.</summary>
    public ValueStore SlotValues(int slot)
    {
        while (_slots.Count <= slot) _slots.Add(null);
        return _slots[slot] ??= new ValueStore();
    }

    public ValueStore? OwnSlotValues(int slot) => slot < _slots.Count ? _slots[slot] : null;

    /// <summary>Copies its materials on first use and returns the first, so that changes affect no other renderer.</summary>
    public Material? OwnMaterial()
    {
        if (Materials.Length == 0) return null;
        if (!_ownsMaterials) Materials = [.. Materials.Select(m => m.Copy())];
        _ownsMaterials = true;
        return Materials[0];
    }

    /// <summary>All enabled renderers, in no stable order.</summary>
    internal static List<Renderer> All => EnabledRenderers.Value;

    internal static void RaiseWillDraw(in Frustum view)
    {
        var seen = Seen.Value;
        foreach (var renderer in Watched.Value)
            if (renderer.IsShown && view.Intersects(renderer.WorldBounds)) seen.Add(renderer);
        foreach (var renderer in seen) Log.Catch(renderer._willDraw);
        seen.Clear();
    }

    /// <summary>Whether its shadow stays the same from frame to frame.</summary>
    internal virtual bool CastsStaticShadow => false;

    /// <summary>Adds the faces that can hide other things.</summary>
    internal virtual void AddTo(OcclusionMap occlusion, in Frustum view) { }

    /// <summary>Records the poses of all moving renderers at the end of a step, for render interpolation.</summary>
    internal static void RecordPoses()
    {
        InterpolatedPose.NextStep();
        foreach (var renderer in Moving.Value)
            if (renderer.RecordPose()) renderer.StopMoving();
    }

    /// <summary>Returns whether it has come to rest, and needn't be recorded until its transform moves.</summary>
    private protected virtual bool RecordPose()
    {
        _pose.Record(Transform);
        return _pose.HasStopped;
    }

    /// <summary>It appears where it is now, without coming from where it was last shown.</summary>
    private protected virtual void ForgetPose() => _pose = default;

    /// <summary>Whether it draws skinned meshes.</summary>
    internal virtual bool HasBones => false;

    /// <summary>The meshes that it draws, except those that change all the time.</summary>
    internal virtual IEnumerable<Mesh> Meshes => [];

    /// <summary>Adds its draw calls to the list.</summary>
    internal abstract void Draw(DrawList list, in ViewPoint view);

    internal override void OnAttached() => Transform.Moved += OnMoved;

    protected override void OnEnable()
    {
        _index = All.Count;
        All.Add(this);
        ForgetPose();
        OnMoved();
    }

    protected override void OnDisable()
    {
        var all = All;
        var last = All[^1];
        all[_index] = last;
        last._index = _index;
        all.RemoveAt(all.Count - 1);
        _index = -1;
        StopMoving();
    }

    void OnMoved()
    {
        if (!_isMoving && _index >= 0) _isMoving = Moving.Value.Add(this);
    }

    void StopMoving()
    {
        if (_isMoving) Moving.Value.Remove(this);
        _isMoving = false;
    }

    internal override void OnDetached()
    {
        Transform.Moved -= OnMoved;
        if (_willDraw != null) Watched.Value.Remove(this);
    }

    private protected float SortDepth(in ViewPoint view, Vector3 position) =>
        Vector3.Dot(position - view.Eye.Position, view.Eye.Forward) - SortBias;

    private protected ref Instance Draw(
        DrawList list, in ViewPoint view, Mesh mesh, int slot, in Matrix4x4 matrix, Color? tint = null, bool allParts = false,
        IndexRanges? ranges = null)
    {
        var material = Materials[slot];
        var slotValues = OwnSlotValues(slot);
        var distance = ranges?.Nearest ?? SortDepth(view, Vector3.Transform(mesh.Bounds.Center, matrix));
        var part = allParts ? DrawCall.AllParts : Math.Min(slot, mesh.Parts.Length - 1);
        ref var instance = ref list.Add(mesh, part, material, Values, slotValues, distance, ranges: ranges)[0];
        instance = Instance.Of(material, matrix);
        if (tint is { } color) instance.Color *= color;
        Values.WriteTo(ref instance);
        slotValues?.WriteTo(ref instance);
        return ref instance;
    }
}
