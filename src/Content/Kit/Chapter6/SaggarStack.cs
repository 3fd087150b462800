using static Content.KilnShapes;

namespace Content;

public static class SaggarStackPiece
{
    public const float Radius = 1;
    const float SaggarHeight = 0.75f;

    /// <summary>A pile of the round clay boxes in which ware is fired, with a bowl on top. Its top cannot be walked on.</summary>
    public static SceneObject SaggarStack(this Kit kit, Vector3 at, int count) => kit.Put("SaggarStack", at, 0, o =>
    {
        o.Add(new HullCollider { Mesh = new MeshBuilder().Prism(10, Radius, count * SaggarHeight).Build("SaggarStack") });
        o.Add<DiveInObject>();
        kit.AddStaticMesh(o, m =>
        {
            for (var i = 0; i < count; i++)
            {
                m.At(m.RandomRange(-0.05f, 0.05f), i * SaggarHeight, m.RandomRange(-0.05f, 0.05f), new Vector3(0, i * 14, 0));
                m.Paper(Color.Lerp(kit.Palette.Clay, Porcelain, m.RandomRange(0.05f, 0.35f)))
                    .Lathe(10, new(Radius * 0.88f, 0), new(Radius * 0.97f, 0.15f), new(Radius * 0.97f, SaggarHeight));
                m.Lacquer(kit.Palette.Glaze).Lathe(10, new(Radius, SaggarHeight - 0.16f), new(Radius, SaggarHeight - 0.02f));
            }
            AddBowl(m.Lacquer(Porcelain, 0.15f).At(0, count * SaggarHeight, 0), Radius * 0.6f);
        });
    });
}
