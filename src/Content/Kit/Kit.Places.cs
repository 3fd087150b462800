/*
 * Builds the places of a map that one goes onto, into or through, such as a balcony, a cave, a
 * curtain or a pond. Apart from Haze, which only fills a zone with flakes, the public methods make
 * a named object and furnish it in a callback: boxes for collision, then a mesh drawn for the eye.
 * The two are stated separately, so a change of size has to be made in both. Positions are local
 * to the object, and open fronts face -z.
 */
using Game.Effect;

namespace Content;

// What one goes into, onto or through.
public sealed partial class Kit
{
    /// <summary>A balcony on posts, its floor at the place. Its front is open to whoever comes up there.</summary>
    public SceneObject Lookout(Vector3 at, float width = 4.4f, float depth = 3.4f) => Ground("Lookout", at, 0, o =>
    {
        Solid(o, new Vector3(0, -0.12f, 0), new Vector3(width, 0.24f, depth));
        foreach (var side in Sides) Solid(o, new Vector3(side * width / 2, 0.5f, 0), new Vector3(0.12f, 1, depth));
        // Sides and back get a rail box 1 high. None stands at -depth / 2, and that gap is the way
        // in.
        Solid(o, new Vector3(0, 0.5f, depth / 2), new Vector3(width, 1, 0.12f));
        Show(o, m =>
        {
            m.Paper(Palette.Wood);
            // Nine planks share the width, and (i + 0.5) / 9 - 0.5 gives the middle of plank i. At
            // width 4.4 they run from -1.96 to 1.96, each 0.02 narrower than its share so that a
            // gap shows.
            for (var i = 0; i < 9; i++) m.At(((i + 0.5f) / 9 - 0.5f) * width, -0.06f, 0).Box(new Vector3(width / 9 - 0.02f, 0.12f, depth), 0.015f);
            m.Lacquer(look.Accent);
            foreach (var x in Sides)
            {
                // -at.Y takes the foot of a post down to height 0, and the length at.Y + 1 brings
                // its top to the rail. A balcony at height 3 gets posts from -3 to 1.
                foreach (var z in Sides) m.At(x * (width / 2 - 0.1f), -at.Y, z * (depth / 2 - 0.1f)).Prism(8, 0.1f, at.Y + 1);
                foreach (var y in (ReadOnlySpan<float>)[0.5f, 0.95f]) m.At(x * (width / 2 - 0.1f), y, 0).Box(new Vector3(0.07f, 0.07f, depth - 0.2f), 0.015f);
            }
            foreach (var y in (ReadOnlySpan<float>)[0.5f, 0.95f]) m.At(0, y, depth / 2 - 0.1f).Box(new Vector3(width - 0.2f, 0.07f, 0.07f), 0.015f);
            m.Lacquer(Palette.Ink).At(0, -0.18f, 0).Box(new Vector3(width + 0.1f, 0.14f, depth + 0.1f), 0.03f);
        });
    });

