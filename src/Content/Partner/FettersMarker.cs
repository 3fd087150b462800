namespace Content;

/// <summary>A pointer that hovers over the fetters and shows through walls while they are hidden from the player.</summary>
static class FettersMarker
{
    static readonly Mesh Pointer = new MeshBuilder()
        .Paint(Palette.PaleGold).At(0, 0.9f, 0, new Vector3(180, 0, 0)).Cone(4, 0.16f, 0.34f)
        .At(0, 0.94f, 0).Cone(4, 0.16f, 0.14f)
        .Build("FettersMarker");

    public static FettersObstructionChecker Add(SceneObject fetters, Grabbable grabbable)
    {
        var marker = fetters.Child("Marker", m => m.SetActive(false));
        marker.AddShadowlessMesh(Pointer, Surfaces.UnlitTransparent(Color.White.WithAlpha(0.9f)), Pass.Menus);
        marker.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 120, 0) });
        return fetters.Add(new FettersObstructionChecker
        {
            _Grabbable = grabbable,
            _RaycastOffset = Vector3.UnitY * 0.3f,
            _LayerMask = Layers.Mask("Default"),
            _ObstructionEffectRoot = marker,
        });
    }
}
