using static Content.Kit;

namespace Content;

static class MillstonePiece
{
    /// <summary>A heavy stone drum, used as a weight. It cannot be grabbed.</summary>
    public static SceneObject Millstone(this Kit kit, Vector3 at, float mass, float height = 0.8f) =>
        kit.Put("Millstone", at + new Vector3(0, height / 2, 0), 0, o =>
        {
            o.Add(new Body { Mass = mass });
            AddSolidBox(o, Vector3.Zero, new Vector3(1.1f, height, 1.1f));
            kit.AddDynamicMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.8f).At(0, -height / 2, 0).Prism(14, 0.62f, height, 0.06f)
                    .Lacquer(Palette.Gold).At(0, height / 2, 0).Prism(6, 0.16f, 0.03f, 0.01f);
                SpiritShapes.AddRing(m.Lacquer(Palette.Ink).At(0, 0, 0), 0.61f, 0.12f, 0.04f, 14);
                m.Paper(kit.Palette.Stone * 0.6f);
                for (var i = 0; i < 7; i++)
                {
                    var yaw = i * 360f / 7;
                    m.At(Maths.Polar(yaw, 0.37f, height / 2), new Vector3(0, yaw, 0)).Box(new Vector3(0.05f, 0.03f, 0.36f), 0.01f);
                }
            });
        });
}
