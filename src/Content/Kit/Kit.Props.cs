/*
 * Builds smaller things that are carried, filled or watched, among them a ball and an egg for the
 * magnet, a rain cloud, a nest, a shelf, a tray and a paper booth. Ball and Egg go through Carry,
 * which needs their colliders first. Nest and CrateShelf find what they take by name alone, so
 * their _FitTargetName has to equal the name that Egg and Crate pass to Put. Cloud and Booth
 * return a child, the rain or the paper front, so that a caller can switch that part without the
 * rest.
 */
namespace Content;

// Things that are laid, carried and filled.
public sealed partial class Kit
{
    /// <summary>A ball for the magnet, in kilograms.</summary>
    public SceneObject Ball(Vector3 at, float radius = 0.35f, float mass = 10) => Put("Ball", at + new Vector3(0, radius, 0), 0, o =>
    {
        // The object sits at the middle of the ball, one radius above the place, so collider and
        // mesh are both centred on it. Carry adds the Body whose AngularDrag is set at the end, so
        // that line has to stay after it.
        o.Add(new SphereCollider { Radius = radius });
        Carry(o, mass, $"Ball {radius}", m =>
        {
            m.Lacquer(look.Accent).Ball(radius, 12);
            m.Lacquer(Palette.Gold);
            // Three upright hoops 60 degrees apart go all the way round, as one at 180 would fall
            // on the one at 0.
            foreach (var yaw in (ReadOnlySpan<int>)[0, 60, 120])
                SpiritShapes.AddRing(m.At(0, 0, 0, new Vector3(90, yaw, 0)), radius * 1.01f, radius * 0.07f, radius * 0.12f, 20);
        });
        // Grass lets no ball roll on for ever.
        o.Get<Body>()!.AngularDrag = 2;
    });

    /// <summary>A heavy drum of stone that only lies there.</summary>
    public SceneObject Millstone(Vector3 at, float mass, float height = 0.8f) => Put("Millstone", at + new Vector3(0, height / 2, 0), 0, o =>
    {
        // It gets a Body without Carry, hence no Grabbable for the magnet to take.
        o.Add(new Body { Mass = mass });
        Solid(o, Vector3.Zero, new Vector3(1.1f, height, 1.1f));
        ShowApart(o, m =>
        {
            m.Paper(look.Stone * 0.8f).At(0, -height / 2, 0).Prism(14, 0.62f, height, 0.06f).Lacquer(Palette.Gold).At(0, height / 2, 0).Prism(6, 0.16f, 0.03f, 0.01f);
            SpiritShapes.AddRing(m.Lacquer(Palette.Ink).At(0, 0, 0), 0.61f, 0.12f, 0.04f, 14);
            m.Paper(look.Stone * 0.6f);
            for (var i = 0; i < 7; i++)
            {
                // After the turn the side of 0.36 points outwards. Centred at 0.37 it reaches from
                // 0.19 to 0.55, between the hub at 0.16 and the rim at 0.62.
                var yaw = i * 360f / 7;
                var place = Maths.Euler(0, yaw, 0).Forward() * 0.37f;
                m.At(place.X, height / 2, place.Z, new Vector3(0, yaw, 0)).Box(new Vector3(0.05f, 0.03f, 0.36f), 0.01f);
            }
        });
    });

