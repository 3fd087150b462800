/*
 * Models the parts of the hand device as static meshes, built once when the class is first used
 * and shared from then on. Each field passes a shape to Make, which runs it on a fresh
 * MeshBuilder, where Paint and At set the colour and placement for the shapes that follow. Moving
 * parts are modelled around the origin of their bone or hinge, while body, lamp and band contain
 * their place along the barrel. HandDeviceModel puts them together, so its offsets and the numbers
 * here must change together.
 */
namespace Content;

/// <summary>
/// The device's meshes, modelled in centimetres: a red lacquer barrel on a dark grip, gold trim, and three petals around a glowing bud.
/// </summary>
static class HandDeviceShapes
{
    /// <summary>
    /// Passed to At as the scale. Shape points are in centimetres but At's own position is in
    /// metres: a height of 9.2 from z = -0.056 ends at 0.036.
    /// </summary>
    const float Centimetre = 0.01f;

    /// <summary>
    /// Static fields initialize in the order they are written, so these colours and angles must
    /// stay above the meshes that use them.
    /// </summary>
    static readonly Color Ink = Color.Hex("#2A2029"), Ivory = Color.Hex("#F1EAD8");
    static readonly Vector3 AlongZ = new(90, 0, 0), GripTilt = new(18, 0, 0);

    public static readonly Mesh Body = Make("Body", m =>
    {
        AddBody(m);
        // AddBody leaves the builder at the tilted grip, so placement is reset before the four
        // struts are drawn.
        m.Paint(Ink).At(0, 0, 0, default, Centimetre);
        for (var i = 0; i < 4; i++)
        {
            // The struts trace the lamp's neck just outside it: radius 1.56 over its 1.5 between z
            // = 5.6 and 7, and 1.25 over 1.2 near the ends. Reshape them together.
            var upper = Maths.Euler(0, 0, 22.5f + 90 * i).Rotate(Vector3.UnitY * 1.56f);
            var lower = Maths.Euler(0, 0, 22.5f + 90 * i).Rotate(Vector3.UnitY * 1.25f);
            m.Tube([lower + Vector3.UnitZ * 4.6f, upper + Vector3.UnitZ * 5.6f, upper + Vector3.UnitZ * 7, lower + Vector3.UnitZ * 8.1f],
                0.16f, 4);
        }
    });

    /// <summary>
    /// Stacks lathed sections, each a list of radius and height, which AlongZ turns from Y to +z.
    /// Neighbours overlap to leave no gap: the barrel ends at 0.036, its gold ring starts at 0.034.
    /// The grip's cap lies on the grip's 18-degree axis, so move both along it.
    /// </summary>
    static void AddBody(MeshBuilder m) => m
        .Paint(Palette.Gold)
        .At(0, 0, -0.062f, AlongZ, Centimetre).Lathe(8, new(0.4f, -0.6f), new(0.85f, 0), new(0.85f, 0.4f), new(0.5f, 0.8f))
        .Paint(Palette.Red).At(0, 0, -0.056f, AlongZ, Centimetre).Lathe(8, new(0.9f, 0), new(1.65f, 1.2f), new(1.85f, 5), new(1.65f, 9.2f))
        .Paint(Palette.Gold)
        .At(0, 0, 0.034f, AlongZ, Centimetre).Lathe(8, new(1.65f, 0), new(1.9f, 0.2f), new(1.9f, 0.6f), new(1.65f, 0.8f))
        .Paint(Ink).At(0, 0, 0.04f, AlongZ, Centimetre).Lathe(8, new(1.6f, 0), new(1.35f, 0.8f), new(0.9f, 0.9f))
        .At(0, 0, 0.079f, AlongZ, Centimetre).Lathe(8, new(0.9f, -0.1f), new(1.35f, 0), new(1.75f, 0.9f))
        .Paint(Palette.Gold)
        .At(0, 0, 0.087f, AlongZ, Centimetre).Lathe(8, new(1.75f, 0), new(2.05f, 0.3f), new(2.05f, 0.7f), new(1.4f, 1.1f))
        .Paint(Ink).At(0, -0.098f, -0.032f, GripTilt, Centimetre).Lathe(8, new(1.35f, 0), new(1.55f, 2), new(1.25f, 6), new(1.4f, 9.2f))
        .Paint(Palette.Gold).At(0, -0.106f, -0.0346f, GripTilt, Centimetre).Lathe(8, new(0.6f, 0), new(1.45f, 0.3f), new(1.45f, 0.9f));

    /// <summary>
    /// Hangs below its origin, where the bone turns, so that a press swings it from the upper end.
    /// </summary>
    public static readonly Mesh Trigger = Make("Trigger", m => m
        .Paint(Palette.Gold).At(0, -0.012f, 0, new Vector3(-14, 0, 0), Centimetre).Box(new Vector3(0.7f, 2.8f, 0.6f), 0.2f));

