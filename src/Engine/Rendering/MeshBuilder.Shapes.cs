namespace Engine;

public sealed partial class MeshBuilder
{
    /// <summary>A box centred on the current position.</summary>
    public MeshBuilder Box(Vector3 size, float bevel = 0)
    {
        var half = size / 2;
        var b = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)));
        var inset = half - new Vector3(b);
        return Loft(b == 0
            ? [Rectangle(half, 0, -half.Y), Rectangle(half, 0, half.Y)]
            : [Rectangle(inset, b, -half.Y), Rectangle(half, b, b - half.Y), Rectangle(half, b, half.Y - b), Rectangle(inset, b, half.Y)]);
    }

    /// <summary>A column standing on the current position; <paramref name="top"/> scales its radius at the top.</summary>
    public MeshBuilder Prism(int sides, float radius, float height, float bevel = 0, float top = 1)
    {
        var end = radius * top;
        return bevel == 0
            ? Lathe(sides, new(radius, 0), new(end, height))
            : Lathe(sides, new(radius - bevel, 0), new(radius, bevel), new(end, height - bevel), new(end - bevel, height));
    }

    public MeshBuilder Cone(int sides, float radius, float height) => Lathe(sides, new(radius, 0), new(0, height));

    /// <summary>Revolves an outline of (radius, height) points, listed bottom up, about the y axis.</summary>
    public MeshBuilder Lathe(int sides, params ReadOnlySpan<Vector2> outline)
    {
        var rings = new Vector3[outline.Length][];
        for (var i = 0; i < rings.Length; i++) rings[i] = Ring(sides, outline[i].X, outline[i].Y);
        return Loft(rings);
    }

    /// <summary>A sphere. Roughness displaces its vertices at random by up to that fraction of the radius.</summary>
    public MeshBuilder Sphere(float radius, int sides = 8, float roughness = 0) => SphereSlice(radius, sides, roughness, from: 0);

    /// <summary>The upper half of a sphere.</summary>
    public MeshBuilder Dome(float radius, int sides = 8) => SphereSlice(radius, sides, 0, from: 0.5f);

    /// <summary>
    /// A rectangular beam between two points. Its ends curve up by <paramref name="rise"/> and are scaled by <paramref name="flare"/>.
    /// </summary>
    public MeshBuilder Beam(Vector3 from, Vector3 to, Vector2 section, float rise = 0, float flare = 1, float bevel = 0)
    {
        var steps = rise == 0 && flare == 1 ? 1 : 8;
        var direction = (to - from).Normalized();
        var side = Vector3.Cross(Vector3.UnitY, direction).Normalized();
        if (side == Vector3.Zero) side = Vector3.UnitX;
        var up = Vector3.Cross(direction, side);
        var rings = new Vector3[steps + 1][];
        for (var i = 0; i <= steps; i++)
        {
            var t = (float)i / steps;
            var end = MathF.Pow(MathF.Abs(2 * t - 1), 2.4f);
            var center = Vector3.Lerp(from, to, t) + up * (rise * end);
            rings[i] = Section(center, side, up, section / 2 * (1 + (flare - 1) * end), bevel);
        }
        return Loft(rings);
    }

    /// <summary>A tube along a path, optionally closed into a loop.</summary>
    public MeshBuilder Tube(ReadOnlySpan<Vector3> path, float radius, int sides = 6, bool closed = false)
    {
        var rings = new Vector3[path.Length][];
        var side = Vector3.Zero;
        for (var i = 0; i < path.Length; i++)
        {
            var before = path[i > 0 ? i - 1 : closed ? path.Length - 1 : 0];
            var after = path[i < path.Length - 1 ? i + 1 : closed ? 0 : i];
            var direction = (after - before).Normalized();
            if (side == Vector3.Zero) side = Vector3.Cross(MathF.Abs(direction.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY, direction);
            side = Maths.ProjectOnPlane(side, direction).Normalized();
            var up = Vector3.Cross(direction, side);
            rings[i] = new Vector3[sides];
            for (var k = 0; k < sides; k++)
            {
                var (sin, cos) = MathF.SinCos(2 * MathF.PI * (k + 0.5f) / sides);
                rings[i][k] = path[i] + (side * sin + up * cos) * radius;
            }
        }
        return Loft(rings, closed);
    }

    /// <summary>A chain link, long along z and flat in y.</summary>
    public MeshBuilder Link(float length, float width, float thickness, int corners = 10, int sides = 5)
    {
        Span<Vector3> path = stackalloc Vector3[corners];
        float radius = (width - thickness) / 2, straight = (length - width) / 2;
        for (var i = 0; i < path.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(2 * MathF.PI * (i + 0.5f) / path.Length);
            path[i] = new Vector3(sin * radius, 0, cos * radius + MathF.Sign(cos) * straight);
        }
        return Tube(path, thickness / 2, sides, closed: true);
    }

    /// <summary>A hipped roof standing on the current position, with eaves that curve up at the corners.</summary>
    public MeshBuilder Roof(float width, float depth, float height, float lift = 0.35f, float thickness = 0.12f)
    {
        const int Rings = 5;
        var ridge = MathF.Max(width - depth, 0) / 2 + 0.04f * depth;
        var rings = new List<Vector3[]> { Eaves(0.94f, -thickness), Eaves(1, 0) };
        for (var i = 1; i <= Rings; i++) rings.Add(Eaves(1 - (float)i / Rings, 0));
        return Loft(rings);

        Vector3[] Eaves(float spread, float lower)
        {
            const int Steps = 6;
            float x = ridge + (width / 2 - ridge) * spread, z = depth * (0.04f + 0.46f * spread);
            var slope = height * MathF.Pow(1 - spread, 1.6f);
            Span<Vector2> corners = [new(x, -z), new(x, z), new(-x, z), new(-x, -z)];
            var ring = new Vector3[4 * Steps];
            for (var k = 0; k < ring.Length; k++)
            {
                var t = (float)(k % Steps) / Steps;
                var p = Vector2.Lerp(corners[k / Steps], corners[(k / Steps + 1) % 4], t);
                var corner = MathF.Pow(MathF.Abs(2 * t - 1), 3);
                ring[k] = new Vector3(p.X, slope + lower + lift * corner * spread * spread * spread, p.Y);
            }
            return ring;
        }
    }

    /// <summary>A flat rounded rectangle facing -z, with UVs from 0 to 1.</summary>
    public MeshBuilder Plate(float width, float height, float radius = 0)
    {
        var steps = radius == 0 ? 0 : 6;
        var corners = new List<Vector3>();
        for (var corner = 0; corner < 4; corner++)
            for (var i = 0; i <= steps; i++)
            {
                var (sin, cos) = MathF.SinCos((corner + (steps == 0 ? 0.5f : (float)i / steps)) * MathF.PI / 2);
                var quadrant = new Vector2(corner < 2 ? 1 : -1, corner is 0 or 3 ? 1 : -1);
                var middle = quadrant * (new Vector2(width, height) / 2 - new Vector2(radius));
                corners.Add(new Vector3(middle.X + sin * radius, middle.Y + cos * radius, 0));
            }
        var first = _vertices.Count;
        Face([.. corners]);
        for (var i = first; i < _vertices.Count; i++)
        {
            var corner = corners[i - first];
            _vertices[i] = _vertices[i] with { Uv = new Vector2(corner.X / width + 0.5f, 0.5f - corner.Y / height) };
        }
        return this;
    }

    MeshBuilder SphereSlice(float radius, int sides, float roughness, float from)
    {
        var steps = Math.Max(sides / 2, 3);
        var rings = new List<Vector3[]>();
        for (var i = 0; i <= steps; i++)
        {
            var t = from + (1 - from) * i / steps;
            var (sin, cos) = MathF.SinCos(t * MathF.PI);
            var ring = Ring(sides, radius * sin, -radius * cos);
            if (roughness > 0 && i > 0 && i < steps)
                for (var k = 0; k < sides; k++) ring[k] *= 1 + RandomRange(-roughness, roughness);
            rings.Add(ring);
        }
        return Loft(rings);
    }

    static Vector3[] Ring(int sides, float radius, float height)
    {
        var ring = new Vector3[sides];
        for (var k = 0; k < sides; k++)
        {
            var (sin, cos) = MathF.SinCos(2 * MathF.PI * (k + 0.5f) / sides);
            ring[k] = new Vector3(cos * radius, height, sin * radius);
        }
        return ring;
    }

    static Vector3[] Rectangle(Vector3 half, float bevel, float height) =>
        [.. Section(Vector3.Zero, Vector3.UnitZ, Vector3.UnitX, new Vector2(half.Z, half.X), bevel).Select(p => p with { Y = height })];

    /// <summary>A rectangular cross-section with bevelled corners.</summary>
    static Vector3[] Section(Vector3 center, Vector3 side, Vector3 up, Vector2 half, float bevel)
    {
        float x = half.X, y = half.Y, b = MathF.Min(bevel, MathF.Min(x, y));
        Vector3 P(float across, float along) => center + side * across + up * along;
        return b == 0
            ? [P(-x, y), P(x, y), P(x, -y), P(-x, -y)]
            : [P(b - x, y), P(x - b, y), P(x, y - b), P(x, b - y), P(x - b, -y), P(b - x, -y), P(-x, b - y), P(-x, y - b)];
    }
}
