namespace Content;

public static class SunkenLanePiece
{
    /// <summary>The pad's flat top, the foot of its slope, and the outer edge of the lane around it.</summary>
    public const float PadRadius = 6, SlopeRadius = 7.7f, LaneRadius = 10.5f;
    public const float LaneMiddle = (SlopeRadius + LaneRadius) / 2;
    public const float LaneDepth = 1;

    const int Segments = 24;
    const float BankSlopeWidth = 2.4f;

    /// <summary>The ground's height relative to the pad's top, at a distance from the pad's middle. Negative in the lane.</summary>
    public static float HeightAt(float radius) => -LaneDepth * Math.Clamp(
        MathF.Min((radius - PadRadius) / (SlopeRadius - PadRadius), (LaneRadius + BankSlopeWidth - radius) / BankSlopeWidth), 0, 1);

    /// <summary>
    /// A round pad with a paved lane all around it, deep enough to duck what sweeps the pad. The position is the pad's top.
    /// </summary>
    public static SceneObject SunkenLane(this Kit kit, Vector3 at) => kit.Put("SunkenLane", at, 0, o =>
    {
        const int Stones = 96;
        var lane = kit.ForChild(o);
        lane.AddGround(kit.Palette.Ground, m => AddPad(m, SlopeRadius));
        lane.AddGround(kit.Palette.Stone * 0.7f,
            m => m.Lathe(Segments, new(LaneRadius - 0.5f, -LaneDepth - 0.6f), new(LaneRadius, -LaneDepth)));
        kit.AddStaticMesh(o, m =>
        {
            // Pale, so that the lane stands out as the place to be.
            for (var i = 0; i < Stones; i++)
            {
                var stone = Maths.Polar(i * 360f / Stones, LaneMiddle + Kit.Sides[i % 2] * 0.62f, -LaneDepth);
                m.Paper(kit.Palette.Accent * m.RandomRange(0.75f, 0.92f)).At(stone, new Vector3(0, i * 31, 0))
                    .Prism(7, 0.55f, 0.02f);
            }
        });
    });

    /// <summary>The pad and its slope, with the given radius at the slope's foot.</summary>
    public static void AddPad(MeshBuilder m, float radius) =>
        m.Lathe(Segments, new(radius, -LaneDepth), new(radius * PadRadius / SlopeRadius, 0));

    /// <summary>The ground outside a sunken lane at the same position. It rises to the pad's height.</summary>
    public static void LaneBank(this Kit kit, Vector3 at, float radius)
    {
        var bank = kit.Within("LaneBank", at);
        // The bank is concave, so it takes a hull for each segment.
        for (var i = 0; i < Segments; i++)
        {
            Vector3[][] sections = [Section((i + 1.5f) * 360 / Segments), Section((i + 0.5f) * 360 / Segments)];
            bank.AddGround(kit.Palette.Ground, m => m.Loft(sections));
        }
        kit.AddStaticMesh(bank.Root, m =>
            m.Paper(kit.Palette.Clay).Lathe(Segments, new(2, -22), new(radius * 0.7f, -7), new(radius, -LaneDepth - 0.05f)));

        Vector3[] Section(float yaw) =>
        [
            Maths.Polar(yaw, LaneRadius, -LaneDepth), Maths.Polar(yaw, LaneRadius + BankSlopeWidth), Maths.Polar(yaw, radius),
            Maths.Polar(yaw, radius, -LaneDepth - 0.05f),
        ];
    }

    static void AddGround(this Kit kit, Color color, Action<MeshBuilder> shape) => kit.PutGround("Ground", default, 0, o =>
    {
        o.Add(new HullCollider { Mesh = new MeshBuilder().With(shape).Build("Ground") });
        kit.AddStaticMesh(o, m => shape(m.Paper(color)));
    });
}