    /// <summary>A hollow rock, open in front.</summary>
    public SceneObject Cavern(Vector3 at, float width = 4, float height = 2.6f) => Put("Cavern", at, 0, o =>
    {
        var half = width / 2;
        foreach (var side in Sides)
        {
            Solid(o, new Vector3(side * half, height / 2, 0), new Vector3(0.5f, height, width));
            // Two stubs narrow the front. Each is 0.9 wide and ends at half, so width 4 leaves an
            // opening of 4 - 1.8 = 2.2. A width of 1.8 or less would close it.
            Solid(o, new Vector3(side * (half - 0.45f), height / 2, -half), new Vector3(0.9f, height, 0.5f));
        }
        Solid(o, new Vector3(0, height / 2, half), new Vector3(width, height, 0.5f));
        Solid(o, new Vector3(0, height + 0.2f, 0), new Vector3(width + 0.4f, 0.4f, width + 0.4f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.62f);
            void Stone(float x, float y, float z, float size) => m.At(x, y, z, new Vector3(m.Roll(-20, 20), m.Roll(0, 360), m.Roll(-20, 20))).Ball(size, 7, 0.13f);
            for (var i = 0; i < 5; i++)
            {
                // Five steps from -half to half: -2, -1, 0, 1 and 2 at width 4. The value serves
                // as z along the side walls and again as x along the back.
                var z = (i / 4f - 0.5f) * width;
                foreach (var side in Sides)
                    for (var y = 0; y < 3; y++) Stone(side * (half + 0.35f), 0.4f + y * 0.95f, z, m.Roll(0.7f, 0.86f));
                Stone(z, 0.5f, half + 0.4f, 0.85f);
                Stone(z, 1.5f, half + 0.4f, 0.8f);
                Stone(z, 2.5f, half + 0.3f, 0.75f);
            }
            foreach (var side in Sides)
                for (var y = 0; y < 3; y++) Stone(side * (half - 0.4f), 0.4f + y * 0.95f, -half, m.Roll(0.5f, 0.6f));
            m.Paper(look.Stone * 0.55f).At(0, height, 0).Box(new Vector3(width + 0.6f, 0.3f, width + 0.6f), 0.1f).Paper(look.Stone * 0.7f);
            // The remainder and the whole-number quotient each run through -1, 0 and 1, which
            // spreads nine stones in a grid. For i = 5 the factors are 1 in x and 0 in z.
            for (var i = 0; i < 9; i++) Stone((i % 3 - 1) * half * 0.8f, height + 0.35f, (i / 3 - 1) * half * 0.85f, m.Roll(0.85f, 1.05f));
            m.Paper(look.Leaf);
            for (var i = 0; i < 5; i++) m.At(m.Roll(-1.4f, 1.4f), height + 1.12f, m.Roll(-1.4f, 1.4f)).Lathe(7, new(0.5f, 0), new(0.4f, 0.16f), new(0.1f, 0.26f));
        });
    });

    /// <summary>Cloth across an opening. It stops bodies, but one can lean one's head through.</summary>
    public SceneObject Curtain(Vector3 at, float width, float height) => Put("Curtain", at, 0, o =>
    {
        var cloth = ShowApart(o, m =>
        {
            for (var i = 0; i < 7; i++)
                m.At(((i + 0.5f) / 7 - 0.5f) * width, height, i % 2 * 0.03f, new Vector3(90, 0, 0)).Cloth(i % 2 == 0 ? look.Accent : Palette.Gold, height, width / 7, width / 7, 5);
            m.Lacquer(Palette.Ink).At(0, height, 0).Box(new Vector3(width, 0.08f, 0.08f), 0.02f);
        });
        o.Add(new DiveInObject { _IsDynamicObject = true, _RendererList = [cloth] });
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.06f));
    });

    /// <summary>A zone in which flakes of a colour drift, in metres a second.</summary>
    public SceneObject Haze(string name, Vector3 at, Vector3 size, Color color, Vector3 drift)
    {
        var zone = Zone(name, at, size);
        // Flakes start at rest, and a force of drift * 2 against a drag of 2 settles them at the
        // speed of drift itself, so change the two numbers together. At most 26 * 2 = 52 flakes
        // live at once, below the capacity of 60.
        zone.Add(new ParticleSystem
        {
            Materials = [Surfaces.Scraps],
            Shape = EmitterShape.Box,
            Extent = size / 2,
            Rate = 26,
            Capacity = 60,
            Life = new(1, 2),
            Speed = default,
            Size = new(0.03f, 0.07f),
            Spin = new(-200, 200),
            Force = drift * 2,
            Drag = 2,
            Stretch = drift.Length() * 0.008f,
            ColorOverLife = new Gradient((0, color.WithAlpha(0)), (0.3f, color), (0.7f, color), (1, color.WithAlpha(0))),
        });
        return zone;
    }

    /// <summary>Shallow water between stones. Its trigger tells who stands in it.</summary>
    public SceneObject Spring(Vector3 at, float radius = 0.9f) => Put("Spring", at, 0, o =>
    {
        Trigger(o, new Vector3(0, 0.6f, 0), new Vector3(radius * 1.7f, 1.2f, radius * 1.7f));
        Show(o, m => AddWater(m, radius, 0.07f, Color.Hex("#8FE0C8")));
        o.Child("Steam", s => s.Add(new ParticleSystem
        {
            Materials = [Surfaces.Scraps],
            Shape = EmitterShape.Ring,
            Extent = new Vector3(radius * 0.6f),
            Rate = 7,
            Capacity = 24,
            Life = new(1.4f, 2.2f),
            Speed = new(0, 0.1f),
            Size = new(0.03f, 0.07f),
            Force = Vector3.UnitY * 0.7f,
            ColorOverLife = Gradient.Between(Color.Hex("#C8FFE9"), Color.Hex("#C8FFE900")),
        }));
    });

    /// <summary>A round pond that things swim in.</summary>
    public SceneObject Pond(Vector3 at, float radius = 1.9f) => Put("Pond", at, 0, o =>
    {
        const float Level = 0.24f;
        // The water is solid up to its surface, so bodies rest on it instead of sinking in.
        Solid(o, new Vector3(0, Level / 2, 0), new Vector3(radius * 1.9f, Level, radius * 1.9f));
        const int Stones = 12;
        for (var i = 0; i < Stones; i++)
            o.Child("Stone", s =>
            {
                // The turn comes first because the position is derived from it. The callbacks
                // share the one loop variable i, so this holds only while Child runs its callback
                // at once. The stones are 0.55 radius wide and stand about 0.52 radius apart,
                // which leaves no gap in the ring.
                s.Transform.LocalRotation = Maths.Euler(0, i * 360f / Stones, 0);
                s.Transform.LocalPosition = s.Transform.LocalRotation.Forward() * radius;
                Solid(s, new Vector3(0, 0.17f, 0), new Vector3(radius * 0.55f, 0.34f, 0.3f));
            });
        Show(o, m => AddWater(m, radius, Level, Color.Hex("#5FA6B8")));
    });

    /// <summary>A post from which lightning comes. The object that comes back is its end.</summary>
    public SceneObject LightningPost(Vector3 at) => Put("LightningPost", at, 0, o =>
    {
        Solid(o, new Vector3(0, 1.1f, 0), new Vector3(0.3f, 2.2f, 0.3f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.7f).Prism(6, 0.28f, 0.2f, 0.04f).Lacquer(Palette.Ink).At(0, 0.2f, 0).Prism(6, 0.13f, 1.9f, 0, 0.8f);
            m.Lacquer(Palette.Gold);
            foreach (var y in (ReadOnlySpan<float>)[0.6f, 1.15f, 1.7f]) SpiritShapes.AddRing(m.At(0, y, 0), 0.17f, 0.07f, 0.05f, 10);
            m.Paper(SpiritElement.Of(Spirit.SpiritType.Wind).Color, 0.6f).At(0, 2.26f, 0).Ball(0.14f, 6);
        });
    }).Child("Anchor", a =>
    {
        // The anchor sits at the height of the middle ring. Child ends the chain, so callers get
        // this anchor and not the post.
        a.Transform.LocalPosition = new Vector3(0, 1.15f, 0);
        a.Add(new LightningEffectAnchor { _EmitterSize1D = 0.7f, _SizeMinMax = new Vector2(0.5f, 0.9f) });
    });

    /// <summary>A wall that enemies' blows wear down.</summary>
    public SceneObject ShieldWall(Vector3 at, float yaw = 0, float width = 1.9f, float height = 1.7f) => Put("ShieldWall", at, yaw, o =>
    {
        o.Tag = Const.TagShieldWall;
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.3f));
        ShowApart(o, m =>
        {
            m.Paper(look.Stone * 0.8f).At(0, height / 2, 0).Box(new Vector3(width, height, 0.26f), 0.05f).Lacquer(Palette.Ink);
            foreach (var y in (ReadOnlySpan<float>)[0.15f, 0.85f]) m.At(0, height * y, 0).Box(new Vector3(width + 0.06f, 0.14f, 0.34f), 0.02f);
            // One boss for each face. Both start in the middle of the slab, so of their 0.19 only
            // 0.19 - 0.13 = 0.06 stands out.
            m.Lacquer(Palette.Gold).At(0, height / 2, 0, new Vector3(90, 0, 0)).Prism(8, 0.34f, 0.19f, 0.04f).At(0, height / 2, 0, new Vector3(-90, 0, 0)).Prism(8, 0.34f, 0.19f, 0.04f);
        });
    });

    /// <summary>
    /// Draws a disc of water from the ground up to level, with a rim of stones. It makes no
    /// collision: Spring and Pond add their own boxes, and Pond uses one Level for both so that the
    /// solid top and the visible surface agree.
    /// </summary>
    void AddWater(MeshBuilder m, float radius, float level, Color water)
    {
        m.Lacquer(water, 0.25f).Prism(18, radius, level).Paper(look.Stone * 0.8f);
        for (var i = 0; i < 14; i++)
        {
            var place = Maths.Euler(0, i * 360f / 14 + m.Roll(-6, 6), 0).Forward() * radius;
            m.At(place.X, level * 0.55f, place.Z, new Vector3(m.Roll(-12, 12), m.Roll(0, 360), 0)).Ball(radius * m.Roll(0.15f, 0.24f), 7, 0.1f);
        }
    }
}
