namespace Game.Effect;

/// <summary>Gives renderers a clipping plane, so that they can emerge from a portal. What lies behind the plane is cut away.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class ObjectRingController : Component
{
    public List<Renderer?> _RendererList = [];

    Transform? _followedPlane;

    /// <summary>Enables clipping at an object's position, facing along its forward axis.</summary>
    public void SetupClippingData(Transform? clippingPlane, bool updateEveryFrame)
    {
        _followedPlane = updateEveryFrame ? clippingPlane : null;
        ClipAt(clippingPlane);
    }

    public void SetClippingActive(bool enabled)
    {
        foreach (var renderer in _RendererList) renderer.Alive()?.Values.SetKeyword("_EnableObjectRingClipping", enabled);
    }

    public void SetPropertyBlock(Vector3 direction, Vector3 center, bool enabled)
    {
        foreach (var renderer in _RendererList)
        {
            renderer.Alive()?.Values.Set("_ObjectRingClippingDirection", new Vector4(direction, 0));
            renderer.Alive()?.Values.Set("_ObjectRingClippingCenter", new Vector4(center, 0));
        }
        SetClippingActive(enabled);
    }

    protected override void LateStep() => ClipAt(_followedPlane);

    void ClipAt(Transform? plane)
    {
        if (plane.Alive() is { } alive) SetPropertyBlock(alive.Forward, alive.Position, enabled: true);
    }
}