    /// <summary>A low edge of stone.</summary>
    public SceneObject Kerb(Vector3 at, float width, float depth, float height = 0.24f) => Put("Kerb", at, 0, o =>
    {
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(width, height, depth));
        Show(o, m => m.Paper(look.Stone * 0.85f).At(0, height / 2, 0).Box(new Vector3(width, height, depth), 0.04f));
    });

    /// <summary>A round stone that counts something. It vanishes when it is switched off.</summary>
    public SceneObject Pebble(Vector3 at) => Put("Pebble", at, 0, o => ShowAlike(o, "Pebble", m => m.Paper(Color.Lerp(look.Stone, Color.White, 0.4f))
        .Lathe(9, new(0.1f, 0), new(0.17f, 0.06f), new(0.12f, 0.14f), new(0, 0.16f))));

    /// <summary>A cloud of paper on a pole. The object that comes back is its rain, on an object that watches the ground below it.</summary>
    public SceneObject Cloud(Vector3 at, float height = 3.2f) => Put("Cloud", at, 0, o =>
    {
        // Watches from 0.1 to 1.1 above the place. It belongs to the cloud itself while the caller
        // receives the rain, so it is to be found on the parent of the returned object.
        Trigger(o, new Vector3(0, 0.6f, 0), new Vector3(1.3f, 1, 1.3f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.75f).At(0, 0, 1.3f).Prism(8, 0.24f, 0.14f, 0.03f).Lacquer(look.Accent).At(0, 0.1f, 1.3f).Prism(8, 0.07f, height);
            m.At(0, 0, 0).Beam(new(0, height, 1.4f), new(0, height, -0.1f), new(0.1f, 0.1f), bevel: 0.02f);
            m.Paper(Color.Hex("#EEF3F6"));
            foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)[(0, 0, 0, 0.5f), (0.5f, -0.08f, 0.1f, 0.36f),
                (-0.5f, -0.06f, -0.05f, 0.4f), (0.15f, 0.1f, -0.35f, 0.34f), (-0.2f, 0.05f, 0.38f, 0.36f)])
                m.At(x, height + y, z).Lathe(9, new(size * 0.6f, -size * 0.35f), new(size, -size * 0.2f), new(size * 0.85f, size * 0.3f), new(size * 0.3f, size * 0.6f));
        });
    }).Child("Rain", r =>
    {
        r.SetActive(false);
        r.Transform.LocalPosition = new Vector3(0, height - 0.3f, 0);
        // Drops start at rest. Under a pull of 11 they fall 0.5 * 11 * 0.36 = 2 in the shortest
        // life and 3.1 in the longest, which suits the start at 2.9 that the default height gives.
        // At most 90 * 0.75 = 68 live at once, within the capacity of 120.
        r.Add(new ParticleSystem
        {
            Materials = [Surfaces.Scraps],
            Shape = EmitterShape.Box,
            Extent = new Vector3(0.6f, 0.1f, 0.6f),
            Rate = 90,
            Capacity = 120,
            Life = new(0.6f, 0.75f),
            Speed = default,
            Size = new(0.025f, 0.05f),
            Force = new Vector3(0, -11, 0),
            Color = Color.Hex("#7FB7D8"),
        });
    });

    /// <summary>A smooth egg for the magnet. It can't be taken yet.</summary>
    public SceneObject Egg(Vector3 at) => Put("Egg", at + new Vector3(0, 0.5f, 0), 0, o =>
    {
        o.Add(new SphereCollider { Radius = 0.26f });
        Carry(o, 3, "Egg", m =>
        {
            // The profile runs upwards as pairs of radius and height. It begins and ends at radius
            // 0, which closes the shell at both tips.
            m.Lacquer(Palette.Paper)
                .Lathe(12, new(0, -0.27f), new(0.13f, -0.24f), new(0.23f, -0.12f), new(0.25f, 0), new(0.2f, 0.17f), new(0.1f, 0.29f), new(0, 0.33f));
            m.Lacquer(Palette.Gold);
            SpiritShapes.AddRing(m.At(0, -0.02f, 0), 0.255f, 0.03f, 0.03f, 16);
        })._IsEnabled = false;
    });

    /// <summary>
    /// A vessel of four walls and a floor. One solid box would fill the hollow, and nothing could
    /// lie in it.
    /// </summary>
    public SceneObject Basket(Vector3 at) => Put("Basket", at, 0, o =>
    {
        // The pair names the side. For (1, 0) the wall stands at x 0.36, 0.08 thick and 0.8 long
        // in z; for (0, 1) the two sizes change places.
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            Solid(o, new Vector3(x * 0.36f, 0.2f, z * 0.36f), new Vector3(x == 0 ? 0.8f : 0.08f, 0.4f, z == 0 ? 0.8f : 0.08f));
        Solid(o, new Vector3(0, 0.08f, 0), new Vector3(0.7f, 0.16f, 0.7f));
        Show(o, AddBowl);
    });

    /// <summary>Takes an egg, and glows while one is on its way.</summary>
    public SceneObject Nest(Vector3 at) => Put("Nest", at, 0, o =>
    {
        Solid(o, new Vector3(0, 0.35f, 0), new Vector3(0.7f, 0.7f, 0.7f));
        var place = o.Child("Place", p => p.Transform.LocalPosition = new Vector3(0, 1, 0));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.8f).Prism(8, 0.42f, 0.5f, 0.06f);
            // AddBowl draws at the builder's origin, so From lifts the bowl onto the foot and
            // sinks it 0.08 into the top at 0.5.
            AddBowl(m.From(new Vector3(0, 0.42f, 0)));
        });
        o.Child("Glow", g =>
        {
            // Dark until other code switches it on; nothing in this method does.
            g.SetActive(false);
            g.Transform.LocalPosition = new Vector3(0, 0.9f, 0);
            AddLight(g, "Nest", m => SpiritShapes.AddRing(m, 0.6f, 0.05f, 0.05f, 24));
        });
        // The egg is led to Place, 1 above the ground. Only its position is fitted; the turn is
        // not asked for, as it is in CrateShelf.
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = Trigger(o, new Vector3(0, 1.1f, 0), new Vector3(1.5f, 1.5f, 1.5f)),
            _FitTargetName = "Egg",
            _FitLocator = place.Transform,
            _FitPosition = (true, true, true),
        });
    });

    /// <summary>A shelf that takes a crate and turns it to the front. The place lies on it.</summary>
    public SceneObject CrateShelf(Vector3 at) => Put("Shelf", at, 0, o =>
    {
        // The upper face of the board lies at 0, so the given place is the surface a crate stands
        // on.
        Solid(o, new Vector3(0, -0.06f, 0), new Vector3(1.3f, 0.12f, 0.8f));
        Show(o, m =>
        {
            m.Paper(Palette.Wood).At(0, -0.06f, 0).Box(new Vector3(1.3f, 0.12f, 0.8f), 0.02f).Lacquer(look.Accent);
            foreach (var side in Sides)
            {
                m.At(side * 0.5f, 0, 0).Beam(new(0, -0.12f, -0.3f), new(0, -0.55f, 0.34f), new(0.08f, 0.1f));
                m.At(side * 0.68f, 0.3f, 0.3f).Box(new Vector3(0.08f, 0.8f, 0.08f), 0.02f);
            }
            m.At(0, 0.72f, 0.3f).Box(new Vector3(1.44f, 0.08f, 0.1f), 0.02f);
        });
        // The target is the object name, the same for crates of all sizes, and not the mesh name
        // with the size in it. The trigger reaches to z -0.65, 0.25 in front of the board, so it
        // meets a crate before that is over the shelf.
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = Trigger(o, new Vector3(0, 0.4f, -0.1f), new Vector3(1.3f, 1.1f, 1.1f)),
            _FitTargetName = "Crate",
            _FitPosition = (true, true, true),
            _FitRotation = true,
        });
    });

    /// <summary>A table with an edge. Its trigger tells what lies on it.</summary>
    public SceneObject Tray(Vector3 at) => Put("Tray", at, 0, o =>
    {
        Solid(o, new Vector3(0, 0.3f, 0), new Vector3(1.6f, 0.6f, 1.6f));
        foreach (var side in Sides)
        {
            Solid(o, new Vector3(side * 0.76f, 0.68f, 0), new Vector3(0.1f, 0.18f, 1.6f));
            Solid(o, new Vector3(0, 0.68f, side * 0.76f), new Vector3(1.6f, 0.18f, 0.1f));
        }
        // The zone runs from 0.65 to 1.25 and is 1.3 wide. It stays clear of the table top at 0.6
        // and of the edge, whose inner faces are at 0.71.
        Trigger(o, new Vector3(0, 0.95f, 0), new Vector3(1.3f, 0.6f, 1.3f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.8f).At(0, 0.25f, 0).Box(new Vector3(1.2f, 0.5f, 1.2f), 0.05f).Lacquer(Palette.Ink).At(0, 0.54f, 0)
                .Box(new Vector3(1.6f, 0.12f, 1.6f), 0.03f);
            m.Lacquer(look.Accent);
            foreach (var side in Sides)
            {
                // A length of 1.62 ends at 0.81, flush with the outer face of the crossing bar at
                // 0.76 + 0.05.
                m.At(side * 0.76f, 0.68f, 0).Box(new Vector3(0.1f, 0.18f, 1.62f), 0.02f);
                m.At(0, 0.68f, side * 0.76f).Box(new Vector3(1.62f, 0.18f, 0.1f), 0.02f);
            }
        });
    });

    /// <summary>A small house without a door. The object that comes back is its front of paper.</summary>
    public SceneObject Booth(Vector3 at, float width = 2.2f, float height = 2.1f)
    {
        var booth = Put("Booth", at, 0, o =>
        {
            foreach (var side in Sides) Solid(o, new Vector3(side * width / 2, height / 2, 0), new Vector3(0.16f, height, width));
            Solid(o, new Vector3(0, height / 2, width / 2), new Vector3(width, height, 0.16f));
            Solid(o, new Vector3(0, height + 0.1f, 0), new Vector3(width + 0.2f, 0.2f, width + 0.2f));
            Show(o, m =>
            {
                m.Paper(Color.Lerp(look.Stone, Color.White, 0.45f));
                foreach (var side in Sides) m.At(side * width / 2, height / 2, 0).Box(new Vector3(0.1f, height, width));
                m.At(0, height / 2, width / 2).Box(new Vector3(width, height, 0.1f)).Lacquer(look.Accent);
                foreach (var x in Sides)
                    foreach (var z in Sides) m.At(x * width / 2, 0, z * width / 2).Prism(6, 0.1f, height);
                AddRoof(m.From(new Vector3(0, height + 0.05f, 0)), width + 1, width + 1);
            });
        });
        // The front is a child with its own box and mesh, so switching it off opens the booth and
        // leaves walls and roof. At width 2.2 the walls are 2.04 apart inside, and the sheet of 2
        // fits with 0.02 free on either side.
        return booth.Child("Paper", p =>
        {
            p.Transform.LocalPosition = new Vector3(0, 0, -width / 2);
            Solid(p, new Vector3(0, height / 2, 0), new Vector3(width - 0.2f, height, 0.06f));
            ShowPaper(p, width - 0.2f, height);
        });
    }

    /// <summary>A screen of paper on thin laths that can become more or less clear.</summary>
    MeshRenderer ShowPaper(SceneObject o, float width, float height)
    {
        var paper = ShowApart(o, m =>
        {
            m.Paper(Color.Hex("#FBF6EA")).At(0, height / 2, 0).Box(new Vector3(width, height, 0.02f)).Paper(Palette.Wood * 0.8f);
            // The laths are 0.05 deep and the sheet 0.02, so they stand out on both faces. At
            // width 2 the uprights are at -0.75, -0.25, 0.25 and 0.75.
            for (var i = 0; i < 4; i++) m.At(((i + 0.5f) / 4 - 0.5f) * width, height / 2, 0).Box(new Vector3(0.03f, height, 0.05f));
            for (var i = 0; i < 5; i++) m.At(0, (i + 0.5f) / 5 * height, 0).Box(new Vector3(width, 0.03f, 0.05f));
        });
        // Each screen gets a new material, so a change to one leaves the others as they are. The
        // transparent blend is what makes the alpha count.
        paper.Materials = [new Material("Screen", Color.White.WithAlpha(0.95f)) { Blend = Blend.Transparent }];
        return paper;
    }

    /// <summary>A round vessel of plaited straw.</summary>
    void AddBowl(MeshBuilder m)
    {
        // The profile climbs the outside to the lip at 0.4, then comes back down inside to 0.12.
        // That second half gives the bowl its inner wall.
        m.Paper(Palette.Wood * 1.25f).Lathe(12, new(0.26f, 0), new(0.4f, 0.12f), new(0.48f, 0.36f), new(0.44f, 0.4f), new(0.38f, 0.34f), new(0.28f, 0.16f),
            new(0.1f, 0.12f));
        m.Paper(look.Accent);
        // At height 0.24 the outer wall has a radius of 0.44, halfway between 0.4 and 0.48, so a
        // ring of 0.445 sits just outside it.
        SpiritShapes.AddRing(m.At(0, 0.24f, 0), 0.445f, 0.03f, 0.05f, 18);
    }
}
