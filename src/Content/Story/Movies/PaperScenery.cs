/*
 * Builds the scenery that the movies share, from skies and hills to chains and hands. The
 * extensions of Shot add cut-outs and, where a piece moves by itself, register a function of time
 * with Animate; the extensions of PaperSheet only add shapes to a sheet that is being drawn. Shot
 * puts each new piece in front of the earlier ones, so callers work from back to front. Orb, Rays
 * and Chain return pieces for the caller to pose, and the links of a chain lie on top of one
 * another until Hang spreads them.
 */
namespace Content;

/// <summary>The skies, lands and lights that the movies share.</summary>
static class PaperScenery
{
    public static readonly Color Indigo = Color.Hex("#3B3F8F"), Cream = Color.Hex("#FFF6E8"), Gold = Color.Hex("#E9B44C");
    public static readonly Color PetalPink = Color.Hex("#F6C3BC"), Iron = Color.Hex("#3A3648");

    /// <summary>Torn bands of paper, from the top of the sky down to the horizon.</summary>
    public static void Sky(this Shot shot, string top, string horizon) => shot.Draw(p =>
    {
        const int Bands = 8;
        // A band fills everything below its edge and lies in front of the band before, so it shows
        // only down to the next edge. Band 0 reaches y 12 to leave no gap at the top; band 1 has
        // its edge near 3.45 and band 7 near -1.65.
        foreach (var band in Enumerable.Range(0, Bands))
            p.Paint(Color.Lerp(Color.Hex(top), Color.Hex(horizon), band / (Bands - 1f)))
                .Below(x => band == 0 ? 12 : 4.3f - band * 0.85f + 0.16f * MathF.Sin(x * 0.55f + band * 2.1f));
    });

    /// <summary>A sun or moon with a halo that breathes.</summary>
    public static Cutout Orb(this Shot shot, Color color, float radius)
    {
        // The caller poses this group while the function below poses only the halo, so neither
        // overwrites the other.
        var orb = shot.Group();
        var halo = shot.Glow(p =>
        {
            // The discs overlap, so the light grows towards the middle: beyond the orb, three
            // layers reach 1.24 radii, two reach 1.48 and one reaches 1.72.
            for (var i = 1; i <= 3; i++) p.Paint(color.WithAlpha(0.16f)).Disc(0, 0, radius * (1 + 0.24f * i));
        }, orb);
        shot.Draw(p => p.Paint(color).Disc(0, 0, radius), orb);
        shot.Animate(t => halo.Pose(0, 0, size: 1 + 0.03f * MathF.Sin(t * 1.6f)));
        return orb;
    }

    public static Cutout Rays(this Shot shot, Color color) => shot.Glow(p =>
    {
        p.Paint(color);
        // A ray is about 11 degrees wide and the next starts 25.7 degrees on, so the gaps are a
        // little wider than the rays.
        for (var i = 0; i < 14; i++) p.At(0, 0, degrees: i * 360f / 14).Polygon((0, 0), (22, -2.2f), (22, 2.2f));
    });

    public static void Stars(this Shot shot)
    {
        var random = new VisualRng(7);
        for (var group = 0; group < 3; group++)
        {
            var stars = shot.Draw(p =>
            {
                p.Paint(Palette.PaleGold);
                for (var i = 0; i < 20; i++) p.At(random.Range(-9, 9), random.Range(-2, 6), random.Range(0.04f, 0.12f)).Sparkle();
            });
            // Worked out here and not in the function, because a for loop has a single variable,
            // which would be 3 by the time the function runs. The groups drift left at 0.02, 0.04
            // and 0.06 units a second.
            var drift = 0.02f * (group + 1);
            shot.Animate(t => stars.Pose(-t * drift, 0));
        }
    }

    /// <summary>
    /// The outline is concave, so the fan starts from the centre, and (1, 0) comes twice to close
    /// it.
    /// </summary>
    public static PaperSheet Sparkle(this PaperSheet p) =>
        p.Polygon((0, 0), (1, 0), (0.25f, 0.25f), (0, 1), (-0.25f, 0.25f), (-1, 0), (-0.25f, -0.25f), (0, -1), (0.25f, -0.25f), (1, 0));

    /// <summary>A band of mist with rounded ends, drifting sideways.</summary>
    public static void Cloud(this Shot shot, Color color, float x, float y, float size, float speed)
    {
        (float Left, float Right, float Level)[] bands = [(-1.5f, 1, 0), (-0.6f, 1.7f, 0.3f), (-1, 0.2f, 0.6f)];
        var cloud = shot.Cut(p =>
        {
            p.Paint(color);
            foreach (var (left, right, level) in bands)
                p.Rectangle(left, level - 0.17f, right, level + 0.17f).Disc(left, level, 0.17f).Disc(right, level, 0.17f);
        });
        // Nothing wraps the cloud round: from x 6.4 at speed -0.15 it is at 5.65 after five
        // seconds.
        shot.Animate(t => cloud.Pose(x + speed * t, y, size: size));
    }

