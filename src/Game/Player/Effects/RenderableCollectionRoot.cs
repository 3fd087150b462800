namespace Game;

/// <summary>Renderers that are shown and hidden together.</summary>
public sealed class RenderableCollectionRoot : Component
{
    public Renderer?[] _Renderers = [];

    public void SetRenderingOn(bool isRendering)
    {
        foreach (var renderer in _Renderers)
            if (renderer != null) renderer.ForcedOff = !isRendering;
    }
}
