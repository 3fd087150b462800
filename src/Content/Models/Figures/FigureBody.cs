using static Content.FigureBones;
using static Content.FigureMeshBuilder;
using static Content.SkinWeights;

namespace Content;

/// <summary>The shapes of a figure from the neck down.</summary>
static class FigureBody
{
    const float ChestDepthRatio = 0.8f;
    const int Pleats = 16;

    /// <summary>The height at which the lower half of a skirt panel begins. A skirt needs a ring of vertices there.</summary>
    public static readonly float KneeY = FigureSkeleton.PositionOf(SkirtHem[0]).Y;

    /// <summary>The robe's half width by height.</summary>
    static readonly Curve Chest =
        Curve.Through((0.86f, 0.096f), (0.95f, 0.088f), (1.08f, 0.108f), (1.19f, 0.115f), (1.235f, 0.092f), (1.268f, 0.036f));

    public static void Add(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        AddTorso(mesh, outfit);
        if (outfit.IsMan) FigureCoat.Add(mesh, outfit);
        else AddSkirt(mesh, outfit);
        foreach (var side in FigureSide.Both)
        {
            AddArm(mesh, outfit, side);
            AddHand(mesh, outfit, side);
            if (!outfit.IsMan) AddLeg(mesh, outfit, side);
            AddShoe(mesh, outfit, side);
        }
    }

    static void AddTorso(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        mesh.Add(p => new SkinWeights(Neck, Head, Maths.InverseLerp(1.27f, 1.33f, p.Y)), FigureSurface.Skin,
            m => Shell(m.Paint(outfit.Skin * 0.93f), Ellipse(new(0, 1.34f, 0), 0.032f, 0.032f), Ellipse(new(0, 1.24f, 0), 0.032f, 0.032f)));

        float[] heights = [1.268f, 1.255f, 1.235f, 1.19f, 1.13f, 1.07f, 1.01f, 0.95f];
        mesh.Add(Skin, FigureSurface.Cloth, m => Shell(m.Paint(outfit.Robe), [.. heights.Select(y => Girth(y, 0))]));
        mesh.Add(Skin, FigureSurface.Cloth, m =>
        {
            // The collar crosses left over right.
            m.Paint(outfit.Collar).Tube(
                [Front(0, 1.16f), Front(0.028f, 1.21f), Front(0.044f, 1.245f), new(0.042f, 1.268f, -0.01f), new(0, 1.275f, -0.04f),
                    new(-0.042f, 1.268f, -0.01f), Front(-0.044f, 1.245f), Front(-0.028f, 1.21f), Front(0, 1.16f), Front(0.035f, 1.08f),
                    Front(0.06f, 0.99f)], 0.011f);
            Shell(m.Paint(outfit.Sash), Girth(1, 0), Girth(0.995f, 0.011f), Girth(0.95f, 0.016f), Girth(0.895f, 0.016f), Girth(0.89f, 0));
            m.Paint(outfit.Ribbon).Tube(Girth(0.945f, 0.017f), 0.005f, sides: 3, closed: true);
        });
        if (outfit.IsMan) return;

        mesh.Add(Rigid(Spine), FigureSurface.Cloth, m => AddBow(m.Paint(outfit.Sash), new(0, 0.95f, -0.105f), 0.12f), smooth: false);
        mesh.Add(Rigid(Torso), FigureSurface.Heart, m => AddKnot(m.Paint(outfit.Ribbon), Front(0, 1.125f) + Vector3.UnitZ * 0.014f));

        static SkinWeights Skin(Vector3 p) => p.Y > 0.96f
            ? new SkinWeights(Spine, Torso, Maths.InverseLerp(0.96f, 1.08f, p.Y))
            : new SkinWeights(Hips, Spine, Maths.InverseLerp(0.86f, 0.96f, p.Y));

        static Vector3[] Girth(float y, float ease) =>
            Ellipse(Vector3.UnitY * y, Chest.At(y) + ease, Chest.At(y) * ChestDepthRatio + ease, 12);

        static Vector3 Front(float x, float y) => new(x, y, MathF.Sqrt(Chest.At(y) * Chest.At(y) - x * x) * ChestDepthRatio);
    }

