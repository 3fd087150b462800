/*
 * Surrounds a level with scenery: a ring of isles, chained in pairs, and a wedge of paper cranes.
 * Each method puts one parent object at the middle and builds under it with a kit rooted there.
 * Both kits take over this one's palette and seed.
 */
namespace Content;

// What lies around a level, out of reach.
public sealed partial class Kit
{
    /// <summary>Isles all round, near and far, some with a tower or a tree, and great chains that hold them together.</summary>
    public SceneObject Vista(Vector3 middle, float nearest = 45, int isles = 11) => Put("Vista", middle, 0, o =>
    {
        // Must come before the first static mesh, as a kit uses the batch it finds on its root and
        // otherwise adds a plain one.
        o.Add(new StaticBatch { Stretch = 160, CastsShadow = false });
        var around = new Kit(o, look, seed) { IsMirrored = IsMirrored };
        var chance = new MeshBuilder(seed + 77);
        var before = Vector3.Zero;
        for (var i = 0; i < isles; i++)
        {
            var away = nearest * chance.Roll(1, 2.4f);
            // With 11 isles a step is 32.7 degrees. An isle strays by at most 0.3 of it, so
            // neighbours never swap places.
            var at = Maths.Euler(0, (i + chance.Roll(-0.3f, 0.3f)) * 360 / isles, 0).Forward() * away + new Vector3(0, chance.Roll(-16, 9), 0);
            var size = chance.Roll(0.16f, 0.3f) * away;
            around.Show(around.Put("Isle", at), m =>
            {
                _ = new IsleShape(m, look, size, size * m.Roll(0.8f, 1.2f)).Build();
                if (i % 3 == 0) AddPagoda(m, size * 0.34f, 2 + i % 4);
            });
            if (i % 3 == 1) around.Show(around.Put("Tree", at), m => AddTree(m, size * 0.6f));
            // Joins isles 0 and 1, 2 and 3 and so on; the last of an odd number stays free.
            if (i % 2 == 1) around.Chain(before, at - new Vector3(0, 0.6f, 0), away * 0.12f, 2.4f);
            before = at - new Vector3(0, 0.6f, 0);
        }
    });

    /// <summary>A flight of paper cranes that circles over a place.</summary>
    public SceneObject Cranes(Vector3 middle, float radius = 26, int count = 7) => Put("Cranes", middle, 0, o =>
    {
        o.Add(new Turning { Speed = new Vector3(0, 5, 0) });
        var flight = new Kit(o, look, seed);
        for (var i = 0; i < count; i++)
        {
            // In a wedge, the first ahead.
            var (behind, side) = ((i + 1) / 2, i % 2 * 2 - 1);
            // Each rank trails by 160 / radius degrees, about 2.8 m of arc at any radius. The
            // place on the circle lies 90 degrees behind the yaw, so each crane faces along the
            // tangent.
            var yaw = 90 - behind * 160 / radius;
            var away = Maths.Euler(0, yaw - 90, 0).Forward() * (radius + side * behind * 2.2f);
            flight.Show(flight.Put("Crane", away + new Vector3(0, behind * 0.7f, 0), yaw), AddCrane);
        }
    });

    static void AddCrane(MeshBuilder m)
    {
        var white = Color.Hex("#FFFAF0");
        foreach (var side in Sides) m.At(0, 0.05f, 0, new Vector3(-16, side * 90, 0)).Cloth(white, 1.5f, 0.75f, 0.03f, 3);
        m.Paper(white * 0.94f).At(0, 0, 0, new Vector3(90, 0, 0)).Lathe(4, new(0, -0.5f), new(0.15f, 0), new(0, 0.5f));
        // At(0, 0, 0) ends the body's tilt, for the tail below as well.
        m.At(0, 0, 0).Beam(new(0, 0.02f, 0.3f), new(0, 0.36f, 0.85f), new(0.05f, 0.07f)).Beam(new(0, 0.36f, 0.82f), new(0, 0.26f, 1.08f), new(0.03f, 0.05f));
        m.Beam(new(0, 0.02f, -0.3f), new(0, 0.3f, -0.95f), new(0.04f, 0.08f));
    }
}
