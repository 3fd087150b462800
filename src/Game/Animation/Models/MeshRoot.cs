namespace Game;

/// <summary>Shows or hides all renderers of a model.</summary>
public sealed class MeshRoot : Component
{
    public void SetRenderersVisible(bool visible)
    {
        foreach (var renderer in Object.GetAll<Renderer>()) renderer.ForcedOff = !visible;
    }
}
