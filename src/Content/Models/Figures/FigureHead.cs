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
        var taper = outfit.IsMan ? 0.2f : 0.12f;
        mesh.Add(Rigid(Head), FigureSurface.Face,
            m => Shell(m.Paint(outfit.Skin), [.. Enumerable.Range(4, 11).Select(ring => SkullRing(ring, taper))]));
        if (outfit.IsMan)
        {
            mesh.Add(Rigid(Head), FigureSurface.Lacquer, m => AddSweptHair(m.Paint(outfit.Hair)));
            mesh.Add(Rigid(Head), FigureSurface.Skin, m => AddEars(m.Paint(outfit.Skin)));
        }
        else AddBob(mesh, outfit);
        if (outfit.Hat == HatStyle.None) return;

        mesh.Add(Rigid(Head), FigureSurface.Cloth, m => AddHat(m.From(HatSeat, HatTilt), outfit), smooth: false);
        mesh.Add(Hanging(0.05f, Ribbon[..^1]), FigureSurface.Cloth, m => AddRibbon(m.Paint(outfit.Ribbon)));
    }

    /// <summary>A sphere with full cheeks and a small chin. Its top is left out, since the hair covers it.</summary>
    /// <param name="taper">How much narrower the jaw gets towards the chin.</param>
    static Vector3[] SkullRing(int ring, float taper)
    {
        var (radius, height) = MathF.SinCos(ring * MathF.PI / 14);
        var jaw = MathF.Max(-height, 0);
        var centre = Centre + new Vector3(0, height * Radius, 0.045f * jaw * jaw);
        return Ellipse(centre, radius * Radius * (1 - taper * jaw * jaw), radius * Radius * (0.95f - 0.12f * jaw), 20);
    }

    static void AddBob(FigureMeshBuilder mesh, FigureOutfit outfit)
    {
        mesh.Add(Rigid(Head), FigureSurface.Lacquer, m => Shell(m.Paint(outfit.Hair), [.. Enumerable.Range(0, 7).Select(HairRing)]));
        AddLock(mesh, outfit, BackHair, halfWidth: 0.07f, halfDepth: 0.035f);
        foreach (var side in FigureSide.Both) AddLock(mesh, outfit, side.SideLock, halfWidth: 0.02f, halfDepth: 0.026f);
    }

    /// <summary>Short hair that leaves forehead and ears free, with tufts that sweep up and back.</summary>
    static void AddSweptHair(MeshBuilder m)
    {
        // How far down from the crown the hair reaches, by the angle from the front.
        var hairline = Curve.Through((0, 58), (40, 60), (62, 92), (78, 96), (92, 84), (180, 122));
        Shell(m, [.. Enumerable.Range(0, 6).Select(ring => Around(24, (strand, direction) =>
        {
            var end = hairline.At(Maths.Angle(direction, Vector3.UnitZ)) + (strand % 2 == 0 ? 5 : -3);
            return Centre + OnHead(direction, end * ring / 5) * (Radius + 0.012f);
        }))]);

        // Each grows so many degrees round and down from the crown.
        (float Yaw, float Down, float Length, Vector3 Sweep)[] tufts =
        [
            (-44, 48, 0.15f, new(0.3f, 0.6f, -0.8f)), (-18, 42, 0.2f, new(0.6f, 0.65f, -0.8f)), (12, 42, 0.2f, new(0.8f, 0.45f, -0.7f)),
            (40, 48, 0.17f, new(0.9f, 0.1f, -0.7f)), (-8, 47, 0.15f, new(0.95f, -0.6f, 0.25f)), (-34, 52, 0.09f, new(-0.5f, -0.8f, 0.2f)),
            (-90, 26, 0.18f, new(0.1f, 0.5f, -1)), (180, 10, 0.2f, new(0.4f, 0.45f, -1)), (90, 26, 0.18f, new(0.7f, 0.25f, -1)),
            (-80, 62, 0.13f, new(-0.35f, 0, -1)), (80, 62, 0.13f, new(0.5f, 0, -1)), (180, 52, 0.17f, new(0.1f, 0.15f, -1)),
            (-130, 60, 0.15f, new(-0.2f, -0.15f, -1)), (130, 60, 0.15f, new(0.35f, -0.15f, -1)),
            (-150, 94, 0.1f, new(-0.2f, -1, -0.5f)), (180, 94, 0.12f, new(0, -1, -0.5f)), (150, 94, 0.1f, new(0.2f, -1, -0.5f)),
        ];
        foreach (var (yaw, down, length, sweep) in tufts) AddTuft(m, OnHead(Maths.Polar(yaw, 1), down), length, sweep.Normalized());
    }

    static void AddEars(MeshBuilder m)
    {
        foreach (var side in FigureSide.Both)
            Shell(m, [.. Enumerable.Range(0, 6).Select(ring =>
            {
                var (size, height) = MathF.SinCos(ring * MathF.PI / 5);
                return Ellipse(Centre + new Vector3(0.136f * side.X, 0.032f * height - 0.018f, -0.006f), 0.013f * size, 0.021f * size, 6);
            })]);
    }

    /// <summary>The direction that lies so many degrees from the crown, on the side of a horizontal direction.</summary>
    static Vector3 OnHead(Vector3 side, float degrees)
    {
        var (radius, height) = MathF.SinCos(degrees * Maths.DegToRad);
        return side * radius + Vector3.UnitY * height;
    }

    /// <summary>A pointed tuft that leaves the head outwards and bends into its sweep.</summary>
    static void AddTuft(MeshBuilder m, Vector3 outwards, float length, Vector3 sweep)
    {
        const int Rings = 5;
        var across = Vector3.Cross(outwards, sweep).Normalized();
        var root = Centre + outwards * (Radius - 0.015f);
        Shell(m, [.. Enumerable.Range(0, Rings).Select(ring =>
        {
            var t = ring / (Rings - 1f);
            var along = outwards * (1 - t) + sweep * t;
            var centre = root + (outwards * (0.5f * t - 0.3f * t * t) + sweep * (0.4f * t + 0.5f * t * t)) * length;
            var width = 0.058f * MathF.Pow(1 - t, 0.75f);
            var thickness = Vector3.Cross(across, along.Normalized());
            return Around(6, (_, direction) => centre + (across * direction.X + thickness * direction.Z * 0.45f) * width);
        })]);
    }

    /// <summary>A bob. Each strand runs from the crown to its own length: a pointed fringe in front, down to the collar behind.</summary>
    static Vector3[] HairRing(int ring) => Around(HairStrands, (strand, direction) =>
    {
        var yaw = Maths.Angle(direction, Vector3.UnitZ);
        var fringe = strand % 2 == 0 ? 73 + yaw * yaw / 260 : 63 + yaw * yaw / 300;
        var behind = Maths.InverseLerp(52, 88, yaw);
        var end = Maths.Lerp(fringe, strand % 2 == 0 ? 168 : 158, behind);
        var (radius, height) = MathF.SinCos(end * ring / 6 * Maths.DegToRad);
        if (height < 0) (radius, height) = (1 - 0.22f * height * height, height * (1 + 0.25f * behind));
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
                .At(0.19f, 0.05f, 0.05f).Sphere(0.017f).At(0.185f, 0.06f, 0.045f, new Vector3(-25, 0, 20)).Prism(5, 0.014f, 0.028f, top: 0);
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
            m.Paint(outfit.Ribbon).At(Maths.Polar(yaw, 0.295f, -0.13f), new Vector3(0, yaw, 0)).Box(new Vector3(0.04f, 0.18f, 0.003f));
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
