using static Content.PaperScenery;

namespace Content;

/// <summary>
/// The great bowl in six shards, with the middle of its rim at the origin. Shards are outlined in bowl space: x runs from -1 to 1 across
/// the bowl, y from 0 at the rim to 1 at the foot.
/// </summary>
static class PaperBowl
{
    public const int ShardCount = 6;

    /// <summary>The shard that is never found.</summary>
    public const int LostShard = 2;
    public const float Radius = 4, Depth = 2.7f;

    static readonly Vector2[][] Shards =
    [
        [new(-1, 0), new(-0.45f, 0), new(-0.3f, 0.45f), new(-1, 0.52f)],
        [new(-0.45f, 0), new(0.08f, 0), new(0.18f, 0.5f), new(-0.3f, 0.45f)],
        [new(0.08f, 0), new(0.5f, 0), new(0.52f, 0.42f), new(0.18f, 0.5f)],
        [new(0.5f, 0), new(1, 0), new(1, 0.58f), new(0.52f, 0.42f)],
        [new(-1, 0.52f), new(-0.3f, 0.45f), new(0.18f, 0.5f), new(-0.15f, 1), new(-1, 1)],
        [new(0.18f, 0.5f), new(0.52f, 0.42f), new(1, 0.58f), new(1, 1), new(-0.15f, 1)],
    ];

    public static Vector2 CentreOf(int shard) => ToScreen(Shards[shard].Aggregate(Vector2.Add) / Shards[shard].Length);

    /// <summary>The unbroken bowl, with the land in it.</summary>
    public static Cutout WholeBowl(this Shot shot)
    {
        var bowl = shot.Group();
        shot.Land(bowl);
        shot.Cut(p =>
        {
            for (var i = 0; i < ShardCount; i++) p.Shard(i);
        }, bowl);
        return bowl;
    }

    /// <summary>The bowl with golden seams. Without a filling, the lost shard leaves a gap.</summary>
    public static Cutout MendedBowl(this Shot shot, Color? filling = null, bool hasLand = false)
    {
        var bowl = shot.Group();
        if (hasLand) shot.Land(bowl);
        shot.Cut(p =>
        {
            for (var i = 0; i < ShardCount; i++)
                if (i != LostShard) p.Shard(i);
        }, bowl);
        if (filling is { } color) shot.Filling(color, bowl);
        shot.Draw(p =>
        {
            for (var i = 0; i < ShardCount; i++)
                if (i != LostShard || filling != null) p.Cracks(i, Gold);
        }, bowl);
        return bowl;
    }

    /// <summary>A plain patch in the shape of the lost shard. It scales about its own centre.</summary>
    public static Cutout Filling(this Shot shot, Color color, Cutout bowl)
    {
        var centre = CentreOf(LostShard);
        return shot.Draw(p => p.At(-centre.X, -centre.Y).Paint(color).Polygon(Fan(Outline(LostShard))), bowl).Pose(centre);
    }

    /// <summary>One shard, which turns about its own centre.</summary>
    public static Cutout LooseShard(this Shot shot, int shard, Cutout bowl) =>
        shot.Cut(p => p.At(-CentreOf(shard).X, -CentreOf(shard).Y).Shard(shard), bowl);

    /// <summary>Traces the edges along which a shard broke off.</summary>
    public static PaperSheet Cracks(this PaperSheet p, int shard, Color color)
    {
        p.Paint(color);
        foreach (var edge in Edges(shard))
            if (edge[edge.Length / 2] is { X: > -0.99f and < 0.99f, Y: > 0.01f and < 0.99f })
                p.Stroke(Array.ConvertAll(edge, ToScreen), 0.1f, 0.06f);
        return p;
    }

    static void Land(this Shot shot, Cutout bowl)
    {
        shot.Cut(p => p.Paint("#6E9FB0").Polygon((-3, 0), (-1.5f, 2.2f), (0.4f, 0)).Polygon((-1, 0), (0.1f, 1.6f), (1.8f, 0))
            .Paint(Cream).Polygon((-1.5f, 1.72f), (-1.95f, 1.54f), (-1.5f, 2.2f), (-0.95f, 1.56f)), bowl);
        shot.Cut(p => p.At(1.9f, 0.6f, 1.1f).Pagoda(), bowl);
        shot.Cut(p => p.Paint("#7E9450").Ellipse(1.8f, -0.05f, 2, 0.8f, 0, 180).Paint("#A9B870").Ellipse(-1.8f, -0.05f, 2, 0.55f, 0, 180)
            .Paint("#3E5F4C").At(-2.7f, 0.35f, 0.9f).Pine().At(0.4f, 0.35f, 0.7f).Pine().At(3.1f, 0.45f, 0.6f).Pine(), bowl);
    }

    static void Shard(this PaperSheet p, int shard)
    {
        var outline = Outline(shard);
        p.Paint(Palette.Paper).Polygon(Fan(outline));
        if (Shards[shard][0].Y > 0)
        {
            p.Paint("#C98A62").Polygon(Fan([.. outline.Where(point => point.Y >= 0.86f)]));
            return;
        }
        p.Paint(Indigo).Polygon(Fan([.. outline.Where(point => point.Y <= 0.1f)])).Paint("#6E9FB0");
        for (var x = Shards[shard][0].X + 0.17f; x < Shards[shard][1].X - 0.06f; x += 0.18f)
        {
            var wave = ToScreen(new Vector2(x, 0.3f));
            p.Stroke(PaperSheet.Arc(wave.X, wave.Y, 0.28f, 0.28f, 0, 180), 0.07f).Ellipse(wave.X, wave.Y, 0.13f, 0.13f, 0, 180);
        }
    }

    static Vector2[] Outline(int shard) => [.. Edges(shard).SelectMany(edge => edge)];

    /// <summary>A shard's edges, subdivided so that they can follow the bowl's curve.</summary>
    static IEnumerable<Vector2[]> Edges(int shard)
    {
        const int Steps = 24;
        var corners = Shards[shard];
        return corners.Select((corner, i) => Subdivide(corner, corners[(i + 1) % corners.Length]));

        static Vector2[] Subdivide(Vector2 from, Vector2 to) =>
            [.. Enumerable.Range(0, Steps + 1).Select(k => Vector2.Lerp(from, to, (float)k / Steps))];
    }

    static IEnumerable<Vector2> Fan(Vector2[] outline) =>
        outline.Prepend(outline.Aggregate(Vector2.Add) / outline.Length).Append(outline[0]).Select(ToScreen);

    /// <summary>Maps bowl space to screen units. A ripple that vanishes at the bowl's outline makes the cracks jagged.</summary>
    static Vector2 ToScreen(Vector2 point)
    {
        var x = point.X + 0.02f * MathF.Sin(point.Y * 26) * (1 - point.X * point.X);
        var y = point.Y + 0.1f * MathF.Sin(point.X * 21) * point.Y * point.Y * (1 - point.Y);
        return new Vector2(x * Radius * MathF.Sqrt(1 - 0.88f * y * y), -y * Depth);
    }
}
