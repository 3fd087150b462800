using static Content.FigureBones;
using static Content.FigureMeshBuilder;
using static Content.SkinWeights;

namespace Content;

/// <summary>The shapes of a figure's head, hair and hat.</summary>
static class FigureHead
{
    const float Radius = 0.14f;
    const int HairStrands = 40;

    /// <summary>Figure.glsl lays the face out around this point.</summary>
    static readonly Vector3 Centre = new(0, 1.435f, 0);
    static readonly Vector3 HatSeat = Centre + new Vector3(0, 0.105f, -0.025f), HatTilt = new(-19, 0, 0);

    public static void Add(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        mesh.Add(Rigid(Head), FigureSurface.Face, m => Shell(m.Paint(outfit.Skin), [.. Enumerable.Range(4, 11).Select(SkullRing)]));
        mesh.Add(Rigid(Head), FigureSurface.Lacquer, m => Shell(m.Paint(outfit.Hair), [.. Enumerable.Range(0, 7).Select(HairRing)]));
        AddLock(mesh, outfit, BackHair, halfWidth: 0.07f, halfDepth: 0.035f);
        foreach (var side in FigureSide.Both) AddLock(mesh, outfit, side.SideLock, halfWidth: 0.02f, halfDepth: 0.026f);
        if (outfit.Hat == HatStyle.None) return;

        mesh.Add(Rigid(Head), FigureSurface.Cloth, m => AddHat(m.From(HatSeat, HatTilt), outfit), smooth: false);
        mesh.Add(Hanging(0.05f, Ribbon[..^1]), FigureSurface.Cloth, m => AddRibbon(m.Paint(outfit.Ribbon)));
    }

    /// <summary>A sphere with full cheeks and a small chin. Its top is left out, since the hair covers it.</summary>
    static Vector3[] SkullRing(int ring)
    {
        var (radius, height) = MathF.SinCos(ring * MathF.PI / 14);
        var jaw = MathF.Max(-height, 0);
        var centre = Centre + new Vector3(0, height * Radius, 0.045f * jaw * jaw);
        return Ellipse(centre, radius * Radius * (1 - 0.12f * jaw * jaw), radius * Radius * (0.95f - 0.12f * jaw), 20);
    }

    /// <summary>A bob. Each strand runs from the crown to its own length: a pointed fringe in front, down to the jaw behind.</summary>
    static Vector3[] HairRing(int ring) => Around(HairStrands, (strand, direction) =>
    {
        var yaw = Maths.Angle(direction, Vector3.UnitZ);
        var fringe = strand % 2 == 0 ? 73 + yaw * yaw / 260 : 63 + yaw * yaw / 300;
        var end = Maths.Lerp(fringe, strand % 2 == 0 ? 142 : 134, Maths.InverseLerp(52, 75, yaw));
        var (radius, height) = MathF.SinCos(end * ring / 6 * Maths.DegToRad);
        if (height < 0) radius = 1 - 0.22f * height * height;
        return Centre + (direction * radius * new Vector3(1, 0, 0.96f) + Vector3.UnitY * height) * (Radius + 0.014f);
    });

    /// <summary>A lock of hair along a bone chain, tied near its end.</summary>
    static void AddLock(FigureMeshBuilder mesh, FigureOutfit outfit, string[] bones, float halfWidth, float halfDepth)
    {
        Vector3 top = FigureSkeleton.PositionOf(bones[0]), tip = FigureSkeleton.PositionOf(bones[^1]);
        var skin = Hanging(0.04f, [Head, .. bones[..^1]]);
        mesh.Add(skin, FigureSurface.Lacquer, m => Shell(m.Paint(outfit.Hair),
            At(-0.25f, 0.3f), At(0, 0.9f), At(0.3f, 1), At(0.62f, 0.55f), At(0.7f, 0.55f), At(0.85f, 0.85f), At(1.1f, 0)));
        mesh.Add(skin, FigureSurface.Cloth,
            m => Shell(m.Paint(outfit.Ribbon), At(0.6f, 0.55f), At(0.6f, 0.75f), At(0.7f, 0.75f), At(0.7f, 0.5f)));

        Vector3[] At(float along, float size) => Ellipse(Vector3.Lerp(top, tip, along), halfWidth * size, halfDepth * size, 6);
    }

    static void AddHat(MeshBuilder m, FigureOutfit outfit)
    {
        m.Vary(0.12f).Paint(outfit.HatColor, glow: 0.12f);
        if (outfit.Hat == HatStyle.Boater)
        {
            m.Lathe(16, new(0.255f, -0.022f), new(0.26f, -0.012f), new(0.14f, 0), new(0.13f, 0.085f), new(0.115f, 0.095f))
                .Paint(outfit.Ribbon).Lathe(16, new(0.143f, 0), new(0.138f, 0.04f));

            // The thumb-high clay figure that rides on the brim.
            m.Paint(Color.Hex("#C98A62")).At(0.19f, -0.008f, 0.05f).Lathe(7, new(0.02f, 0), new(0.017f, 0.025f), new(0.007f, 0.045f))
                .At(0.19f, 0.05f, 0.05f).Sphere(0.017f);
            return;
        }

        m.Lathe(16, new(0.1f, 0.03f), new(0.305f, -0.045f), new(0.31f, -0.036f), new(0.17f, 0.035f), new(0.06f, 0.115f), new(0, 0.14f))
            .Vary(0).Paint(outfit.Ribbon).Lathe(16, new(0.174f, 0.035f), new(0.135f, 0.066f))
            .Paint(outfit.Trim).Tube(Ellipse(new(0, -0.04f, 0), 0.308f, 0.308f, 16), 0.007f, sides: 4, closed: true)
            .At(0, 0.14f, 0).Sphere(0.02f, 6);
        if (outfit.Hat != HatStyle.Veiled) return;

        // Paper streamers hang from the brim everywhere but before the face.
        for (var yaw = 60; yaw <= 300; yaw += 20)
        {
            var at = Maths.Polar(yaw, 0.295f);
            m.Paint(outfit.Ribbon).At(at.X, -0.13f, at.Z, new Vector3(0, yaw, 0)).Box(new Vector3(0.04f, 0.18f, 0.003f));
        }
    }

    /// <summary>Two tails that spread towards their ends.</summary>
    static void AddRibbon(MeshBuilder m)
    {
        Vector3 top = FigureSkeleton.PositionOf(Ribbon[0]), tip = FigureSkeleton.PositionOf(Ribbon[^1]);
        foreach (var side in FigureSide.Both)
            Shell(m, [.. Enumerable.Range(0, 7).Select(i =>
                Ellipse(Vector3.Lerp(top, tip, i / 6f) + Vector3.UnitX * side.X * (0.008f + 0.008f * i), 0.012f + 0.003f * i, 0.002f, 4))]);
    }
}