    /// <summary>A range of hills that scrolls sideways; nearer ranges should scroll faster.</summary>
    public static Cutout Hills(this Shot shot, string color, float level, float height, float speed = 0, int trees = 0)
    {
        var hills = shot.Cut(p =>
        {
            // Pine sets no colour of its own, so the trees merge with the hill.
            p.Paint(color).Below(Height);
            for (var i = 0; i < trees; i++)
            {
                // Even steps over 24 units, each shifted by up to one unit. Nine trees stand about
                // 2.67 apart before the shift; with no trees the loop never divides.
                var x = -11 + i * 24f / trees + MathF.Sin(i * 5);
                p.At(x, Height(x) - 0.05f, 0.7f + 0.25f * MathF.Sin(i * 3)).Pine();
            }
        });
        // Below fills 16 units to each side and the screen ends at 8, so at zoom 1 a range can
        // travel 8 units before its edge shows. Speed -0.9 uses that up in about 8.9 seconds.
        shot.Animate(t => hills.Pose(speed * t, 0));
        return hills;

        // The weights add up to 1, so the skyline stays within height of level. The level also
        // shifts the waves, which gives ranges at different levels different outlines.
        float Height(float x) => level + height * (0.7f * MathF.Sin(x * 0.6f + level * 4) + 0.3f * MathF.Sin(x * 1.7f + level));
    }

    /// <summary>Petals, scraps or sparks that drift across the whole screen.</summary>
    public static void Flurry(this Shot shot, Color color, Vector2 wind, int count = 16)
    {
        var random = new VisualRng(3);
        foreach (var petal in shot.DrawMany(count, p => p.Paint(color).Polygon((-0.11f, 0), (0, -0.055f), (0.11f, 0), (0.02f, 0.06f))))
        {
            var start = new Vector2(random.Range(0, 18), random.Range(0, 11));
            var size = random.Range(0.6f, 1.4f);
            shot.Animate(t =>
            {
                // Larger petals also move and spin faster, so they seem nearer.
                var at = start + wind * t * size;
                // The field of 18 by 11 is wider and taller than the screen, so a petal jumps from
                // one side to the other out of sight. An x of -1.4 wraps to 16.6 and is drawn at
                // 7.6.
                petal.Pose(Maths.Repeat(at.X, 18) - 9, Maths.Repeat(at.Y + 0.2f * MathF.Sin(t * 2 + start.X), 11) - 5.5f, t * 140 * size,
                    size);
            });
        }
    }

    /// <summary>Three cranes in flight.</summary>
    public static void Cranes(this Shot shot, float x, float y, float speed)
    {
        // A foreach gives each function its own i; with a for loop all three cranes would be posed
        // with the final value.
        foreach (var i in Enumerable.Range(0, 3))
        {
            var crane = shot.Cut(p => p.Paint(Cream).Polygon((0.1f, 0), (0.5f, 0.12f), (0.1f, -0.1f), (-0.4f, 0.02f)));
            var wing = shot.Cut(p => p.Paint(Palette.Paper * 0.94f).Polygon((0.18f, 0), (-0.14f, 0), (-0.2f, 0.46f)), crane);
            shot.Animate(t =>
            {
                crane.Pose(x - i * 0.9f + speed * t, y - i * 0.35f + 0.12f * t, size: 0.9f - i * 0.12f);
                // The wing's root lies on y 0, so scaling y beats it about the body. Below zero
                // the wing is flipped downwards.
                wing.Transform.LocalScale = new Vector3(1, MathF.Sin(t * 6 + i * 1.3f), 1);
            });
        }
    }

    /// <summary>
    /// Set a colour before calling this, as it draws with the current one.
    /// </summary>
    public static PaperSheet Pine(this PaperSheet p) =>
        p.Line(0, 0, 0.08f, 0.9f, 0.13f, 0.06f).Ellipse(-0.2f, 0.42f, 0.42f, 0.2f, 0, 180).Ellipse(0.28f, 0.62f, 0.38f, 0.19f, 0, 180)
            .Ellipse(0.04f, 0.86f, 0.33f, 0.2f, 0, 180);

    /// <summary>
    /// Leaves the sheet on gold. Each roof is 0.09 narrower per side than the one below, so half
    /// stays positive for up to seven floors.
    /// </summary>
    public static PaperSheet Pagoda(this PaperSheet p, int floors = 3)
    {
        p.Paint(Cream).Polygon((-0.3f, 0), (0.3f, 0), (0.18f, floors * 0.4f - 0.1f), (-0.18f, floors * 0.4f - 0.1f)).Paint(Palette.Red);
        for (var i = 0; i < floors; i++)
        {
            float y = 0.24f + i * 0.4f, half = 0.58f - i * 0.09f;
            p.Polygon((0, y), (half * 0.8f, y), (half, y + 0.12f), (half * 0.5f, y + 0.11f), (0, y + 0.26f), (-half * 0.5f, y + 0.11f),
                (-half, y + 0.12f), (-half * 0.8f, y));
        }
        return p.Paint(Gold).Line(0, floors * 0.4f, 0, floors * 0.4f + 0.4f, 0.06f, 0.01f);
    }

