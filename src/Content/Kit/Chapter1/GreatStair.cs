using static Content.Kit;

namespace Content;

public static class GreatStairPiece
{
    public const float Width = 6;

    /// <summary>Metres forward for each metre up.</summary>
    public const float Run = 2;

    const float StageHeight = 1.8f;

    /// <summary>
    /// A wide flight along +z, between stepped walls with jars on top. The height is a multiple of 1.8 m. Returns the grille that
    /// bars its foot.
    /// </summary>
    public static SceneObject GreatStair(this Kit kit, Vector3 at, float height)
    {
        const float StageLength = StageHeight * Run, WallWidth = 1.5f, Footing = 5;
        var stair = kit.Within("GreatStair", at);
        stair.Steps(new(0, 0, 0.6f), Width, height, tread: 0.2f * Run);
        stair.Floor(new(0, height, height * Run + 2.1f), Width, depth: 3);
        for (var i = 0; i < MathF.Round(height / StageHeight); i++)
            foreach (var side in Sides)
            {
                var top = new Vector3(side * (Width + WallWidth) / 2, (i + 1) * StageHeight + 0.6f, (i + 0.5f) * StageLength);
                var size = new Vector3(WallWidth, top.Y + Footing, StageLength);
                stair.Put("Wall", top - Vector3.UnitY * size.Y / 2, 0, o =>
                {
                    AddSolidBox(o, default, size);
                    stair.AddStaticMesh(o, m => AddStage(m, kit.Palette, size));
                });
                if (i % 2 == 0) stair.Jar(top - Vector3.UnitZ * 0.9f, height: 1.3f);
            }
        return stair.Grille(new(0, 0, 0.1f), Width);
    }

    static void AddStage(MeshBuilder m, Palette palette, Vector3 size)
    {
        m.Paper(Color.Lerp(palette.Stone, Color.White, 0.45f)).Box(size);
        m.Paper(palette.Clay).At(0, size.Y / 2 - 0.12f, 0).Box(new Vector3(size.X + 0.25f, 0.26f, size.Z + 0.25f), 0.05f);
        m.Lacquer(palette.Glaze).At(0, size.Y / 2 - 0.7f, 0).Box(new Vector3(size.X + 0.06f, 0.5f, size.Z + 0.06f));
        for (var y = size.Y / 2 - 1.4f; y > -size.Y / 2; y -= 0.9f)
            m.Paper(palette.Stone * 0.85f).At(0, y, 0).Box(new Vector3(size.X + 0.04f, 0.06f, size.Z + 0.04f));
    }
}