    static void AddBow(MeshBuilder m, Vector3 at, float size)
    {
        m.At(at).Box(new Vector3(0.35f, 0.45f, 0.35f) * size, 0.1f * size);
        foreach (var side in FigureSide.Both)
            m.At(at, new Vector3(0, 0, -78 * side.X), size).Loft(
                [Wing(0, 0.12f, 0.08f), Wing(0.8f, 0.45f, 0.18f), Wing(1.05f, 0.38f, 0.06f)]);

        static Vector3[] Wing(float along, float halfWidth, float halfDepth) =>
            [.. Enumerable.Reverse(Ellipse(Vector3.UnitY * along, halfWidth, halfDepth, 6))];
    }

    /// <summary>A cord tied in three loops round a bead.</summary>
    static void AddKnot(MeshBuilder m, Vector3 at)
    {
        m.At(at).Sphere(0.017f);
        var loop = Array.ConvertAll(Ellipse(default, 0.014f, 0.021f, 8), p => new Vector3(p.X, p.Z + 0.026f, 0));
        for (var roll = 60; roll < 360; roll += 120)
            m.At(at, new Vector3(0, 0, roll)).Tube(loop, 0.0055f, sides: 4, closed: true);
    }

    static void AddSkirt(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        var hem = HipHeight - outfit.SkirtLength;
        mesh.Add(SkirtSkin, FigureSurface.Cloth, m =>
        {
            Shell(m.Paint(outfit.Skirt), Ring(0.9f), Ring(0.81f), Ring(KneeY), Ring(hem + 0.055f));
            Shell(m.Paint(outfit.Trim), Ring(hem + 0.055f), Ring(hem + 0.035f));
            Shell(m.Paint(outfit.Skirt), Ring(hem + 0.035f), Ring(hem));
        }, smooth: false);

        static Vector3[] Ring(float y) => Around(2 * Pleats, (i, direction) =>
        {
            var drop = 0.9f - y;
            var radius = 0.1f + 0.2f * MathF.Pow(drop, 0.62f) + (i % 2 == 0 ? 0.02f : -0.02f) * drop;
            return direction * new Vector3(radius, 0, radius - 0.02f) + Vector3.UnitY * y;
        });
    }

    /// <summary>Weights for cloth around the legs. Below the hips, a vertex lies between two panels.</summary>
    public static SkinWeights SkirtSkin(Vector3 p)
    {
        var panel = Maths.Repeat(MathF.Atan2(p.X, p.Z) / MathF.Tau * Skirt.Length - 0.5f, Skirt.Length);
        if (p.Y > HipHeight) return new SkinWeights(Hips, Hips, 0);
        var bones = p.Y > KneeY - 0.001f ? Skirt : SkirtHem;
        return new SkinWeights(bones[(int)panel % bones.Length], bones[((int)panel + 1) % bones.Length], panel % 1);
    }

    static void AddArm(FigureMeshBuilder mesh, FigureOutfit outfit, FigureSide side)
    {
        var surface = side == FigureSide.Left ? FigureSurface.LeftArm : FigureSurface.Cloth;
        var shoulder = FigureSkeleton.PositionOf(side.Arm);
        var cuff = outfit.HasHangingSleeves ? 0.056f : 0.032f;
        var limb = Hanging(0.04f, side.Shoulder, side.Arm, side.Forearm);
        mesh.Add(limb, surface, m =>
        {
            Shell(m.Paint(outfit.Robe), Ring(-0.04f, 0), Ring(-0.028f, 0.028f), Ring(0, 0.041f), Ring(0.05f, 0.043f), Ring(0.18f, 0.042f),
                Ring(0.22f, 0.043f), Ring(0.26f, 0.044f), Ring(0.385f, cuff));
            Shell(m.Paint(outfit.Collar), Ring(0.385f, cuff), Ring(0.41f, cuff + 0.002f), Ring(0.405f, cuff - 0.006f), Ring(0.37f, 0.01f));
        });
        if (!outfit.HasHangingSleeves) return;

        // The pouch is sewn to the forearm at the top and follows the sleeve bone at the bottom.
        var depth = -FigureSkeleton.PositionOf(side.Sleeve).Z;
        mesh.Add(p => new SkinWeights(side.Forearm, side.Sleeve, Maths.InverseLerp(0, depth, -p.Z)), surface, m =>
        {
            Shell(m.Paint(outfit.Robe), Pouch(0, 0.044f, 0.085f), Pouch(0.5f, 0.038f, 0.1f), Pouch(0.85f, 0.028f, 0.11f));
            Shell(m.Paint(outfit.Collar), Pouch(0.85f, 0.028f, 0.11f), Pouch(1, 0.02f, 0.106f), Pouch(1.06f, 0, 0.085f));
        });

        Vector3[] Ring(float drop, float radius) => Ellipse(shoulder - Vector3.UnitY * drop, radius, radius, 8);

        Vector3[] Pouch(float along, float halfWidth, float halfLength) =>
            [.. Ellipse(default, halfWidth, halfLength).Select(p => shoulder + new Vector3(p.X, -0.31f - p.Z, -along * depth))];
    }

