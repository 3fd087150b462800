/*
 * Sets out the opening movie as four shots, handed to Movie in the order of the story. Each method
 * fills the Shot it is given: it adds the pieces from back to front, poses once what stays still,
 * and registers a function that poses the rest. These functions work out each pose from the time
 * alone and keep nothing between frames. Times within a shot depend on one another, so moving one
 * event often means moving those that cover or answer it.
 */
using static Content.PaperScenery;
using static Content.Shot;

namespace Content;

/// <summary>The opening movie: how the land fell. It must not show whose hand slips.</summary>
static class Prologue
{
    public static readonly Movie Movie = new("Movie_Prologue", "BGM_MOVIE_PROLOGUE", Carrying, Slipping, Shattering, GlovesArrive);

    /// <summary>Two apprentices carry the bowl that holds the land, at dawn.</summary>
    static void Carrying(Shot shot)
    {
        shot.Zoom(1.18f, 1, y: 0.5f);
        shot.Sky("#7DB9DD", "#FCE0B4");
        var sun = shot.Orb(Color.Hex("#F0714A"), 2.1f);
        shot.Cloud(Cream, -5.2f, 2.7f, 1.1f, -0.2f);
        shot.Cloud(Cream, 6.4f, 0.4f, 0.9f, -0.15f);
        shot.Hills("#A9BFC6", level: -1.7f, height: 0.8f, speed: -0.1f);
        shot.Hills("#7FA08C", level: -2.6f, height: 0.45f, speed: -0.3f, trees: 9);
        shot.Cranes(-5.5f, 1.2f, speed: 0.5f);
        var bowl = shot.WholeBowl();
        var sabi = new Puppet(shot, Puppet.Sabi);
        var nuri = new Puppet(shot, Puppet.Nuri);
        // Added after the puppets, so that this strip lies in front of their soles. Its level
        // matches the height at which they stand.
        shot.Hills("#4F6A4A", level: -3.62f, height: 0.04f, speed: -0.9f);
        shot.Flurry(PetalPink, new Vector2(-1.2f, -0.4f));
        shot.Animate(t =>
        {
            sun.Pose(3.6f, 1.2f + 0.16f * t);
            // The bowl and both bearers hang on this x, 3.25 to either side, so the hands stay
            // with the bowl. The ground runs left at 0.9 while they move right at 0.28.
            var x = -0.7f + 0.28f * t;
            bowl.Pose(x, 0.4f + Puppet.Bob(t - 0.1f), 1.2f * MathF.Sin(t * 2.5f), size: 0.95f);
            sabi.Body.Pose(x - 3.25f, -3.62f + Puppet.Bob(t + 0.2f), size: 1.1f);
            sabi.Act(t + 0.2f, head: 8, arm: 98, isWalking: true);
            nuri.Body.Pose(x + 3.25f, -3.62f + Puppet.Bob(t), size: 1.1f, isMirrored: true);
            // Negative time runs her steps backwards, since she faces left but moves right. Bob
            // gives the same value for t and -t, so her body still rises in step with her feet.
            nuri.Act(-t, head: 12, arm: 98, isWalking: true);
        });
    }

    /// <summary>Close on the two hands. Storm clouds hide them, and the bowl drops.</summary>
    static void Slipping(Shot shot)
    {
        shot.Zoom(1, 1.12f, y: -1);
        shot.Sky("#3A2140", "#E0806E");
        var rays = shot.Rays(Cream.WithAlpha(0.08f));
        shot.Hills("#5A3358", level: -3.4f, height: 0.7f);
        var bowl = shot.WholeBowl();
        // The second At puts size and angle back to normal; without it the sleeve would be
        // enlarged and turned along with the hand.
        var arms = Array.ConvertAll([Puppet.Sabi, Puppet.Nuri], outfit => shot.Cut(p => p.At(0, 0, 1.25f, -68).Hand(outfit.Skin).At(0, 0)
            .Paint(outfit.Collar).Polygon((0.05f, 0.5f), (0.4f, -2.4f), (-6, -5), (-6, -1.3f))
            .Paint(outfit.Robe).Polygon((-0.3f, 0.42f), (0.02f, -2.55f), (-6, -5), (-6, -1.3f))));
        // The clouds come after the arms, so they pass in front. When the bowl starts to drop at
        // 3.1 seconds their centres are about 3.9 and 4.0 from the middle, over the hands at 3.5.
        // Change these speeds and that time together.
        foreach (var side in Kit.Sides)
        {
            shot.Cloud(Color.Hex("#7A4A72"), side * 13.5f, -1.5f, size: 2.4f, speed: -side * 3.1f);
            shot.Cloud(Color.Hex("#4A2C52"), side * 13, -2.9f, size: 3.2f, speed: -side * 2.9f);
        }
        shot.Flurry(PetalPink, new Vector2(-5, -0.8f));
        shot.Animate(t =>
        {
            var fall = MathF.Pow(MathF.Max(0, t - 3.1f), 2);
            // The trembling swells between 0.8 and 2.8 seconds and then goes on at full strength.
            var tremble = Ease(t, 0.8f, 2.8f) * MathF.Sin(t * 9);
            rays.Pose(0, -3, t * 3);
            bowl.Pose(0, 1.9f - 3.6f * fall, 2.2f * tremble, size: 1.25f - 0.12f * fall);
            // Both arms draw back by the same amount at the same time, so the movement does not
            // tell whose hand slipped.
            var recoil = 1.6f * Ease(t, 3, 3.5f);
            for (var i = 0; i < arms.Length; i++)
                arms[i].Pose(Kit.Sides[i] * (3.5f + recoil), -1.55f + Kit.Sides[i] * 0.1f * tremble, isMirrored: i == 1);
        });
    }

