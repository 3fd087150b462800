namespace Engine;

/// <summary>
/// The layers of a picture, each over the one before: the world, menus that no wall hides,
/// the cover over the whole view, and what must be readable even when that cover is black.
/// </summary>
public enum Pass { World, Menus, Overlay, OnBlack }

/// <summary>
/// A component that draws something. The values "_Color", "_EmissionScale", "_Phase" (of a dissolve) and "_Flash" (of a hit, 0 to 1)
/// cost nothing extra; a renderer with any other value of its own is drawn apart from its equals.
/// </summary>
public abstract class Renderer : Component
{
    static readonly PerGame<List<Renderer>> Shown = new(() => []), Watched = new(() => []), Seen = new(() => []);

    readonly List<ValueStore?> _slots = [];
    int _index;
    bool _ownsMaterials;
    Action? _willDraw;
    private protected DrawnPose _motion;

    public Material[] Materials = [];
    public Pass Pass;
    public bool CastsShadow = true;

    /// <summary>
    /// What lets light through is drawn from far to near. This many metres closer than it is, it lies safely on what is behind it.
    /// </summary>
    public float Nearer;

    /// <summary>Hides it whatever its other switches say.</summary>
    public bool ForcedOff;

    /// <summary>Called in each step in which the player's view holds it, also when no picture is drawn.</summary>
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

    /// <summary>Values of this renderer alone; they go before those of its material.</summary>
    public ValueStore Values { get; } = new();

    public abstract Bounds WorldBounds { get; }
    public bool IsShown => IsActiveAndEnabled && !ForcedOff;

    /// <summary>Values of one material slot alone; they go before all others.</summary>
    public ValueStore SlotValues(int slot)
    {
        while (_slots.Count <= slot) _slots.Add(null);
        return _slots[slot] ??= new ValueStore();
    }

    public ValueStore? OwnSlotValues(int slot) => slot < _slots.Count ? _slots[slot] : null;

    /// <summary>Its first material as a copy of its own, so that changes reach no other renderer.</summary>
    public Material? OwnMaterial()
    {
        if (Materials.Length == 0) return null;
        if (!_ownsMaterials) Materials = [.. Materials.Select(m => m.Copy())];
        _ownsMaterials = true;
        return Materials[0];
    }

    /// <summary>All that are switched on, in no lasting order.</summary>
    internal static List<Renderer> All => Shown.Value;

    internal static void TellSeen(in Frustum view)
    {
        var seen = Seen.Value;
        foreach (var renderer in Watched.Value)
            if (renderer.IsShown && view.Sees(renderer.WorldBounds)) seen.Add(renderer);
        foreach (var renderer in seen) Log.Catch(renderer._willDraw);
        seen.Clear();
    }

    /// <summary>Remembers its place at the end of a step, for the pictures before the next.</summary>
    internal virtual void NoteMotion() => _motion.Note(Transform);

    /// <summary>Hands what it shows to a list.</summary>
    internal abstract void Draw(DrawList list, in ViewPoint view);

    protected override void OnEnable()
    {
        _index = All.Count;
        All.Add(this);
    }

    protected override void OnDisable()
    {
        var (all, last) = (All, All[^1]);
        all[_index] = last;
        last._index = _index;
        all.RemoveAt(all.Count - 1);
    }

    protected override void OnDestroy()
    {
        if (_willDraw != null) Watched.Value.Remove(this);
    }

    private protected float Depth(in ViewPoint view, Vector3 place) => Vector3.Dot(place - view.Eye.Position, view.Eye.Forward) - Nearer;

    private protected ref Instance Draw(DrawList list, in ViewPoint view, Mesh mesh, int slot, in Matrix4x4 place, Color? tint = null, bool isWhole = false)
    {
        var material = Materials[slot];
        var own = OwnSlotValues(slot);
        var distance = Depth(view, Vector3.Transform(mesh.Bounds.Center, place));
        ref var it = ref list.Add(mesh, isWhole ? DrawCall.Whole : Math.Min(slot, mesh.Parts.Length - 1), material, Values, own, distance)[0];
        it = Instance.Of(material, place);
        if (tint is { } color) it.Color *= color;
        Values.WriteTo(ref it);
        own?.WriteTo(ref it);
        return ref it;
    }
}