    static void AddHand(FigureMeshBuilder mesh, FigureOutfit outfit, FigureSide side)
    {
        var surface = side == FigureSide.Left ? FigureSurface.LeftArm : FigureSurface.Skin;
        var wrist = FigureSkeleton.PositionOf(side.Hand);
        mesh.Add(Hanging(0.015f, side.Forearm, side.Hand), surface, m => Shell(m.Paint(outfit.Skin),
            Palm(-0.07f, 0.02f, 0.02f), Palm(-0.015f, 0.017f, 0.018f), Palm(0.015f, 0.014f, 0.024f), Palm(0.045f, 0.012f, 0.032f),
            Palm(0.068f, 0.009f, 0.031f), Palm(0.072f, 0, 0.024f)));

        AddFinger(Hanging(0.007f, [side.Hand, .. side.Index]), FigureSkeleton.PositionOf(side.Index[0]), -Vector3.UnitY * 0.054f);
        foreach (var (offset, length) in new[] { (0.0135f, 0.058f), (-0.001f, 0.054f), (-0.0155f, 0.045f) })
            AddFinger(Hanging(0.007f, [side.Hand, .. side.Fingers]), FigureSkeleton.PositionOf(side.Fingers[0]) + Vector3.UnitZ * offset,
                -Vector3.UnitY * length);
        AddFinger(Rigid(side.Thumb), FigureSkeleton.PositionOf(side.Thumb), new Vector3(-0.006f * side.X, -0.04f, 0.026f));

        Vector3[] Palm(float drop, float halfThickness, float halfWidth) =>
            Ellipse(wrist - Vector3.UnitY * drop, halfThickness, halfWidth, 8);

        void AddFinger(Func<Vector3, SkinWeights> skin, Vector3 knuckle, Vector3 length)
        {
            mesh.Add(skin, surface,
                m => Shell(m.Paint(outfit.Skin), Ring(-0.15f, 1), Ring(0.15f, 1), Ring(0.5f, 0.95f), Ring(0.88f, 0.8f), Ring(1, 0)));

            Vector3[] Ring(float along, float size) => Ellipse(knuckle + length * along, 0.009f * size, 0.009f * size, 4);
        }
    }

    static void AddLeg(FigureMeshBuilder mesh, FigureOutfit outfit, FigureSide side)
    {
        var x = HipOffset * side.X;
        mesh.Add(Hanging(0.035f, side.Thigh, side.Shin, side.Foot), FigureSurface.Leg, m =>
        {
            // The thigh has the skirt's colour, so that it doesn't show where it touches the cloth.
            Shell(m.Paint(outfit.Skirt), Ring(0.62f, 0), Ring(0.6f, 0.04f), Ring(0.455f, 0.039f), Ring(0.42f, 0.038f),
                Ring(0.385f, 0.038f));
            Shell(m.Paint(outfit.Stockings), Ring(0.385f, 0.038f), Ring(0.29f, 0.041f), Ring(0.12f, 0.026f), Ring(0.04f, 0.027f));
        });

        Vector3[] Ring(float y, float radius) => Ellipse(new(x, y, 0), radius, radius, 8);
    }

    static void AddShoe(FigureMeshBuilder mesh, FigureOutfit outfit, FigureSide side)
    {
        var x = HipOffset * side.X;
        mesh.Add(p => new SkinWeights(side.Foot, side.Toe, Maths.InverseLerp(0.08f, 0.12f, p.Z)), FigureSurface.Leg, m =>
        {
            Shell(m.Paint(outfit.Shoes), Shoe(0.085f, 0, 0.03f, 0.036f), Shoe(0.062f, 0.018f, 0.036f, 0.06f),
                Shoe(0.042f, 0.046f, 0.042f, 0.094f), Shoe(0.014f, 0.05f, 0.044f, 0.1f));
            Shell(m.Paint(Palette.Ink), Shoe(0.014f, 0.05f, 0.044f, 0.1f), Shoe(0, 0.05f, 0.042f, 0.098f), Shoe(0, 0.05f, 0, 0));
        });

        Vector3[] Shoe(float y, float z, float halfWidth, float halfLength) => Ellipse(new(x, y, z), halfWidth, halfLength, 10);
    }
}