    public static readonly Mesh Button = Make("Button", m => m.Paint(Ivory).At(0, 0, 0, default, Centimetre).Prism(6, 0.42f, 0.45f, 0.12f));

    public static readonly Mesh Stick = Make("Stick", m => m
        .Paint(Palette.Gold).At(0, 0, 0, default, Centimetre).Prism(6, 0.22f, 0.7f)
        .Paint(Ink).At(0, 0.0065f, 0, default, Centimetre).Prism(8, 0.72f, 0.36f, 0.12f));

    /// <summary>Runs along +z from its hinge at the origin and curves in towards the barrel's axis.</summary>
    public static readonly Mesh Petal = Make("Petal", m =>
    {
        // Height is measured from the hinge, 1.35 cm off the axis. The last -1.15 thus brings an
        // unpitched tip within 0.2 cm of the axis, where the petals nearly meet. Width is half the
        // petal's breadth.
        Span<(float Along, float Out, float Width)> outline =
        [
            (0, 0, 0.7f), (1.6f, 0.6f, 1.25f), (3.6f, 0.6f, 1.25f), (5.6f, -0.2f, 0.8f), (7.2f, -1.15f, 0.12f),
        ];
        var rings = new List<Vector3[]>();
        var rib = new List<Vector3>();
        foreach (var (along, height, width) in outline)
        {
            // Loft joins the rings point by point, so each must list edge, crest, edge and
            // underside in this order.
            rings.Add([new(-width, height - 0.3f, along), new(0, height + 0.18f, along), new(width, height - 0.3f, along),
                new(0, height - 0.15f, along)]);
            // Slightly above the crest at 0.18, so that the rib is half sunk into the petal.
            rib.Add(new Vector3(0, height + 0.22f, along));
        }
        m.At(0, 0, 0, default, Centimetre).Paint(Palette.Red).Loft(rings).Paint(Palette.Gold).Tube([.. rib], 0.11f, 4);
    });

    // Emissive meshes are white; their renderers tint them.

    /// <summary>The barrel's neck, visible to the player, and the bud between the petals, visible from the front.</summary>
    public static readonly Mesh Lamp = Make("Lamp", m => m
        .Paint(Color.White, glow: 0.55f)
        .At(0, 0, 0.047f, AlongZ, Centimetre).Lathe(8, new(1.2f, 0), new(1.5f, 0.9f), new(1.5f, 2.3f), new(1.2f, 3.3f))
        .At(0, 0, 0.108f, AlongZ, Centimetre).Lathe(6, new(0.3f, -1.2f), new(0.85f, -0.2f), new(0.75f, 0.6f), new(0, 1.8f)));

    public static readonly Mesh Ring = Make("Ring", m =>
    {
        Span<Vector3> path = stackalloc Vector3[16];
        // Sixteen points, 22.5 degrees apart, with no repeated first point because the tube closes
        // itself. The radius of 2.35 clears the gold rim's 2.05.
        for (var i = 0; i < path.Length; i++) path[i] = Maths.Euler(0, 0, i * 360f / path.Length).Rotate(Vector3.UnitY * 2.35f);
        m.Paint(Color.White, glow: 1).At(0, 0, 0, default, Centimetre).Tube(path, 0.13f, 4, closed: true);
    });

    /// <summary>A flat arrowhead pointing along +z.</summary>
    public static readonly Mesh Arrow = Make("Arrow", m => m
        .Paint(Color.Hex("#4F9BFF"), glow: 0.45f).At(0, 0, 0, default, Centimetre).Loft([Dart(0), Dart(0.25f)]));

    /// <summary>A sleeve around the barrel for the moving light band.</summary>
    public static readonly Mesh Band = Make("Band", m => m
        .At(0, 0, 0, default, Centimetre).Loft([Octagon(1.75f, -4.2f), Octagon(1.95f, -0.6f), Octagon(1.75f, 3.3f)]));

    static Vector3[] Dart(float height) => [new(-1.1f, height, -0.5f), new(0, height, 1), new(1.1f, height, -0.5f)];

    /// <summary>
    /// Its corners start half a step off the X axis, at -22.5 degrees. The band's radii keep 0.1 cm
    /// above the barrel's, such as 1.95 over 1.85 at z = -0.6, so a thicker barrel would swallow
    /// it.
    /// </summary>
    static Vector3[] Octagon(float radius, float along)
    {
        var ring = new Vector3[8];
        for (var i = 0; i < ring.Length; i++)
            ring[i] = Maths.Euler(0, 0, (i + 0.5f) * -45).Rotate(Vector3.UnitX * radius) with { Z = along };
        return ring;
    }

    static Mesh Make(string name, Action<MeshBuilder> shape) => new MeshBuilder().With(shape).Build(name);
}
