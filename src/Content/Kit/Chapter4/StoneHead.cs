using static Content.Growth;
using static Content.Kit;

namespace Content;

public static class StoneHeadPiece
{
    /// <summary>The sleeping head of a temple statue, sunk to its chin. It is about two and a half times as high as its radius.</summary>
    public static void StoneHead(this Kit kit, Vector3 at, float radius, float yaw = 0) => kit.Put("StoneHead", at, yaw, o =>
    {
        o.Add(new CapsuleCollider { Radius = radius, Height = radius * 4 });
        kit.AddStaticMesh(o, m => AddHead(m, kit.Palette, radius));
    });

    /// <summary>The same on a pillar of rock, as scenery. The position is its chin.</summary>
    public static void HeadTower(this Kit kit, Vector3 at, float radius, float yaw) => kit.AddShell(at, yaw, m =>
    {
        AddHead(m, kit.Palette, radius);
        MoundPiece.AddStupa(m.From(Vector3.UnitY * radius * 2.2f), kit.Palette, radius * 0.6f);
        MoundPiece.AddCrag(m.From(Vector3.UnitY * radius * -0.3f), kit.Palette, radius * 1.15f);
    });

    /// <summary>Two blossoming trees whose roots run down the sides and the back of a head at the same position.</summary>
    public static void HeadTree(this Kit kit, Vector3 at, float radius) => kit.AddStaticMesh(kit.Put("HeadTree", at), m =>
    {
        for (var yaw = -120; yaw <= 120; yaw += 40)
            AddRoot(m.Paper(Bark), Maths.Polar(yaw, 0.2f, 2.6f) * radius, Maths.Polar(yaw, 1.5f, 2.3f) * radius,
                Maths.Polar(yaw * 0.8f, 0.85f, 0.7f) * radius,
                Maths.Polar(yaw * 0.8f, 1.3f, -0.1f) * radius, radius * 0.13f, radius * 0.07f);
        foreach (var side in Sides)
            kit.Palette.Style.AddTree(m.From(new Vector3(side * 0.3f, 1.9f, 0.3f) * radius, new Vector3(0, 0, side * -33)),
                InBloom(kit.Palette),
                radius * 2.8f);
    });

    static void AddHead(MeshBuilder m, Palette palette, float radius)
    {
        var stone = Color.Lerp(palette.Stone, palette.Accent, 0.35f);
        m.Paper(stone, glow: 0.08f).At(0, 0, 0, size: radius)
            .Lathe(16, new(0.62f, -0.1f), new(0.88f, 0.16f), new(1, 0.5f), new(1, 1.6f));
        m.Paper(palette.Stone * 0.85f).Lathe(16, new(1.06f, 1.6f), new(1.1f, 1.7f), new(1.04f, 1.82f), new(0.85f, 2.1f), new(0.5f, 2.3f));
        m.Paper(stone * 1.05f, glow: 0.08f).Loft([Nose(0.72f, 0.13f, 0.1f), Nose(0.8f, 0.2f, 0.24f), Nose(1.32f, 0.06f, 0.03f)]);
        m.Paper(stone * 0.85f).Tube(Line(-20, 20, 0.56f, sag: 0.05f), 0.05f, 5).Tube(Line(-13, 13, 0.47f, sag: 0.05f), 0.055f, 5);
        m.Paper(palette.Stone * 0.4f).Tube(Line(-25, 25, 0.57f, sag: 0.11f, standOut: 0.03f), 0.018f, 4);
        foreach (var side in Sides)
        {
            m.Paper(palette.Stone * 0.4f).Tube(Line(side * 11, side * 42, 1.14f, sag: 0.08f), 0.026f, 4);
            m.Paper(stone * 0.9f).Tube(Line(side * 5, side * 48, 1.3f, sag: -0.12f), 0.04f, 4)
                .Tube([OnFace(side * 88, 1.4f), OnFace(side * 88, 1.3f, 0.16f), OnFace(side * 88, 0.9f, 0.08f),
                OnFace(side * 88, 0.4f, 0.1f)], 0.11f);
        }
        m.Lacquer(Palette.Gold);
        for (var yaw = -90; yaw <= 90; yaw += 18)
        {
            var foot = OnFace(yaw, 1.72f, 0.06f) * radius;
            AddBud(m.At(foot), radius * (yaw == 0 ? 0.13f : 0.08f));
        }

        static Vector3 OnFace(float yaw, float height, float standOut = 0) => Maths.Polar(180 + yaw, 0.99f + standOut, height);

        static Vector3[] Line(float fromYaw, float toYaw, float height, float sag, float standOut = 0) =>
        [
            .. Enumerable.Range(0, 7)
                .Select(i => OnFace(float.Lerp(fromYaw, toYaw, i / 6f), height - sag * MathF.Sin(i * MathF.PI / 6), standOut)),
        ];

        static Vector3[] Nose(float height, float halfWidth, float length) =>
        [
            new(halfWidth, height, -0.95f), new(-halfWidth, height, -0.95f), new(-halfWidth * 0.4f, height, -1 - length),
            new(halfWidth * 0.4f, height, -1 - length),
        ];
    }
}
