/*
 * Builds the pieces of ground, from isles and floors to stairs, ramps and bridges, each as plain
 * solids or a hull to walk on and a finer mesh drawn through Show. Both layers are worked out from
 * the same measures but apart from each other, so a change to one usually needs the same change in
 * the other. Places inside a piece are local: the given place is zero, and what climbs does so
 * along +Z. The pieces go through Ground, which tags them and runs their build step, except Seam,
 * which goes straight to Put and is only drawn.
 */
namespace Content;

// What one walks on. It is tagged as ground.
public sealed partial class Kit
{
    const float Riser = 0.2f, Joint = 0.03f;

    /// <summary>Open ground that floats. Its top lies at the place, most often 0.08 m under the floors on it, so that they stand out.</summary>
    public SceneObject Isle(Vector3 at, float width, float depth, float yaw = 0) => Ground("Isle", at, yaw, o =>
        Show(o, m => o.Add(new HullCollider { Mesh = new IsleShape(m, look, width, depth).Build() })));

    /// <summary>Slabs of stone in uneven rows, their top at the place.</summary>
    public SceneObject Floor(Vector3 at, float width, float depth, float yaw = 0) => Ground("Floor", at, yaw, o =>
    {
        Solid(o, new Vector3(0, -0.15f, 0), new Vector3(width, 0.3f, depth));
        Show(o, m =>
        {
            // The dark bed is lower than the solid: its top lies two joints (0.06) under the
            // walking height, so it shows as shadow between the stones, while its underside ends
            // level with the solid at -0.3.
            m.Paper(look.Stone * 0.72f).At(0, -0.15f - Joint, 0).Box(new Vector3(width, 0.3f - 2 * Joint, depth), 0.02f);
            AddStones(m, width, depth, 1.1f);
        });
    });

