/*
 * Draws the stone parts of floors, steps and raked beds into a MeshBuilder that the caller
 * provides. AddStones fills a rectangle with slabs from AddSlab, while AddWedge makes one slab of
 * a round floor. Both lower their stones by a small random amount and leave gaps of the width
 * Joint. These methods only add faces; they make no objects and no colliders.
 */
namespace Content;

// How stones are laid.
public sealed partial class Kit
{
    /// <summary>The cheeks of steps and ramps.</summary>
    void AddStringers(MeshBuilder m, float width, float height, float length)
    {
        // The beam is 0.28 wide and its middle lies 0.14 outside the edge, so its inner side is
        // flush with the steps: a width of 2 puts it between 1 and 1.28.
        foreach (var side in Sides)
            m.Paper(look.Stone * 0.8f).At(side * (width / 2 + 0.14f), 0, 0).Beam(new(0, 0.06f, -0.1f), new(0, height + 0.06f, length), new(0.28f, 0.3f), bevel: 0.04f);
    }

    /// <summary>Rows of stones of uneven length, looking up from the origin.</summary>
    void AddStones(MeshBuilder m, float width, float depth, float size)
    {
        // The rows are stretched to fill the depth exactly. A depth of 2.3 with a size of 0.5
        // gives 5 rows of 0.46; a very shallow floor still gets one.
        var rows = Math.Max((int)MathF.Round(depth / size), 1);
        for (var row = 0; row < rows; row++)
        {
            var z = (row + 0.5f) * depth / rows - depth / 2;
            // The margin of 0.01 ends the row in spite of rounding errors in x, which would
            // otherwise add a stone of almost no length.
            for (var x = -width / 2; x < width / 2 - 0.01f;)
            {
                var length = MathF.Min(size * m.Roll(0.75f, 1.6f), width / 2 - x);
                // A leftover shorter than 0.45 of the size is joined to this stone, so no slivers
                // appear. With a size of 0.5, a rest of 0.2 is swallowed and one of 0.3 becomes
                // its own stone.
                if (width / 2 - x - length < size * 0.45f) length = width / 2 - x;
                // Stones are only ever lowered, so none sticks out above the level of the floor.
                m.Paper(look.Stone).At(x + length / 2, m.Roll(-0.012f, 0), z);
                AddSlab(m, length - Joint, depth / rows - Joint);
                x += length;
            }
        }
    }

    /// <summary>A slab between two radii and two parts of a round.</summary>
    static void AddWedge(MeshBuilder m, float inner, float outer, float from, float to)
    {
        var y = m.Roll(-0.012f, 0);
        Vector3[] Edge(float inset, float height)
        {
            Vector3 At(float radius, float part, float yaw)
            {
                // The parts are shares of a full turn. Dividing the gap by the radius turns a
                // length into an angle, so the joint is equally wide at the inner and outer edge.
                // The radius must therefore be above zero.
                var (sin, cos) = MathF.SinCos(part * MathF.Tau + (yaw * (inset + Joint / 2) / radius));
                return new Vector3(cos * radius, height, sin * radius);
            }
            var middle = (from + to) / 2;
            // The points in the middle let both arcs bend instead of running straight from corner
            // to corner.
            return [At(inner + inset, from, 1), At(outer - inset, from, 1), At(outer - inset, middle, 0), At(outer - inset, to, -1), At(inner + inset, to, -1), At(inner + inset, middle, 0)];
        }
        m.At(0, y, 0).Loft([Edge(0, -Joint / 2), Edge(Joint, 0)]);
    }

    Color Sand => Color.Lerp(look.Stone, Color.White, 0.4f);

    /// <summary>The ridges that a rake leaves.</summary>
    static void AddWaves(MeshBuilder m, float width, float depth, float around)
    {
        const float Apart = 0.16f, Height = 0.022f;
        const int Steps = 24;
        var lines = (int)((width - 0.3f) / Apart);
        for (var line = 0; line < lines; line++)
        {
            // The lines are centred: a width of 3 gives 16 lines from -1.2 to 1.2.
            var x = (line - (lines - 1) / 2f) * Apart;
            var before = At(0);
            for (var i = 1; i <= Steps; i++)
            {
                var next = At(i);
                var (side, up) = (Vector3.UnitX * (Apart * 0.42f), Vector3.UnitY * Height);
                m.Face(before - side, next - side, next + up, before + up).Face(before + up, next + up, next + side, before + side);
                before = next;
            }

            // They part before the rock and close behind it, as water would.
            Vector3 At(int i)
            {
                // Adding 0.02 keeps flow above zero, as the division below would otherwise be zero
                // by zero on the middle line when there is no rock.
                float z = (i / (float)Steps - 0.5f) * (depth - 0.2f), apart = MathF.Abs(x) + 0.02f, flow = apart + around;
                for (var yaw = 0; yaw < 8; yaw++) flow = apart + around * around * flow / (flow * flow + z * z);
                // Lines pushed outwards are held 0.15 inside the edge of the bed.
                return new Vector3(MathF.Min(flow, width / 2 - 0.15f) * (x < 0 ? -1 : 1), 0.002f, z);
            }
        }
    }

    /// <summary>The upper side of a stone with its cut edges; nobody sees the rest.</summary>
    static void AddSlab(MeshBuilder m, float width, float depth)
    {
        const float Bevel = 0.03f;
        Vector3[] Edge(float inset, float y)
        {
            float x = width / 2 - inset, z = depth / 2 - inset;
            return [new(x, y, -z), new(x, y, z), new(-x, y, z), new(-x, y, -z)];
        }
        // The upper outline is drawn in by 0.03 on each side, so width and depth must both exceed
        // 0.06 or it would turn inside out.
        m.Loft([Edge(0, -Bevel / 2), Edge(Bevel, 0)]);
    }
}
