using static Content.FigureBones;
using static Content.FigureMeshBuilder;
using static Content.SkinWeights;

namespace Content;

/// <summary>A man's clothes below the neck: stiff shoulders, a long coat that is open in front, and trousers in boots.</summary>
static class FigureCoat
{
    const int Folds = 18;

    public static void Add(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        AddTails(mesh, outfit);
        foreach (var side in FigureSide.Both)
        {
            AddShoulder(mesh, outfit, side);
            AddTrouserLeg(mesh, outfit, side);
        }
    }

    /// <summary>The coat from the sash down, with a lining that shows from the front.</summary>
    static void AddTails(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        const float Thickness = 0.006f, BandHeight = 0.04f;
        var hem = HipHeight - outfit.SkirtLength;
        mesh.Add(FigureBody.SkirtSkin, FigureSurface.Cloth, m =>
        {
            Drape(m.Paint(outfit.Robe), 0, 0.9f, 0.81f, FigureBody.KneeY, hem + BandHeight);
            Drape(m.Paint(outfit.Trim), 0, hem + BandHeight, hem);
            Drape(m.Paint(outfit.Ribbon), Thickness, 0.9f, 0.81f, FigureBody.KneeY, hem);
        }, smooth: false);

        static void Drape(MeshBuilder m, float inset, params float[] heights)
        {
            foreach (var (upper, lower) in heights.Zip(heights.Skip(1)))
                for (var i = 0; i < Folds; i++)
                    m.Face(At(i, upper), At(i, lower), At(i + 1, lower)).Face(At(i, upper), At(i + 1, lower), At(i + 1, upper));

            Vector3 At(int fold, float y)
            {
                var drop = 0.9f - y;
                var opening = 34 + 90 * drop;
                var radius = 0.106f + 0.145f * MathF.Pow(drop, 0.55f) + (fold % 2 == 0 ? 0.014f : -0.014f) * drop - inset;
                return Maths.Polar(Maths.Lerp(opening, 360 - opening, fold / (float)Folds), radius) * new Vector3(1, 0, 0.9f)
                    + Vector3.UnitY * y;
            }
        }
    }

    /// <summary>A wing that juts out over the arm and gives way to it.</summary>
    static void AddShoulder(FigureMeshBuilder mesh, FigureOutfit outfit, FigureSide side)
    {
        mesh.Add(p => new SkinWeights(Torso, side.Arm, 0.3f * Maths.InverseLerp(0.1f, 0.2f, MathF.Abs(p.X))), FigureSurface.Cloth, m =>
        {
            Shell(m.Paint(outfit.Robe), Rib(0.04f, 1.262f, 0.06f), Rib(0.09f, 1.268f, 0.088f), Rib(0.15f, 1.264f, 0.1f),
                Rib(0.2f, 1.262f, 0.094f));
            Shell(m.Paint(outfit.Trim), Rib(0.2f, 1.262f, 0.094f), Rib(0.225f, 1.266f, 0.085f), Rib(0.226f, 1.266f, 0));
        });

        Vector3[] Rib(float x, float y, float halfDepth) =>
            [.. Ellipse(default, 0.012f, halfDepth, 8).Select(p => new Vector3(x * side.X, y + p.X - 5 * p.Z * p.Z, p.Z))];
    }

    static void AddTrouserLeg(FigureMeshBuilder mesh, FigureOutfit outfit, FigureSide side)
    {
        mesh.Add(Hanging(0.035f, Hips, side.Thigh, side.Shin, side.Foot), FigureSurface.Leg, m =>
        {
            Shell(m.Paint(outfit.Skirt), Ring(0.86f, 0.05f), Ring(0.76f, 0.07f), Ring(0.6f, 0.073f), Ring(0.455f, 0.07f),
                Ring(0.42f, 0.07f), Ring(0.385f, 0.071f), Ring(0.3f, 0.072f), Ring(0.27f, 0.045f));
            Shell(m.Paint(outfit.Trim), Ring(0.295f, 0.04f), Ring(0.295f, 0.053f), Ring(0.265f, 0.05f));
            Shell(m.Paint(outfit.Shoes), Ring(0.265f, 0.049f), Ring(0.12f, 0.035f), Ring(0.04f, 0.036f));
        });

        Vector3[] Ring(float y, float radius) => Ellipse(new(HipOffset * side.X, y, 0), radius, radius, 8);
    }
}