    /// <summary>A floating isle, two units wide, with its top at the origin.</summary>
    public static PaperSheet Isle(this PaperSheet p, Color clay, Color grass) =>
        p.Paint(clay).Polygon((0, 0), (1, 0), (0.85f, -0.35f), (0.5f, -0.5f), (0.3f, -0.95f), (0, -0.7f), (-0.3f, -0.8f), (-0.6f, -0.4f),
            (-1, 0)).Paint(grass).Polygon((-1.04f, 0), (1.04f, 0), (0.98f, -0.08f), (-0.98f, -0.08f));

    /// <summary>The separate links of a chain, to be laid out with <see cref="Hang"/>.</summary>
    public static Cutout[] Chain(this Shot shot, int links, Color color)
    {
        // Even places take face-on links and odd ones edge-on links: 17 links need 9 and 8. Both
        // kinds are about 1.4 long, so neighbours overlap once Hang scales them to their spacing.
        var faceOn = shot.DrawMany((links + 1) / 2, p => p.Paint(color).Stroke(PaperSheet.Arc(0, 0, 0.62f, 0.34f), 0.18f));
        var edgeOn = shot.DrawMany(links / 2, p => p.Paint(color).Line(-0.7f, 0, 0.7f, 0, 0.22f));
        return [.. Enumerable.Range(0, links).Select(i => (i % 2 == 0 ? faceOn : edgeOn)[i / 2])];
    }

    /// <summary>Lays a chain out between two points. Only the links between the two fractions of its length are shown.</summary>
    public static void Hang(this Cutout[] chain, Vector2 from, Vector2 to, float sag, float shownFrom = 0, float shownTo = 1)
    {
        for (var i = 0; i < chain.Length; i++)
        {
            Vector2 start = PointAt((float)i / chain.Length), end = PointAt((i + 1f) / chain.Length);
            // With 17 links and shownTo 0.5, links 0 to 7 are full size, link 8 is half size and
            // the rest have size 0.
            var shown = Maths.Clamp01(shownTo * chain.Length - i) * Maths.Clamp01(i + 1 - shownFrom * chain.Length);
            chain[i].Pose((start + end) / 2, MathF.Atan2(end.Y - start.Y, end.X - start.X) * Maths.RadToDeg,
                (end - start).Length() * shown);
        }

        // 4u(1 - u) is 0 at both ends and 1 in the middle, so the chain hangs lowest there, by
        // exactly sag.
        Vector2 PointAt(float u) => Vector2.Lerp(from, to, u) - Vector2.UnitY * sag * 4 * u * (1 - u);
    }

    /// <summary>The fetters' weight, centred on the origin.</summary>
    public static Cutout Fetters(this Shot shot) => shot.Cut(p => p.Paint(Gold).Stroke(PaperSheet.Arc(0, 0.55f, 0.14f, 0.14f), 0.07f)
        .Paint(Iron).Disc(0, 0, 0.5f).Paint(Gold).Stroke(PaperSheet.Arc(0, 0.12f, 0.49f, 0.2f, 185, 355), 0.07f)
        .Paint("#6A6680").Stroke(PaperSheet.Arc(0, 0, 0.38f, 0.38f, 105, 150), 0.07f, 0.02f));

    /// <summary>One of the master's gloves, pointing up from its cuff.</summary>
    public static Cutout Glove(this Shot shot) => shot.Cut(p => p.Hand(Indigo).Paint(Gold)
        .Polygon((-0.3f, 0.08f), (0.3f, 0.08f), (0.38f, -0.2f), (-0.38f, -0.2f)).Stroke(PaperSheet.Arc(0, 0.4f, 0.12f, 0.12f), 0.04f));

    public static PaperSheet Hand(this PaperSheet p, Color color)
    {
        p.Paint(color).Ellipse(0, 0.38f, 0.34f, 0.42f).Line(0.2f, 0.25f, 0.56f, 0.6f, 0.2f, 0.15f).Disc(0.56f, 0.6f, 0.075f);
        for (var finger = 0; finger < 4; finger++)
        {
            // The tips reach 1.06, 1.15, 1.08 and 0.99, so the second finger is longest; the
            // factor 1.3 spreads them.
            float x = 0.23f - finger * 0.16f, tip = 1.16f - 0.09f * MathF.Abs(finger - 1.1f);
            p.Line(x, 0.5f, x * 1.3f, tip, 0.16f, 0.14f).Disc(x * 1.3f, tip, 0.07f);
        }
        return p;
    }
}
