using static Content.BasaltPiece;
using static Content.Kit;

namespace Content;

public static class NeedleEyePiece
{
    /// <summary>A natural arch of hanging basalt columns under a cap of snow. Its opening is 8 m wide and 11 m high.</summary>
    public static SceneObject NeedleEye(this Kit kit, Vector3 at) => kit.Put("NeedleEye", at, 0, o =>
    {
        const float HalfSpan = 4, Clearance = 11, HalfWidth = 8, Height = 23;
        foreach (var side in Sides)
            AddSolidBox(o, new Vector3(side * (HalfSpan + HalfWidth) / 2, Clearance / 2, 0),
                new Vector3(HalfWidth - HalfSpan, Clearance, 2));
        kit.AddStaticMesh(o, m =>
        {
            for (var i = 0; i <= 26; i++)
            {
                var x = (i / 13f - 1) * HalfWidth;
                var opening = 1 - MathF.Pow(MathF.Abs(x) / (HalfSpan + 0.5f), 2);
                var bottom = opening > 0 ? Clearance * MathF.Sqrt(opening) + m.RandomRange(0, 0.8f) : -Height;
                var top = Height - MathF.Abs(x - 2.5f) * 1.2f + m.RandomRange(-1.5f, 1);
                var z = Sides[i % 2] * 0.45f;
                AddColumn(m.Paper(kit.Palette.Stone * m.RandomRange(0.75f, 1.15f)), new(x, bottom, z), 0.72f, top - bottom, slant: 1.3f);
                m.Paper(Palette.Paper).Loft([Snowline(top - m.RandomRange(1, 3)), Snowline(top + 0.05f)]);

                Vector3[] Snowline(float y) => Array.ConvertAll(Hexagon(new(x, y, z), 0.75f), c => c + Vector3.UnitY * 1.3f * (c.X - x));
            }
        });
    });
}
