using static Content.KilnShapes;
using static Content.Kit;
using static Engine.Maths;

namespace Content;

/// <summary>The inside of the kiln: a brick dome with fire mouths and niches of ware, over a ring of floor around the hearth.</summary>
static class KilnDome
{
    public const float Radius = 21.5f, HearthRadius = 4.6f;

    /// <summary>Where the piles of saggars nearest to the start stand, to either side.</summary>
    public const float SaggarYaw = 124, SaggarDistance = 17.8f;

    public static readonly Vector3 Center = new(0, 0, 18);

    const int Bays = 16;
    const float WallHeight = 9, DomeHeight = 15;

    static readonly Color Tile = Color.Hex("#564A66");

    /// <summary>A position by its direction and distance from the centre.</summary>
    public static Vector3 At(float yaw, float distance, float height = 0) => Center + Polar(yaw, distance, height);

    public static void Build(Kit kit)
    {
        kit.PutStoneGround("KilnFloor", Center, 0, o =>
        {
            o.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -1, 0).Prism(2 * Bays, Radius + 8, 1).Build("KilnFloor") });
            kit.AddStaticMesh(o, AddFloor);
        });
        BuildHearth(kit);
        kit.Sparks(Center + Vector3.UnitY, EmitterShape.Ring, new Vector3(HearthRadius - 0.8f), rate: 14, size: 0.3f);
        foreach (var side in Sides)
            foreach (var (yaw, count) in (ReadOnlySpan<(float, int)>)[(34, 7), (56, 4), (79, 6), (101, 3), (SaggarYaw, 5)])
                kit.SaggarStack(At(side * yaw, SaggarDistance), count);
        kit.Put("KilnWall", Center, 0, o =>
        {
            for (var i = 0; i < Bays; i++)
                o.Child("Bay", bay =>
                {
                    bay.Transform.LocalRotation = Maths.Euler(0, i * 360f / Bays, 0);
                    AddSolidBox(bay, new Vector3(0, WallHeight / 2, Radius + 0.3f), new Vector3(9, WallHeight, 1));
                });
        }).AddReverb(Const.SoundEnvironment.IndoorStrongReverb, 2 * Radius, 2 * Radius);
        // The sun stands in for the glow of the fires, so the dome must not shade the floor.
        kit.AddShell(Center, yaw: 0, m =>
        {
            AddBricks(m);
            for (var i = 0; i < Bays; i++) AddBay(m, yaw: i * 360f / Bays);
        });
    }

    /// <summary>Rings of tiles whose joints glow, the more the nearer they are to the hearth.</summary>
    static void AddFloor(MeshBuilder m)
    {
        const int Rings = 11;
        const float Joint = 0.07f;
        m.Paper(Palette.Ink).At(0, -0.3f, 0).Prism(2 * Bays, Radius + 1, 0.27f);
        for (var band = 0; band < 4; band++)
            m.Paper(Coal * (0.4f + 0.2f * band), glow: 0.7f).Prism(2 * Bays, Radius - 3.6f * band, 0.275f + 0.004f * band);
        m.At(0, 0, 0);
        for (var ring = 0; ring < Rings; ring++)
        {
            var inner = float.Lerp(HearthRadius, Radius + 0.5f, (float)ring / Rings);
            var outer = float.Lerp(HearthRadius, Radius + 0.5f, (ring + 1f) / Rings) - Joint;
            var count = 24 + 6 * ring;
            for (var i = 0; i < count; i++)
            {
                var from = (i + ring * 0.37f) * 360 / count;
                var to = from + 360f / count - Joint / outer * Maths.RadToDeg;
                m.Lacquer(Tile * (ring % 4 == 3 ? 0.7f : 1) * m.RandomRange(0.9f, 1.08f))
                    .Face(Polar(from, inner), Polar(from, outer), Polar(to, outer), Polar(to, inner));
            }
        }
    }

    static void BuildHearth(Kit kit) => kit.Put("Hearth", Center, 0, o =>
    {
        const float Height = 0.8f;
        o.Add(new HullCollider { Mesh = new MeshBuilder().Prism(Bays, HearthRadius, Height).Build("Hearth") });
        o.Add(new NavObstacle { Radius = HearthRadius });
        o.Child("Glow", g => g.Transform.LocalPosition = Polar(180, HearthRadius, 1.6f))
            .Add(new PointLight { Color = Flame, Range = 9, Intensity = 0.5f });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(Coal, glow: 0.9f).Prism(Bays, HearthRadius - 0.4f, Height - 0.2f);
            for (var i = 0; i < 24; i++)
            {
                var block = Polar(i * 15, HearthRadius - 0.3f, Height / 2);
                m.Paper(Brick * m.RandomRange(0.8f, 1.1f)).At(block, new Vector3(0, i * 15, 0))
                    .Box(new(1.08f, Height, 0.7f), bevel: 0.08f);
                AddFlame(m, Polar(i * 15 + 7, m.RandomRange(2.8f, 3.6f), Height - 0.3f), height: m.RandomRange(0.9f, 1.7f));
            }
        });
    });

    /// <summary>Upright courses up to the wall's height, then a dome that stays open at the top as the chimney.</summary>
    static void AddBricks(MeshBuilder m)
    {
        const int WallCourses = 8, DomeCourses = 17, PerCourse = 4 * Bays;
        const float Step = 360f / PerCourse;
        AddBacking(m);
        for (var course = 0; course < WallCourses + DomeCourses; course++)
        {
            var (low, high) = (Level(course), Level(course + 1));
            var heat = MathF.Exp(-low.Y / 7);
            for (var i = 0; i < PerCourse; i++)
            {
                var from = (i + course % 2 / 2f) * Step;
                var color = Color.Lerp(Color.Hex("#2C2548"), Color.Hex("#6B3F44"), heat) * m.RandomRange(0.8f, 1.15f);
                m.Paper(color, glow: 0.3f).Face(Polar(from, low.X, low.Y), Polar(from, high.X, high.Y),
                    Polar(from + Step, high.X, high.Y), Polar(from + Step, low.X, low.Y));
            }
        }

        static Vector2 Level(int course) => course <= WallCourses
            ? new(Radius, WallHeight * course / WallCourses)
            : OnDome((float)(course - WallCourses) / DomeCourses);
    }

    /// <summary>Closes the slits between the courses, whose edges don't meet because each is offset by half a brick.</summary>
    static void AddBacking(MeshBuilder m)
    {
        const int Sides = 2 * Bays;
        const float Scale = 1.02f;
        Vector2[] levels = [new(Radius, 0), .. Enumerable.Range(0, 9).Select(i => OnDome(i / 8f))];
        m.Paper(Palette.Ink);
        foreach (var (low, high) in levels.Zip(levels.Skip(1), (low, high) => (low * Scale, high * Scale)))
            for (var i = 0; i < Sides; i++)
            {
                var (from, to) = (i * 360f / Sides, (i + 1) * 360f / Sides);
                m.Face(Polar(from, low.X, low.Y), Polar(from, high.X, high.Y), Polar(to, high.X, high.Y), Polar(to, low.X, low.Y));
            }
    }

    /// <summary>Radius and height, from the top of the wall (0) to the chimney's mouth (1).</summary>
    static Vector2 OnDome(float rate) => new(Radius * MathF.Cos(rate * 1.4f), WallHeight + DomeHeight * MathF.Sin(rate * 1.4f));

    /// <summary>A fire mouth, a niche with a bowl above it, and the rib that divides the bay from the next.</summary>
    static void AddBay(MeshBuilder m, float yaw)
    {
        m.From(Polar(yaw, Radius - 0.2f), new Vector3(0, yaw, 0));
        Arch(Palette.Ink, 0, width: 3.6f, height: 4.4f, bottom: 0, z: 0);
        Arch(Coal, 0.6f, width: 2.8f, height: 3.8f, bottom: 0, z: -0.04f);
        Arch(Flame, 0.6f, width: 1.6f, height: 2.3f, bottom: 0, z: -0.08f);
        for (var x = -1; x <= 1; x++) m.Paper(Palette.Ink).At(x * 0.7f, 1.7f, -0.15f).Box(new(0.14f, 3.4f, 0.1f));
        Arch(Palette.Ink, 0, width: 2.4f, height: 2.9f, bottom: 5.4f, z: 0);
        m.Paper(Brick).At(0, 5.3f, -0.3f).Box(new(3, 0.25f, 0.9f), bevel: 0.05f);
        AddBowl(m.Lacquer(Porcelain * 0.7f, glow: 0.15f).At(0, 5.42f, -0.3f), radius: 0.62f);

        var ribYaw = yaw + 180f / Bays;
        Vector3[] rib =
            [Polar(ribYaw, Radius + 0.1f), .. Enumerable.Range(0, 9).Select(i => OnDome(i / 8f)).Select(p => Polar(ribYaw, p.X, p.Y))];
        m.From(default).Paper(Palette.Ink, glow: 0.3f).Tube(rib, 0.5f, sides: 4);
        m.Lacquer(Palette.Gold * 0.7f, glow: 0.2f)
            .Tube([Polar(ribYaw, Radius - 0.4f, WallHeight), Polar(ribYaw + 360f / Bays, Radius - 0.4f, WallHeight)], 0.14f, sides: 4);

        void Arch(Color color, float glow, float width, float height, float bottom, float z) =>
            AddLancet(m.Paper(color, glow).At(0, bottom, z), width, height);
    }
}
