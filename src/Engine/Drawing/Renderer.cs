namespace Engine;

/// <summary>A component that draws something in the world.</summary>
public abstract class Renderer : Component
{
    readonly List<ValueStore?> _slots = [];

    public Material[] Materials = [];

    /// <summary>Hides it whatever its other switches say.</summary>
    public bool ForcedOff;

    /// <summary>Values of this renderer alone; they go before those of its material.</summary>
    public ValueStore Values { get; } = new();

    /// <summary>Values of one material slot alone; they go before all others.</summary>
    public ValueStore SlotValues(int slot)
    {
        while (_slots.Count <= slot) _slots.Add(null);
        return _slots[slot] ??= new ValueStore();
    }

    public ValueStore? OwnSlotValues(int slot) => slot < _slots.Count ? _slots[slot] : null;

    public abstract Bounds WorldBounds { get; }
    public bool IsShown => IsActiveAndEnabled && !ForcedOff;
}

/// <summary>Draws a mesh at the place of its object.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    public override Bounds WorldBounds => Mesh?.Bounds.Through(Transform.Matrix) ?? Bounds.Around(Transform.Position, Vector3.Zero);
}
