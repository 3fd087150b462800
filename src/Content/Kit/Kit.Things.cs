/*
 * Builds the scenery of a place, from lanterns, boards and banners to stones, plants and falling
 * petals. As a rule Put creates the object and a callback draws its mesh, with sizes derived from
 * a few parameters so that the parts still meet when these change. Lantern, Board, Rock and Tree
 * also get a collider here, while Chain, Banner and Grass are only drawn and Petals is a particle
 * system. Colours come from the kit's look and the shared palette, and m.Roll varies what grows or
 * lies about.
 */
namespace Content;

// What makes a place: light, signs, stones and what grows.
public sealed partial class Kit
{
    /// <summary>A lantern of stone with paper in its windows.</summary>
    public SceneObject Lantern(Vector3 at, float height = 1.4f, float yaw = 0) => Put("Lantern", at, yaw, o =>
    {
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(0.34f, height, 0.34f));
        Show(o, m =>
        {
            // The upper parts are measured down from the height and only the column stretches. At
            // 1.4 the column ends at 0.81, the tray reaches from 0.8 to 0.97, the window from 0.96
            // to 1.2 and the roof from there to 1.4. The height must stay above 0.92, or the
            // profile of the column would run backwards.
            m.Paper(look.Stone * 0.75f).At(0, 0, 0).Prism(6, 0.27f, 0.14f, 0.03f).At(0, 0.13f, 0).Lathe(6, new(0.13f, 0), new(0.08f, 0.2f), new(0.09f, height - 0.72f));
            m.At(0, height - 0.6f, 0).Lathe(6, new(0.1f, 0), new(0.25f, 0.1f), new(0.25f, 0.15f), new(0.17f, 0.17f));
            m.Paper(look.Light, 0.45f).At(0, height - 0.44f, 0).Prism(6, 0.16f, 0.24f);
            m.Paper(look.Stone * 0.6f).At(0, height - 0.2f, 0).Roof(0.74f, 0.74f, 0.2f, 0.07f, 0.05f).At(0, height, 0).Ball(0.05f, 6);
        });
    });

    /// <summary>A chain that hangs between two points, the lower the more it sags.</summary>
    public SceneObject Chain(Vector3 from, Vector3 to, float sag = 0.5f, float size = 0.22f) => Put("Chain", from, 0, o => Show(o, m =>
    {
        m.Lacquer(Palette.Ink * 1.4f);
        var way = to - from;
        // The points of the chain are relative to its start, so in a mirrored kit the way to the
        // other end has to be turned round as well.
        if (IsMirrored) way.X = -way.X;
        // A parabola stands in for the hanging curve: it adds nothing at the ends and the full sag
        // in the middle. With a sag of 0.5, a quarter of the way hangs 0.375 lower.
        Vector3 At(float t) => way * t - Vector3.UnitY * (sag * 4 * t * (1 - t));
        // The number follows from the straight distance, not from the longer curve. Links are 0.72
        // of their size apart so that they reach into each other: 3 metres at 0.22 give 18 links.
        var links = Math.Max((int)(way.Length() / (size * 0.72f)), 2);
        for (var i = 0; i < links; i++)
        {
            var (a, b) = (At((float)i / links), At((i + 1f) / links));
            // Every other link is turned by 90 degrees about its own length, as in a real chain.
            var yaw = (Maths.LookRotation(b - a) * Maths.Euler(0, 0, i % 2 * 90)).ToEuler();
            m.At((a.X + b.X) / 2, (a.Y + b.Y) / 2, (a.Z + b.Z) / 2, yaw).Link(size, size * 0.6f, size * 0.16f);
        }
    }));

    /// <summary>A dark board on two posts with a caption to read.</summary>
    public SceneObject Board(Vector3 at, string captionId, float width = 2.2f, float height = 1.1f, float yaw = 0) => Put("Board", at, yaw, o =>
    {
        // The lower edge of the board is always 0.75 above the ground; a height of 1.1 puts its
        // middle at 1.3.
        var middle = 0.75f + height / 2;
        // The collider also fills the space between the posts, from the ground to the upper edge,
        // so nobody walks through beneath the board.
        Solid(o, new Vector3(0, (0.75f + height) / 2, 0), new Vector3(width, 0.75f + height, 0.14f));
        Show(o, m =>
        {
            m.Lacquer(look.Accent);
            foreach (var side in Sides) m.At(side * (width / 2 - 0.16f), 0, 0.05f).Prism(6, 0.07f, middle + height / 2 - 0.1f);
            m.Lacquer(Palette.Gold).At(0, middle, 0).Box(new Vector3(width + 0.07f, height + 0.07f, 0.07f), 0.02f);
            // The slate stands out before the golden frame: its front is at -0.06, that of the
            // frame at -0.035. The text below at -0.07 lies just before both.
            m.Slate().At(0, middle, -0.02f).Box(new Vector3(width, height, 0.08f), 0.02f);
            m.Lacquer(Palette.Ink).At(0, middle + height / 2 + 0.06f, 0).Roof(width + 0.5f, 0.5f, 0.2f, 0.06f, 0.05f);
        });
        var text = o.Child("Text", t => t.Transform.LocalPosition = new Vector3(0, middle, -0.07f)).Add(new TextMesh
        {
            Layout = new Vector2(width - 0.3f, height - 0.2f),
        });
        o.Add(new Sign { Captions = Caption(o, captionId, text) });
    });

    /// <summary>A long cloth on a pole.</summary>
    public SceneObject Banner(Vector3 at, float height = 3.4f, float yaw = 0) => Put("Banner", at, yaw, o => Show(o, m =>
    {
        var cloth = height * 0.62f;
        m.Paper(look.Stone * 0.75f).At(0, 0, 0).Prism(6, 0.18f, 0.16f, 0.03f);
        // The turn by 90 degrees makes the cloth hang down from the rod. At a height of 3.4 it is
        // about 2.1 long and ends about 1.2 above the ground.
        m.At(0.36f, height - 0.09f, 0, new Vector3(90, 0, 0)).Cloth(look.Accent, cloth, 0.6f, 0.6f, 6);
        // The pale stripe lies 0.012 before the cloth, so it shows on the front only.
        m.At(0.36f, height - 0.09f, -0.012f, new Vector3(90, 0, 0)).Cloth(Color.Lerp(look.Stone, Color.White, 0.6f), cloth * 0.9f, 0.1f, 0.1f, 6);
        m.Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.035f, height).At(0.34f, height - 0.08f, 0).Box(new Vector3(0.78f, 0.04f, 0.04f));
        m.Lacquer(Palette.Gold).At(0, height + 0.1f, 0).Ball(0.06f, 6);
    }));

    /// <summary>A stone as large as it is wide, half in the ground.</summary>
    public SceneObject Rock(Vector3 at, float size = 1) => Put("Rock", at, 0, o =>
    {
        // The sphere shares the middle of the large stone but is a tenth smaller than the drawn
        // one, so one can come right up to its uneven surface. The small stone beside it has no
        // collider.
        o.Add(new SphereCollider { Radius = size * 0.45f, Center = new Vector3(0, size * 0.1f, 0) });
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.75f).At(0, size * 0.1f, 0, new Vector3(m.Roll(-20, 20), m.Roll(0, 360), m.Roll(-20, 20))).Ball(size / 2, 7, 0.16f);
            m.At(size * m.Roll(0.3f, 0.5f), 0, size * m.Roll(-0.3f, 0.3f), new Vector3(0, m.Roll(0, 360), 0)).Ball(size * 0.22f, 6, 0.16f);
        });
    });

    /// <summary>A bent trunk that carries clouds of leaves.</summary>
    public SceneObject Tree(Vector3 at, float height = 4) => Put("Tree", at, 0, o =>
    {
        // Only the trunk is solid: for a height of 4 the capsule is 0.24 in radius and reaches
        // from the ground to 3.2. The leaves can be passed through.
        o.Add(new CapsuleCollider { Radius = height * 0.06f, Height = height * 0.8f, Center = new Vector3(0, height * 0.4f, 0) });
        Show(o, m => AddTree(m, height));
    });

    /// <summary>Tufts of grass, strewn over a circle.</summary>
    public SceneObject Grass(Vector3 at, float radius, int tufts) => Put("Grass", at, 0, o => Show(o, m =>
    {
        for (var i = 0; i < tufts; i++)
        {
            // The square root spreads the tufts evenly over the area. A roll of 0.25 lands at half
            // the radius, and the inner half does hold a quarter of the area; without the root
            // they would crowd in the middle.
            var place = Maths.Euler(0, m.Roll(0, 360), 0).Forward() * (radius * MathF.Sqrt(m.Roll(0, 1)));
            var color = look.Leaf * m.Roll(0.9f, 1.3f);
            // The six blades share the place and colour of their tuft, but each rolls its own
            // slant, direction and length.
            for (var blade = 0; blade < 6; blade++)
                m.At(place.X, 0, place.Z, new Vector3(m.Roll(-86, -58), m.Roll(0, 360), 0)).Cloth(color, m.Roll(0.2f, 0.46f), 0.07f, 0.005f);
        }
    }));

    /// <summary>Wide patches of grass on level ground.</summary>
    public void Meadow(float height, params ReadOnlySpan<(float X, float Z)> places)
    {
        foreach (var (x, z) in places) Grass(new(x, height, z), 1.4f, 9);
    }

    /// <summary>Petals that drift down over a stretch of ground.</summary>
    public SceneObject Petals(Vector3 at, float width, float height = 6) => Put("Petals", at + new Vector3(0, height, 0), 0, o => o.Add<ParticleSystem>(p =>
    {
        p.Materials = [Surfaces.Scraps];
        p.Shape = EmitterShape.Box;
        p.Extent = new Vector3(width / 2, 0.5f, width / 2);
        // Rate, capacity and life belong together. A width of 10 gives 8 petals a second, and with
        // at most 11 seconds of life 88 are in the air, just under the capacity of 90. A longer
        // life or higher rate needs more capacity.
        p.Rate = width * 0.8f;
        p.Capacity = (int)(width * 9);
        p.Life = new(8, 11);
        p.Speed = new(0, 0.2f);
        p.Size = new(0.03f, 0.06f);
        p.Spin = new(-90, 90);
        p.Force = new Vector3(0.25f, -0.5f, 0.1f);
        p.Drag = 0.8f;
        var petal = Color.Lerp(look.Leaf, Color.White, 0.35f);
        // Petals fade in during the first tenth of their life and out during the last, so none
        // pops up or vanishes suddenly.
        p.ColorOverLife = new Gradient((0, petal.WithAlpha(0)), (0.1f, petal), (0.9f, petal), (1, petal.WithAlpha(0)));
    }));

    void AddTree(MeshBuilder m, float height)
    {
        // One turn is rolled for the whole tree, so trunk, branches and leaves bend in the same
        // plane and stay joined.
        var lean = Maths.Euler(0, m.Roll(0, 360), 0);
        // Both arguments are shares of the height, so the tree keeps its shape at any size:
        // At(0.5, 0.1) lies 2 up and 0.4 aside for a height of 4.
        Vector3 At(float up, float aside) => lean.Rotate(new Vector3(aside, up, 0) * height);
        // The trunk begins a little below the ground so that no gap shows at its foot.
        m.Paper(Palette.Wood * 0.75f).Bar([At(-0.02f, 0), At(0.2f, 0.05f), At(0.42f, -0.02f), At(0.62f, 0.07f), At(0.8f, 0.03f)], height * 0.045f, 6);
        // Both branches start close to the line of the trunk and end just short of the two lowest
        // clouds of leaves, so moving one means moving the other.
        m.Bar([At(0.4f, -0.02f), At(0.55f, -0.16f)], height * 0.024f, 5).Bar([At(0.3f, 0.02f), At(0.45f, 0.22f)], height * 0.024f, 5);
        foreach (var (along, side, reach) in (ReadOnlySpan<(float, float, float)>)[(0.5f, 0.26f, 0.17f), (0.6f, -0.2f, 0.2f), (0.74f, 0.14f, 0.19f), (0.86f, 0.02f, 0.22f)])
        {
            var p = At(along, side);
            m.Paper(look.Leaf * m.Roll(0.88f, 1.15f)).At(p.X, p.Y, p.Z, new Vector3(0, m.Roll(0, 360), 0));
            // The profile is widest at the level of the cloud's own place and rises further than
            // it drops: with a reach of 0.2 and a height of 4 it is 0.8 in radius, 0.37 up and 0.1
            // down.
            m.Lathe(9, new(reach * height * 0.55f, -reach * height * 0.12f), new(reach * height, 0), new(reach * height * 0.8f, reach * height * 0.28f), new(reach * height * 0.3f, reach * height * 0.46f));
        }
    }
}
