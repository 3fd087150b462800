namespace Engine;

/// <summary>
/// The layers of a picture, each over the one before: the world, menus that no wall hides,
/// the cover over the whole view, and what must be readable even when that cover is black.
/// </summary>
public enum Pass { World, Menus, Overlay, OnBlack }

/// <summary>
/// A component that draws something. The values "_Color", "_Emission", "_Phase" (dissolve, 0 to 1) and "_Flash" (a hit, 0 to 1)
/// cost nothing extra; a renderer with any other value of its own is drawn apart from its equals.
/// </summary>
public abstract class Renderer : Component
{
    internal static readonly PerGame<List<Renderer>> All = new(() => []);
    static readonly PerGame<List<Renderer>> Seen = new(() => []);

    readonly List<ValueStore?> _slots = [];
    int _index;
    bool _ownsMaterials;

    public Material[] Materials = [];
    public Pass Pass;
    public bool CastsShadow = true;

    /// <summary>Hides it whatever its other switches say.</summary>
    public bool ForcedOff;

    /// <summary>Called in each step in which the player's view holds it, also when no picture is drawn.</summary>
    public event Action? WillDraw;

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

    protected override void OnEnable()
    {
        _index = All.Value.Count;
        All.Value.Add(this);
    }

    protected override void OnDisable()
    {
        var all = All.Value;
        var last = all[^1];
        (all[_index], last._index) = (last, _index);
        all.RemoveAt(all.Count - 1);
    }

    internal static void TellSeen(in Frustum view)
    {
        var (all, seen) = (All.Value, Seen.Value);
        foreach (var renderer in all)
            if (renderer.WillDraw != null && !renderer.ForcedOff && view.Sees(renderer.WorldBounds)) seen.Add(renderer);
        foreach (var renderer in seen) renderer.WillDraw?.Invoke();
        seen.Clear();
    }
}

/// <summary>Draws a mesh at the place of its object. With more materials than the mesh has parts, the rest cover its last part.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    public override Bounds WorldBounds => Mesh?.Bounds.Through(Transform.Matrix) ?? Bounds.Around(Transform.Position, Vector3.Zero);
}

/// <summary>A mesh on a bone.</summary>
public readonly record struct ModelPart(Mesh Mesh, Transform Bone, int Slot = 0);

/// <summary>Draws the rigid parts of a character that are never named, recoloured or hidden apart.</summary>
public sealed class ModelRenderer : Renderer
{
    public List<ModelPart> Parts { get; } = [];

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var part in Parts) bounds = bounds.With(part.Mesh.Bounds.Through(part.Bone.Matrix));
            return bounds.IsEmpty ? Bounds.Around(Transform.Position, Vector3.Zero) : bounds;
        }
    }
}
