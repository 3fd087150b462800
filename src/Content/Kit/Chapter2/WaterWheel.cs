using static Content.Kit;

namespace Content;

public static class WaterWheelPiece
{
    /// <summary>A wheel that turns about the x axis and lifts water in jars. The position is its hub.</summary>
    public static void WaterWheel(this Kit kit, Vector3 at, float radius)
    {
        const int Spokes = 12;
        const float HalfWidth = 0.9f;
        kit.Put("WaterWheel", at, 0, o =>
        {
            o.Add(new ConstantRotation { DegreesPerSecond = new Vector3(5, 0, 0) });
            kit.AddDynamicMesh(o, m =>
            {
                m.Lacquer(Palette.Gold).At(1.6f, 0, 0, new Vector3(0, 0, 90)).Prism(10, 1.1f, 3.2f, 0.1f);
                for (var i = 0; i < Spokes; i++)
                {
                    m.From(default, new Vector3(i * 360f / Spokes, 0, 0));
                    foreach (var side in Sides)
                    {
                        m.Paper(Palette.Wood * 1.2f).At(side * HalfWidth, radius / 2, 0).Box(new Vector3(0.24f, radius, 0.34f));
                        foreach (var ring in (ReadOnlySpan<float>)[0.6f, 0.96f])
                            m.At(side * HalfWidth, radius * ring, 0)
                                .Box(new Vector3(0.3f, 0.4f, MathF.Tau * radius * ring / Spokes * 1.03f));
                    }

                    JarPiece.AddJar(m.At(0, radius, -1, -FaceFront), kit.Palette, height: 2.2f);
                    m.Paper(kit.Palette.Light, 0.8f).At(0, radius * 0.6f, 0).Sphere(0.34f, 6);
                }
            }).CastsShadow = false;
        });
        kit.AddShell(at, 0, m =>
        {
            foreach (var side in Sides)
                m.Paper(kit.Palette.Stone * 0.8f).At(side * 2, 0, 0).Lathe(6, new(1.3f, -radius - 2), new(0.6f, -1), new(0.9f, 0.8f));
        });
    }
}
