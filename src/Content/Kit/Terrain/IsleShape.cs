namespace Content;

/// <summary>
/// Generates the mesh of a floating island, styled as a shard of a huge bowl: a glazed rim, a broken clay underside,
/// and ground of layered paper on top.
/// </summary>
sealed class IsleShape
{
    const float GroundThickness = 0.14f;

    readonly MeshBuilder _m;
    readonly Palette _palette;
    readonly Vector2 _halfSize;
    readonly Vector2[] _rim;
    readonly float _size;

    public IsleShape(MeshBuilder m, Palette palette, float width, float depth)
    {
        _m = m;
        _palette = palette;
        _halfSize = new Vector2(width, depth) / 2;
        _size = MathF.Min(width, depth);
        _rim = Outline(Math.Clamp((int)((width + depth) * 0.55f), 12, 26), _halfSize);
    }

    /// <summary>Adds the island to the mesh builder and returns a convex collision mesh of its flat top.</summary>
    public Mesh Build()
    {
        AddClay();
        AddGround();
        AddGlaze();
        return new MeshBuilder().Loft([Ring(0.9f, -0.6f), Ring(1, -GroundThickness), Ring(1, 0)]).Build("Ground");
    }

    void AddGround()
    {
        _m.Paper(_palette.Ground * 0.8f).Loft([Ring(0.99f, -GroundThickness), Ring(1, -GroundThickness * 0.4f)]);
        _m.Paper(_palette.Ground).Loft([Ring(0.975f, -GroundThickness * 0.4f), Ring(0.965f, 0)]);
        for (var i = 0; i < 5; i++)
        {
            var halfSize = new Vector2(_m.RandomRange(0.1f, 0.24f), _m.RandomRange(0.1f, 0.24f)) * _size;
            var at = _halfSize * new Vector2(_m.RandomRange(-0.6f, 0.6f), _m.RandomRange(-0.6f, 0.6f));
            var patch = Outline(9, halfSize);
            // The patch's edge is almost flat, since a vertical one would be shaded as a dark line.
            _m.Paper(_palette.Ground * _m.RandomRange(0.94f, 1.05f)).Loft([At(patch, at, 0, 1.02f), At(patch, at, 0.004f + 0.003f * i)]);
        }
    }

    /// <summary>A smooth band around the rim with a jagged lower edge.</summary>
    void AddGlaze()
    {
        var teeth = new float[_rim.Length];
        for (var k = 0; k < teeth.Length; k++)
            teeth[k] = -_size * (k % 2 == 0 ? _m.RandomRange(0.07f, 0.12f) : _m.RandomRange(0.12f, 0.24f)) - 0.7f;

        var lower = Ring(0.93f, 0);
        var inner = Ring(0.84f, 0);
        for (var k = 0; k < teeth.Length; k++)
        {
            lower[k].Y = teeth[k];
            inner[k].Y = teeth[k] + 0.024f * _size;
        }
        // Below the gold edge the band is even, so that the pattern lies flat on it.
        var top = Ring(1.005f, -0.4f);
        var patternFoot = Ring(1, -0.95f);
        _m.Lacquer(_palette.Glaze).Loft([Ring(0.985f, -0.4f), inner, lower, patternFoot, top], closed: true);
        _m.Lacquer(Palette.Gold).Loft([top, Ring(1.01f, -0.24f)]);
        _m.Lacquer(_palette.Glaze * 1.1f).Loft([Ring(1.01f, -0.24f), Ring(1.015f, -GroundThickness)]);
        AddPattern(top, patternFoot);
    }

    /// <summary>A painted leaf on each segment of the band between two rings.</summary>
    void AddPattern(Vector3[] above, Vector3[] below)
    {
        _m.Lacquer(Color.Lerp(_palette.Glaze, Color.White, 0.55f));
        for (var k = 0; k < above.Length; k++)
        {
            var next = (k + 1) % above.Length;
            var edge = above[next] - above[k];
            var side = (edge * 0.4f).ClampMagnitude(0, 0.13f);
            // Just in front of the band.
            var outward = Vector3.Cross(Vector3.UnitY, edge).Normalized() * 0.012f;
            var top = Vector3.Lerp(above[k], above[next], 0.5f) + outward;
            var foot = Vector3.Lerp(below[k], below[next], 0.5f) + outward;
            var middle = (top + foot) / 2;
            _m.Face(Vector3.Lerp(top, foot, 0.1f), middle + side, Vector3.Lerp(top, foot, 0.9f), middle - side);
        }
    }

    /// <summary>The underside: irregular layers that taper to a point.</summary>
    void AddClay()
    {
        ReadOnlySpan<(float Scale, float Depth)> outline =
            [(0.97f, 0.04f), (0.9f, 0.16f), (0.74f, 0.3f), (0.66f, 0.42f), (0.42f, 0.62f), (0.3f, 0.78f), (0.07f, 1.05f)];
        var above = Ring(outline[0].Scale, -outline[0].Depth * _size);
        for (var i = 1; i < outline.Length; i++)
        {
            var below = Ring(outline[i].Scale, -outline[i].Depth * _size);
            for (var k = 0; k < below.Length; k++)
            {
                var drift = _m.RandomRange(0.84f, 1.12f);
                below[k] = new Vector3(below[k].X * drift, below[k].Y * _m.RandomRange(0.9f, 1.1f), below[k].Z * drift);
            }
            _m.Paper(_palette.Clay * (i % 2 == 0 ? 1.08f : 0.92f)).Loft([below, above]);
            above = below;
        }
    }

    Vector3[] Ring(float scale, float height) => At(_rim, default, height, scale);

    static Vector3[] At(Vector2[] outline, Vector2 middle, float height, float scale = 1) =>
        Array.ConvertAll(outline, p => new Vector3(middle.X + p.X * scale, height, middle.Y + p.Y * scale));

    /// <summary>Unevenly spaced points on a superellipse. The outline is convex, so one hull collider fits it.</summary>
    Vector2[] Outline(int corners, Vector2 half)
    {
        var outline = new Vector2[corners];
        for (var k = 0; k < corners; k++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (k + _m.RandomRange(0.15f, 0.85f)) / corners);
            var scale = MathF.Pow(MathF.Pow(MathF.Abs(cos), 2.8f) + MathF.Pow(MathF.Abs(sin), 2.8f), -1 / 2.8f);
            outline[k] = new Vector2(cos, sin) * half * scale;
        }
        return outline;
    }
}
