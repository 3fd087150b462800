using static Content.BasaltPiece;

namespace Content;

/// <summary>A mesa of basalt columns with a level top. Places on its rim are given by their yaw from its centre.</summary>
sealed class Plateau
{
    /// <summary>The top lies this far below the centre, so that floors stand out from it.</summary>
    public const float SinkMetres = 0.04f;

    const float CellRadius = 0.9f, ExitWidth = 2.6f;

    /// <summary>How far beyond the outline the columns are still level, and how far they reach while stepping down.</summary>
    const float LevelMetres = 0.4f, SkirtMetres = 2.2f;

    /// <summary>How far below the caps the columns end, which shows in the joints between those.</summary>
    const float JointDepth = 0.02f;

    /// <summary>The world height, deep in the mist, at which the columns end.</summary>
    const float FootHeight = -20;

    readonly AreaBuilder _area;
    readonly Vector3 _center;
    readonly Vector2 _halfSize;
    readonly float _squareness;

    /// <param name="squareness">The exponent of its outline, a superellipse: 2 is round.</param>
    public Plateau(AreaBuilder area, Vector3 center, float width, float depth, GroundCover cover, float squareness = 2.8f)
    {
        _area = area;
        _center = center;
        _halfSize = new Vector2(width, depth) / 2;
        _squareness = squareness;
        Object = area.Kit.PutStoneGround("Plateau", center - Vector3.UnitY * SinkMetres, 0, o =>
        {
            o.Add(new HullCollider { Mesh = new MeshBuilder().Loft([Outline(-8), Outline(0)]).Build("Plateau") });
            // Only the top is worth the triangles of contact shade.
            area.Kit.Shadowless().AddStaticMesh(o, m => AddFlanks(m, cover, FootHeight - o.Transform.Position.Y));
            area.Kit.AddStaticMesh(o, m =>
            {
                foreach (var (at, outside) in Cells())
                    if (outside < LevelMetres) AddCap(m, cover, at);
            });
        });
    }

    public SceneObject Object { get; }

    /// <summary>A point on the outline, or some metres inside it.</summary>
    public Vector3 Rim(float yaw, float inset = 0)
    {
        var direction = Maths.Polar(yaw, 1);
        return _center + direction * (RadiusTowards(direction) - inset);
    }

    /// <summary>Stacks of basalt on the rim, of varying height up to the given one.</summary>
    public Plateau WithCrags(float height, params float[] yaws)
    {
        foreach (var (i, yaw) in yaws.Index()) _area.Kit.Basalt(Rim(yaw), height * (1 - i % 3 * 0.22f), radius: 0.7f + height * 0.08f);
        return this;
    }

    /// <summary>Joins two plateaus by a ridge that climbs between their rims.</summary>
    public void Join(Plateau other)
    {
        const float Width = 4, LandingMetres = 1.2f;
        var yaw = Maths.LookRotation((other._center - _center).Flat()).Yaw();
        _area.Kit.Ridge(Width, Rim(yaw, LandingMetres), Rim(yaw, -0.4f), other.Rim(yaw + 180, -0.4f), other.Rim(yaw + 180, LandingMetres));
    }

    /// <summary>Ends the area with a gate on the rim and a ridge up to the next area. Returns the shutter that bars the ridge.</summary>
    public SceneObject EndAtRidge(float yaw, float rise = 2)
    {
        var gate = Rim(yaw, inset: 1.7f);
        var exit = _area.Kit.Within("Exit", gate, yaw);
        var top = new Vector3(0, rise, 12);
        exit.Gate(default, width: 3.8f, height: 3.4f);
        exit.Ridge(ExitWidth, -Vector3.UnitZ, Vector3.UnitZ * 4.4f, top, top + Vector3.UnitZ * 3);
        _area.EndAt(gate + Maths.Polar(yaw, top.Z + 5, rise), yaw);
        return _area.KeepOpen(exit.Shutter(Vector3.UnitZ * 3, width: 3, height: 2));
    }

    float RadiusTowards(Vector3 direction) => MathF.Pow(
        MathF.Pow(MathF.Abs(direction.X) / _halfSize.X, _squareness) + MathF.Pow(MathF.Abs(direction.Z) / _halfSize.Y, _squareness),
        -1 / _squareness);

    Vector3[] Outline(float height, float inset = 0) =>
        [.. Enumerable.Range(0, 24).Select(i => (Rim(90 - i * 15, inset) - _center) with { Y = height })];

    /// <summary>The centre of each column, and its distance beyond the outline.</summary>
    IEnumerable<(Vector3 At, float Outside)> Cells()
    {
        var reach = (int)((_halfSize.Length() + SkirtMetres) / CellRadius);
        for (var column = -reach; column <= reach; column++)
            for (var row = -reach; row <= reach; row++)
            {
                var at = new Vector3(1.5f * column, 0, MathF.Sqrt(3) * (row + column / 2f)) * CellRadius;
                var outside = at == default ? -_halfSize.X : at.Length() - RadiusTowards(at.Normalized());
                if (outside < SkirtMetres) yield return (at, outside);
            }
    }

    /// <summary>The outer columns, round a dark core that also shows in the joints of the top.</summary>
    void AddFlanks(MeshBuilder m, GroundCover cover, float foot)
    {
        var stone = _area.Kit.Palette.Stone;
        m.Paper(stone * 0.5f).UnderJoints(AverageCover(cover), 0.05f).Loft([Outline(foot, inset: 0.7f), Outline(-0.03f, inset: 0.7f)]);
        var tops = Cells().ToDictionary(cell => GridOf(cell.At),
            cell => cell.Outside < LevelMetres ? 0 : -0.5f - cell.Outside * m.RandomRange(0.5f, 2.6f));
        foreach (var (at, outside) in Cells().Where(cell => cell.Outside > -1.6f * CellRadius))
        {
            var top = at with { Y = tops[GridOf(at)] };
            m.Paper(stone * m.RandomRange(0.6f, 1));
            var corners = Hexagon(top - Vector3.UnitY * JointDepth, CellRadius);
            m.FaceTowards(Vector3.UnitY, corners);
            for (var k = 0; k < corners.Length; k++)
            {
                Vector3 left = corners[k], right = corners[(k + 1) % corners.Length];
                var outwards = ((left + right) / 2 - at).Flat();
                // The neighbour hides what lies below its own top.
                var bottom = tops.TryGetValue(GridOf(at + 2 * outwards), out var height) ? height - JointDepth : foot;
                if (bottom < corners[k].Y) m.FaceTowards(outwards, left, right, right with { Y = bottom }, left with { Y = bottom });
            }
            if (outside >= LevelMetres) AddCap(m, cover, top);
        }
    }

    /// <summary>A column's place in the grid, in half steps.</summary>
    static (int, int) GridOf(Vector3 at) =>
        ((int)MathF.Round(at.X / (0.75f * CellRadius)), (int)MathF.Round(at.Z / (MathF.Sqrt(0.75f) * CellRadius)));

    Color AverageCover(GroundCover cover)
    {
        var colors = Cells().Select(cell => (Vector4)cover(_center + cell.At, _area.Kit.Palette.Stone)).ToArray();
        return (Color)(colors.Aggregate(Vector4.Add) / colors.Length);
    }

    void AddCap(MeshBuilder m, GroundCover cover, Vector3 at) =>
        m.Paper(cover(_center + at, _area.Kit.Palette.Stone) * m.RandomRange(0.93f, 1.06f))
            .FaceTowards(Vector3.UnitY, Hexagon(at, CellRadius - 0.025f));
}