    /// <summary>A round floor of slabs, ring by ring.</summary>
    public SceneObject Terrace(Vector3 at, float radius) => Ground("Terrace", at, 0, o =>
    {
        // One flat hull carries the walker over the joints between the slabs. Its top is at 0, one
        // joint above the drawn bed.
        var body = new MeshBuilder().At(0, -0.3f, 0).Prism(20, radius, 0.3f).Build("Terrace");
        o.Add(new HullCollider { Mesh = body });
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.72f).At(0, -0.3f, 0).Prism(28, radius, 0.3f - Joint);
            m.Paper(look.Accent).At(0, -Joint, 0).Prism(12, 0.5f, Joint, 0.02f);
            // A radius of 5 gives 4.76, so 5 rings. The rings share what lies beyond 0.55, just
            // outside the middle stone, so the radius must be clearly larger than that.
            var rings = Math.Max((int)MathF.Round(radius / 1.05f), 1);
            for (var ring = 0; ring < rings; ring++)
            {
                float inner = 0.55f + (radius - 0.55f) * ring / rings, outer = 0.55f + (radius - 0.55f) * (ring + 1) / rings - Joint;
                // The slab count follows the outer edge, to keep slabs near 1.5 long: an outer
                // edge of 1.41 gives 6.
                var count = (int)MathF.Round(MathF.Tau * outer / 1.5f);
                // Each ring is turned by a further 0.4 of a slab, so that its joints don't run on
                // from those of the ring before.
                for (var i = 0; i < count; i++) AddWedge(m.Paper(look.Stone), inner, outer, (i + ring * 0.4f) / count, (i + 1 + ring * 0.4f) / count);
            }
        });
    });

    /// <summary>A terrace as high as it stands above the place, its middle.</summary>
    public SceneObject Ledge(Vector3 at, float width, float depth, float height, float yaw = 0) => Ground("Ledge", at, yaw, o =>
    {
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(width, height, depth));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.72f).At(0, height / 2, 0).Box(new Vector3(width, height, depth) - new Vector3(2 * Joint));
            AddStones(m.From(new Vector3(0, height, 0)), width, depth, 1.1f);
            for (var side = 0; side < 4; side++)
            {
                // Even sides run along the width and lie half the depth away, odd ones the other
                // way round. At 6 by 4, side 1 is 4 wide and 3 from the middle.
                var (wide, away) = side % 2 == 0 ? (width, depth) : (depth, width);
                var middle = Maths.Euler(0, side * 90, 0).Rotate(new Vector3(0, 0, -away / 2));
                // The stones are laid flat, so the pitch of -90 stands them up against the wall.
                AddStones(m.From(middle with { Y = height / 2 }, new Vector3(-90, side * 90, 0)), wide, height, 0.55f);
            }
        });
    });

    /// <summary>Steps that begin at the place and climb along the turn.</summary>
    public SceneObject Steps(Vector3 at, float width, float height, float yaw = 0, float tread = 0.36f) => Ground("Steps", at, yaw, o =>
    {
        // Riser is only a wish: the count is rounded and the rise then stretched to meet the
        // height exactly. A height of 1.25 gives 6 steps of about 0.208 and, with the usual tread,
        // a length of 2.16.
        var count = Math.Max((int)MathF.Round(height / Riser), 1);
        var (rise, length) = (height / count, count * tread);
        // Each solid stands on the ground and reaches from its own front edge to the far end, so
        // the solids nest and leave no hollow under the stairs.
        for (var i = 0; i < count; i++)
            Solid(o, new Vector3(0, (i + 1) * rise / 2, (i * tread + length) / 2), new Vector3(width, (i + 1) * rise, length - i * tread));
        Show(o, m =>
        {
            for (var i = 0; i < count; i++)
                m.Paper(look.Stone).At(0, (i + 0.5f) * rise, (i * tread + length) / 2).Box(new Vector3(width, rise, length - i * tread), 0.025f);
            AddStringers(m, width, height, length);
        });
    });

    /// <summary>A smooth slope that begins at the place and climbs along the turn.</summary>
    public SceneObject Ramp(Vector3 at, float width, float length, float height, float yaw = 0) => Ground("Ramp", at, yaw, o =>
    {
        // The outline of one flank, a triangle with its upright edge at the far end. Two of them
        // lofted make the wedge, for the hull as well as for the mesh.
        Vector3[] Side(float x) => [new(x, 0, 0), new(x, 0, length), new(x, height, length)];
        var slope = new MeshBuilder().Loft([Side(-width / 2), Side(width / 2)]).Build("Slope");
        o.Add(new HullCollider { Mesh = slope });
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.9f).Loft([Side(-width / 2), Side(width / 2)]);
            var (along, planks) = (new Vector3(0, height, length), Math.Max((int)(length / 0.5f), 2));
            for (var i = 0; i < planks; i++)
            {
                var middle = along * ((i + 0.5f) / planks);
                // The pitch is negative because the far end must go up. For a height of 1 over a
                // length of 3 it is about -18.4 degrees.
                m.Paper(look.Stone).At(0, middle.Y + 0.005f, middle.Z, new Vector3(-MathF.Atan2(height, length) * Maths.Deg, 0, 0));
                AddSlab(m, width - 2 * Joint, along.Length() / planks - Joint);
            }
            AddStringers(m, width, height, length);
        });
    });

    /// <summary>Sand between low stones, raked in lines that flow round a rock in its middle.</summary>
    public SceneObject Garden(Vector3 at, float width, float depth, float rock = 1.2f, float yaw = 0) => Ground("Garden", at, yaw, o =>
    {
        Solid(o, new Vector3(0, -0.1f, 0), new Vector3(width, 0.2f, depth));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.7f);
            foreach (var side in Sides)
            {
                // These two are longer by the thickness of a stone, which closes the corners.
                m.At(0, 0, side * depth / 2).Box(new Vector3(width + 0.2f, 0.2f, 0.2f), 0.03f);
                m.At(side * width / 2, 0, 0).Box(new Vector3(0.2f, 0.2f, depth), 0.03f);
            }
            m.Paper(Sand).At(0, -0.05f, 0).Box(new Vector3(width, 0.1f, depth));
            AddWaves(m.At(0, 0, 0), width, depth, rock * 0.55f);
        });
        // A kit rooted in the garden sets the rock, so its place counts from the garden's middle
        // and turns with it. With a rock of zero or less there is none.
        if (rock > 0) new Kit(o, look, seed) { _still = Still }.Rock(default, rock);
    });

    /// <summary>A crack in the ground that was mended with gold.</summary>
    public SceneObject Seam(Vector3 from, Vector3 to, float width = 0.07f) => Put("Seam", from, 0, o => Show(o, m =>
    {
        // The way is an offset within the piece, so a mirrored kit has to flip its X here: (3, 0,
        // 1) becomes (-3, 0, 1).
        var way = IsMirrored ? (to - from) with { X = from.X - to.X } : to - from;
        var across = Vector3.Cross(Vector3.UnitY, way).Normal();
        var joints = Math.Max((int)(way.Length() / 0.7f), 2);
        m.Lacquer(Palette.Gold);
        var before = Vector3.Zero;
        for (var i = 1; i <= joints; i++)
        {
            // Rolls of a quarter joint at most keep neighbours at least half a joint apart, so the
            // crack never doubles back. The last point doesn't stray sideways, though it may still
            // end a little short or long.
            var next = way * ((i + m.Roll(-0.25f, 0.25f)) / joints) + across * (i == joints ? 0 : m.Roll(-0.32f, 0.32f));
            Crack(before, next, width);
            if (m.Roll(0, 1) > 0.6f) Crack(next, next + way.Normal() * m.Roll(0.1f, 0.6f) + across * m.Roll(-0.9f, 0.9f), width * 0.5f);
            before = next;
        }

        // Each piece runs on past its end by 0.4 of its thickness, which covers the notch where
        // the next one bends away.
        void Crack(Vector3 a, Vector3 b, float thick) =>
            m.At(0, 0, 0).Beam(a, b + (b - a).Normal() * thick * 0.4f, new Vector2(thick, 0.02f), bevel: 0.006f);
    }));

    /// <summary>An arched bridge of planks from one edge to another.</summary>
    public SceneObject Bridge(Vector3 from, Vector3 to, float width = 2.2f, float arch = 0.5f)
    {
        var way = to - from;
        // A way without any level part has no direction to look in, so the yaw stays 0.
        return Ground("Bridge", from, way.Flat() == Vector3.Zero ? 0 : Maths.LookRotation(way.Flat()).Yaw(), o =>
        {
            float length = way.Flat().Length();
            // A straight line from edge to edge plus a parabola that is 0 at both ends and the
            // full arch at t = 0.5, where 4 * 0.5 * 0.5 = 1.
            Vector3 At(float t) => new(0, way.Y * t + arch * 4 * t * (1 - t), length * t);

            var pieces = Math.Max((int)(length / 0.9f), 4);
            for (var i = 0; i < pieces; i++)
            {
                var (a, b) = (At((float)i / pieces), At((i + 1f) / pieces));
                o.Child("Planks", p =>
                {
                    // Ground tags only the bridge itself, so each child that carries a solid needs
                    // the tag too.
                    p.Tag = Const.TagGround;
                    p.Transform.LocalPosition = (a + b) / 2;
                    p.Transform.LocalRotation = Maths.LookRotation(b - a);
                    // The top of the solid lies on the chord between two points of the arch. The
                    // extra 0.04 makes neighbours overlap where they meet at an angle.
                    Solid(p, new Vector3(0, -0.08f, 0), new Vector3(width, 0.16f, (b - a).Length() + 0.04f));
                });
            }
            Show(o, m => AddBridge(m, At, width, pieces * 3));
        });
    }

    void AddBridge(MeshBuilder m, Func<float, Vector3> at, float width, int planks)
    {
        for (var i = 0; i < planks; i++)
        {
            var (a, b) = (at((float)i / planks), at((i + 1f) / planks));
            var middle = (a + b) / 2;
            m.Paper(Palette.Wood).At(0, middle.Y - 0.05f, middle.Z, Maths.LookRotation(b - a).ToEuler());
            m.Box(new Vector3(width * m.Roll(0.97f, 1.03f), 0.1f, (b - a).Length() - 0.02f));
        }
        // Counts the gaps, not the posts: there are 11 points, and every even one gets a post,
        // which makes 6 on each side.
        const int Posts = 5;
        m.Lacquer(look.Accent);
        foreach (var side in Sides)
        {
            var x = side * (width / 2 - 0.06f);
            var (beam, rail) = (new Vector3[Posts * 2 + 1], new Vector3[Posts * 2 + 1]);
            for (var i = 0; i < beam.Length; i++)
            {
                var p = at((float)i / (beam.Length - 1));
                beam[i] = p + new Vector3(x, -0.12f, 0);
                rail[i] = p + new Vector3(x, 0.82f, 0);
                if (i % 2 == 0) m.At(x, p.Y - 0.1f, p.Z).Prism(6, 0.05f, 1.02f);
            }
            // The points already hold their sideways offset, so the builder has to go back to the
            // origin first.
            m.At(0, 0, 0).Bar(beam, 0.1f, 4).Bar(rail, 0.06f, 4);
        }
    }

    SceneObject Ground(string name, Vector3 at, float yaw, Action<SceneObject> build) => Put(name, at, yaw, o =>
    {
        o.Tag = Const.TagGround;
        build(o);
    });
}
