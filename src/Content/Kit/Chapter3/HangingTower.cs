namespace Content;

public static class HangingTowerPiece
{
    /// <summary>A small isle in the sky with a pagoda that hangs from it, tip down. Scenery only; the position is the isle's top.</summary>
    public static SceneObject HangingTower(this Kit kit, Vector3 at, float width, int floors = 4) => kit.Put("HangingTower", at, 0, o =>
    {
        kit.AddStaticMesh(o, m => _ = new IsleShape(m, kit.Palette, width * 1.7f, width * 1.7f).Build());
        var tower = o.Child("Tower", t =>
        {
            t.Transform.LocalPosition = -Vector3.UnitY * width * 0.3f;
            t.Transform.LocalEuler = new Vector3(180, 0, 0);
        });
        kit.AddStaticMesh(tower, m => PagodaPiece.AddPagoda(m, kit.Palette, width, floors));
    });
}
