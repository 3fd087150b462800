using static Content.Kit;

namespace Content;

public static class RisingRidgePiece
{
    /// <summary>
    /// A causeway along +Z, centred on the position, that rises out of the mist when activated. It then rebuilds the navigation mesh of
    /// <paramref name="surface"/>.
    /// </summary>
    public static SceneObject RisingRidge(this Kit kit, Vector3 at, float length, SceneObject surface) => kit.Put("RisingRidge", at, 0, o =>
    {
        const float Width = 3.4f, Depth = 12, RiseSeconds = 2;
        var columns = o.Child("Columns", c => c.Transform.LocalPosition = Vector3.UnitY * -Depth);
        kit.AddDynamicMesh(columns, m => BasaltPiece.AddHoneycomb(m, kit.Palette, Width, length, edgeDepth: 2 * Depth));
        var deck = o.Child("Deck", d =>
        {
            d.SetActive(false);
            d.Tag = Const.TagGround;
            AddSolidBox(d, Vector3.UnitY * -0.15f, new Vector3(Width, 0.3f, length));
        });
        GimmickParts.AddOnOffStateMachine(o, off: [], on:
        [
            PlaySound(o, "SE_MAP_RIDGE_RISE"), MoveLocal(columns, Vector3.Zero, RiseSeconds),
            new ActivateObject { Object = deck }, new NavMeshBake { Target = surface },
        ]);
    });
}