    /// <summary>The bowl falls through the night and bursts; chains catch the shards.</summary>
    static void Shattering(Shot shot)
    {
        const float BurstTime = 1.25f;
        // Indexed by shard, so every shard needs an entry here. Shard 2 comes to rest far below
        // the screen, and no link names it.
        Vector2[] rests = [new(-5.6f, 1.9f), new(-1.2f, 2.6f), new(3, -12), new(4.9f, 2), new(-3.7f, -2.1f), new(3.6f, -1.9f)];
        (int From, int To)[] links = [(0, 1), (1, 3), (0, 4), (4, 5), (3, 5)];
        shot.Sky("#14162E", "#4B4F9A");
        shot.Stars();
        var rays = shot.Rays(Gold.WithAlpha(0.2f));
        // Built before the shards, so the chains end behind them.
        var chains = Array.ConvertAll(links, _ => shot.Chain(17, Gold));
        var bowl = shot.WholeBowl();
        var shards = Enumerable.Range(0, PaperBowl.ShardCount).Select(i => shot.LooseShard(i, shot.Group())).ToArray();
        var growth = shards.Select((shard, i) => shot.Cut(p =>
        {
            p.Paint("#7E9450").Ellipse(0, 0, 0.95f, 0.3f, 0, 180).At(-0.3f, 0.2f, 0.8f).Pine();
            if (i % 2 == 1) p.At(0.45f, 0.18f, 0.7f).Pagoda();
        }, shard)).ToArray();
        var flash = shot.Glow(p => p.Paint(Cream.WithAlpha(0.85f)).Sparkle());
        shot.Flurry(Palette.PaleGold, new Vector2(0.1f, 2.2f), count: 22);
        shot.Animate(t =>
        {
            const float Size = 0.8f;
            // 0 until the burst, then quick at first and ever slower: about 0.85 when the first
            // chain starts at 2.1 seconds.
            var spread = 1 - MathF.Exp(-2.2f * MathF.Max(0, t - BurstTime));
            bowl.Show(t < BurstTime);
            // The bowl drops from y 8 with growing speed and is at y 1, upright, at the moment of
            // the burst. The shards start from that same height and size, so the exchange does not
            // jump.
            bowl.Pose(0, 1 + 7 * (1 - t * t / (BurstTime * BurstTime)), 25 * (t - BurstTime), Size);
            rays.Pose(0, 0, t * 6, t < BurstTime ? 0 : 1);
            // Starts to grow 0.05 seconds before the burst, so that it covers the change from bowl
            // to shards.
            flash.Pose(0, -0.6f, 20, 11 * (Ease(t, BurstTime - 0.05f, BurstTime + 0.08f) - Ease(t, BurstTime + 0.1f, BurstTime + 0.5f)));
            for (var i = 0; i < shards.Length; i++)
            {
                // The sine is 0 at both ends of the spread, so shards tilt on the way but start
                // and settle upright.
                shards[i].Pose(PositionOf(i), 50 * MathF.Sin(spread * MathF.PI) * MathF.Cos(i * 2), t < BurstTime ? 0 : Size);
                growth[i].Pose(0, 0.55f, size: i == PaperBowl.LostShard ? 0 : Ease(t, 2.9f + i * 0.1f, 3.5f + i * 0.1f));
            }
            for (var i = 0; i < chains.Length; i++)
                chains[i].Hang(PositionOf(links[i].From), PositionOf(links[i].To), 0.5f,
                    shownTo: Ease(t, 2.1f + i * 0.12f, 2.9f + i * 0.12f));

            // Shards and chain ends both use this, so they stay joined while they float. The
            // floating is scaled by spread, so it is nil at the burst.
            Vector2 PositionOf(int shard) => Vector2.Lerp(PaperBowl.CentreOf(shard) * Size + Vector2.UnitY, rests[shard], spread)
                + Vector2.UnitY * 0.1f * spread * MathF.Sin(t * 1.5f + shard);
        });
    }

