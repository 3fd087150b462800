using static Content.Kit;

namespace Content;

static class PondPiece
{
    /// <summary>A round pond with a rim of stones.</summary>
    public static SceneObject Pond(this Kit kit, Vector3 at, float radius = 1.9f) => kit.Put("Pond", at, 0, o =>
    {
        const float WaterLevel = 0.24f;
        AddSolidBox(o, new Vector3(0, WaterLevel / 2, 0), new Vector3(radius * 1.9f, WaterLevel, radius * 1.9f));
        const int Stones = 12;
        for (var i = 0; i < Stones; i++)
            o.Child("Stone", s =>
            {
                s.Transform.LocalRotation = Maths.Euler(0, i * 360f / Stones, 0);
                s.Transform.LocalPosition = s.Transform.LocalRotation.Forward() * radius;
                AddSolidBox(s, new Vector3(0, 0.17f, 0), new Vector3(radius * 0.55f, 0.34f, 0.3f));
            });
        kit.AddStaticMesh(o, m => AddWater(m, kit.Palette, radius, WaterLevel, Color.Hex("#5FA6B8")));
    });

    internal static void AddWater(MeshBuilder m, Palette palette, float radius, float level, Color water)
    {
        m.Lacquer(water, 0.25f).Prism(18, radius, level).Paper(palette.Stone * 0.8f);
        for (var i = 0; i < 14; i++)
        {
            var position = Maths.Polar(i * 360f / 14 + m.RandomRange(-6, 6), radius, level * 0.55f);
            m.At(position, new Vector3(m.RandomRange(-12, 12), m.RandomRange(0, 360), 0))
                .Sphere(radius * m.RandomRange(0.15f, 0.24f), 7, 0.1f);
        }
    }
}
