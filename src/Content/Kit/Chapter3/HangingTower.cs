using static Content.Kit;

namespace Content;

public static class HangingTowerPiece
{
    /// <summary>A pagoda that hangs tip down from chains that end in the sky. Scenery only; the position is the top of its base.</summary>
    public static void HangingTower(this Kit kit, Vector3 at, float width, int floors = 4)
    {
        var scenery = kit.Shadowless();
        scenery.AddStaticMesh(scenery.Put("HangingTower", at, 0, o => o.Transform.LocalEuler = new Vector3(180, at.X * 7, 0)), m =>
        {
            m.Lacquer(kit.Palette.Glaze)
                .Lathe(8, new(width * 0.3f, -width * 0.4f), new(width * 0.95f, -width * 0.2f), new(width * 0.8f, 0));
            m.Paper(Palette.Ink);
            foreach (var side in Sides) m.Tube([new(side * width * 0.7f, 0, 0), new(0, -width * 1.6f, 0), new(0, -120, 0)], 0.1f, 4);
            PagodaPiece.AddPagoda(m, kit.Palette, width, floors);
        });
    }
}
