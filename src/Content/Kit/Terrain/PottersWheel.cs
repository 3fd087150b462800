using static Content.Kit;
using static Engine.Maths;

namespace Content;

public static class PottersWheelPiece
{
    const int Sectors = 24;

    /// <summary>Too high to step onto.</summary>
    const float RimHeight = 0.7f;

    /// <summary>A giant potter's wheel as a round floor with a low rim. The position is the centre of its top.</summary>
    public static SceneObject PottersWheel(this Kit kit, Vector3 at, float radius) => kit.PutStoneGround("PottersWheel", at, 0, o =>
    {
        o.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -1, 0).Prism(Sectors, radius + 0.8f, 1).Build("Wheel") });
        for (var i = 0; i < Sectors; i++)
            o.Child("Rim", rim =>
            {
                rim.Transform.LocalRotation = Maths.Euler(0, i * 360f / Sectors, 0);
                AddSolidBox(rim, new Vector3(0, RimHeight / 2, radius + 0.3f),
                    new Vector3(MathF.Tau * radius / Sectors + 0.2f, RimHeight, 0.6f));
            });
        kit.AddStaticMesh(o, m =>
        {
            AddTop(m, kit.Palette, radius);
            AddStand(m, kit.Palette, radius);
        });
    });

    /// <summary>Rings of clay slabs, with a glazed band after every third, and a rosette in the centre.</summary>
    static void AddTop(MeshBuilder m, Palette palette, float radius)
    {
        const int Rings = 9;
        const float Hub = 2.2f, Joint = 0.07f;
        m.Paper(palette.Clay * 0.7f).UnderJoints(palette.Stone, Joint).At(0, -0.3f, 0).Prism(Sectors * 2, radius + 0.2f, 0.28f);
        m.Lacquer(palette.Glaze).At(0, -0.1f, 0).Prism(Sectors, Hub - Joint, 0.1f);
        for (var i = 0; i < 12; i++)
            m.Lacquer(i % 2 == 0 ? Palette.Paper : Palette.Gold).At(0, 0.006f, 0, new Vector3(0, i * 30, 0))
                .Face(new(0, 0, 0.3f), new(-0.26f, 0, 1.3f), new(0, 0, 2), new(0.26f, 0, 1.3f));
        for (var ring = 0; ring < Rings; ring++)
        {
            var inner = float.Lerp(Hub, radius, (float)ring / Rings);
            var outer = float.Lerp(Hub, radius, (ring + 1f) / Rings) - Joint;
            var isGlazed = ring % 3 == 2;
            var count = 12 + ring * 4;
            for (var i = 0; i < count; i++)
            {
                var color = (isGlazed ? Color.Lerp(palette.Glaze, palette.Stone, 0.35f) : palette.Stone) * m.RandomRange(0.94f, 1.05f);
                var from = (i + ring * 0.37f) * 360 / count;
                var to = from + 360f / count - Joint / outer * Maths.RadToDeg;
                var middle = (from + to) / 2;
                m.Paper(color).At(0, 0, 0)
                    .Face(Polar(from, inner), Polar(from, outer), Polar(middle, outer), Polar(to, outer), Polar(to, inner));
            }
        }
        SpiritShapes.AddRing(m.Lacquer(palette.Accent).At(0, RimHeight / 2, 0), radius + 0.3f, RimHeight, 0.6f, Sectors * 2);
        SpiritShapes.AddRing(m.Lacquer(Palette.Gold).At(0, RimHeight, 0), radius + 0.3f, 0.06f, 0.2f, Sectors * 2);
    }

    /// <summary>The wooden head, shaft and flywheel below.</summary>
    static void AddStand(MeshBuilder m, Palette palette, float radius)
    {
        m.Lacquer(palette.Glaze).At(0, 0, 0).Lathe(Sectors, new(radius * 0.8f, -2.4f), new(radius + 0.9f, -1), new(radius + 0.9f, -0.3f));
        m.Paper(Palette.Wood)
            .Lathe(12, new(radius * 0.2f, -20), new(radius * 0.2f, -9), new(radius * 0.6f, -6), new(radius * 0.75f, -2.4f));
        m.Paper(palette.Clay).Lathe(Sectors, new(radius * 0.7f, -23), new(radius * 0.9f, -22), new(radius * 0.9f, -20));
    }
}