    /// <summary>Nuri stands chained and alone. The master's empty gloves come down to her, and she looks up.</summary>
    static void GlovesArrive(Shot shot)
    {
        shot.Zoom(1, 1.22f, x: -0.6f, y: -0.4f);
        shot.Sky("#5B6BA8", "#FCD9B8");
        var sun = shot.Orb(Cream, 1.3f);
        var farChain = shot.Chain(25, Color.Hex("#8E8AB0"));
        shot.Cut(p => p.At(5.9f, 1, 1.3f).Isle(Color.Hex("#A89AB8"), Color.Hex("#8FA0A8")).Pagoda()
            .At(-6, 2.2f, 0.9f).Isle(Color.Hex("#9A92B8"), Color.Hex("#8FA0A8")).Pine());
        shot.Cloud(Color.Hex("#FFE9DA"), 5, -2.6f, 1.7f, -0.15f);
        shot.Cloud(Color.Hex("#F6D0C6"), -6.4f, -0.6f, 1.1f, 0.12f);
        var beam = shot.Glow(p => p.Paint(Cream.WithAlpha(0.2f)).Polygon((-0.5f, 0), (0.5f, 0), (2.3f, -9), (-2.3f, -9))
            .Paint(Cream.WithAlpha(0.2f)).Polygon((-0.2f, 0), (0.2f, 0), (1.2f, -9), (-1.2f, -9)));
        // The top of this isle is at y -2.3, which is also where Nuri is placed.
        shot.Cut(p => p.Paint("#3E5F4C").At(-4.6f, -2.3f, 2.4f).Pine().At(-1.6f, -2.3f, 4)
            .Isle(Color.Hex("#C98A62"), Color.Hex("#7E9450")));
        var chain = shot.Chain(9, Palette.Ink);
        shot.Fetters().Pose(-3.3f, -1.72f, -50, size: 1.2f);
        var nuri = new Puppet(shot, Puppet.Nuri);
        Cutout[] gloves = [shot.Glove(), shot.Glove()];
        shot.Flurry(PetalPink, new Vector2(-0.6f, -0.5f));
        // Nothing moves the chains or Nuri's body in this shot, so they are posed once, outside
        // the function.
        farChain.Hang(new(1.8f, -2.8f), new(5.6f, 0.5f), sag: 0.6f);
        chain.Hang(new(-2.8f, -1.3f), new(-1.1f, -2.15f), sag: 0.4f);
        nuri.Body.Pose(-0.9f, -2.3f, size: 1.3f);
        shot.Animate(t =>
        {
            var arrival = Ease(t, 0.2f, 3.2f);
            sun.Pose(3.4f, -1.6f + 0.25f * t);
            beam.Pose(3.6f, 6.4f, -22);
            // Must follow Pose, which sets the scale back to 1. The beam opens sideways from
            // nothing.
            beam.Transform.LocalScale = new Vector3(Ease(t, 0.1f, 1.5f), 1, 1);
            // The first glove sinks from y 6.5, above the screen, to about -0.1; the second stays
            // 0.9 further right and 1.1 higher. At 105 degrees the fingers point left, towards
            // Nuri.
            for (var i = 0; i < gloves.Length; i++)
                gloves[i].Pose(3.6f + i * 0.9f - 1.9f * arrival, 6.5f - 6.6f * arrival + i * 1.1f + 0.1f * MathF.Sin(t * 2 + i * 2),
                    105 + i * 12);
            // The order tells the story: her head starts to rise at 2.2 seconds, her eyes open at
            // 2.5, and her arm lifts from 3.1, just as the gloves settle.
            nuri.Act(t, head: -24 + 38 * Ease(t, 2.2f, 3.1f), arm: 5 + 85 * Ease(t, 3.1f, 4), hasEyesClosed: t < 2.5f);
        });
    }
}
