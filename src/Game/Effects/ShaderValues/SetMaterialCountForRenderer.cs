namespace Game.Effect;

/// <summary>Changes how many material slots a renderer has, for instance to drop an overlay drawn by its last one.</summary>
public sealed class SetMaterialCountForRenderer : Component
{
    /// <summary>Fills added slots, and draws nothing.</summary>
    static readonly Material Empty = new("Empty", Color.Clear) { Shader = "Unlit", Blend = Blend.Transparent };

    public Renderer? _TargetRenderer;

    public static void ResizeMaterialArray(ref Material[] materials, int newSize)
    {
        var oldSize = materials.Length;
        if (newSize < 0 || oldSize == 0) return;
        Array.Resize(ref materials, newSize);
        for (var i = oldSize; i < newSize; i++) materials[i] = Empty;
    }

    public void SetMaterialCountTo(int newCount)
    {
        if (_TargetRenderer.Alive() is { } renderer) ResizeMaterialArray(ref renderer.Materials, newCount);
    }
}
