using static Content.PaperScenery;
using static Content.Shot;

namespace Content;

/// <summary>The two ending movies. Both begin with the mending; they differ in what fills the last gap.</summary>
static class Endings
{
    public static readonly Movie Stay = new("Movie_Stay", "BGM_MOVIE_STAY", Mending, GoldRunsOut, FettersFillTheGap, SheStays);
    public static readonly Movie Leave = new("Movie_Leave", "BGM_MOVIE_LEAVE", Mending, EyesFillTheGap, ChainFades, SheLeaves);

    /// <summary>The gloves guide the shards together, and gold runs along the seams.</summary>
    static void Mending(Shot shot)
    {
        shot.Zoom(1, 1.12f);
        Kiln(shot);
        var bowl = shot.Group().Pose(0, 1.5f, size: 1.15f);
        var found = Enumerable.Range(0, PaperBowl.ShardCount).Where(i => i != PaperBowl.LostShard).ToArray();
        var shards = Array.ConvertAll(found, i => shot.LooseShard(i, bowl));
        var seams = Array.ConvertAll(found, i => shot.Draw(p => p.Cracks(i, Gold), bowl));
        var glints = Array.ConvertAll(found, _ => shot.Draw(p => p.Paint(Cream).Sparkle(), bowl));
        Cutout[] gloves = [shot.Glove(), shot.Glove()];
        var nuri = new Puppet(shot, Puppet.Nuri);
        nuri.Body.Pose(-4.6f, -3.7f, size: 1);
        shot.Flurry(Gold, new Vector2(0.2f, 0.9f));
        shot.Animate(t =>
        {
            for (var i = 0; i < found.Length; i++)
            {
                var home = PaperBowl.CentreOf(found[i]);
                var landing = 1.6f + i * 0.45f;
                var apart = 1 - Ease(t, landing - 1.6f, landing);
                shards[i].Pose(home + (home + Vector2.UnitY * 1.3f) * 0.9f * apart, 40 * apart * MathF.Cos(i * 2));
                seams[i].Show(t > 3.4f + i * 0.12f);
                glints[i].Pose(home + new Vector2(0.6f, 0.2f), t * 90, 0.7f * Pulse(t, 3.4f + i * 0.12f));
            }
            for (var i = 0; i < gloves.Length; i++)
                gloves[i].Pose(Kit.Sides[i] * (7.2f - 2.2f * Ease(t, 0.3f, 3.2f)), 0.1f * MathF.Sin(t * 2), Kit.Sides[i] * 20, 1.2f,
                    i == 1);
            nuri.Act(t, head: 20, arm: 20 + 85 * Ease(t, 1, 3));
        });
    }

    /// <summary>The pot gives one last drop, and the gap is still there.</summary>
    static void GoldRunsOut(Shot shot)
    {
        shot.Zoom(1, 1.1f, x: 1);
        Kiln(shot);
        var drop = shot.Cut(p => p.Paint(Gold).Disc(0, 0, 0.14f).Polygon((-0.13f, 0.05f), (0.13f, 0.05f), (0, 0.38f)));
        shot.MendedBowl().Pose(-0.6f, -1, size: 2.1f);
        var glint = shot.Draw(p => p.Paint(Cream).Sparkle());
        var pot =
            shot.Cut(p => p.Paint("#C98A62").Ellipse(0, 0, 0.85f, 0.75f).Polygon((-0.4f, 0.5f), (0.4f, 0.5f), (0.55f, 1), (-0.75f, 1.05f))
            .Paint(Gold).Line(-0.75f, 1.05f, 0.55f, 1, 0.1f).Paint(Indigo).Stroke(PaperSheet.Arc(0, 0.2f, 0.83f, 0.3f, 190, 350), 0.14f));
        var glove = shot.Glove();
        var nuri = new Puppet(shot, Puppet.Nuri);
        var sabi = new Puppet(shot, Puppet.SabiInClay);
        nuri.Body.Pose(-2.6f, -1, size: 1.4f);
        sabi.Body.Pose(-0.7f, -1, size: 0.5f);
        shot.Animate(t =>
        {
            var shake = 6 * MathF.Sin(t * 16) * Pulse(t, 3.2f, 1);
            pot.Pose(3.1f, 2.7f, 40 + 70 * Ease(t, 0.2f, 1.4f) + shake);
            glove.Pose(4.7f, 2.3f, 65 + shake, 1.2f);
            drop.Pose(2.35f, 1.45f - 5 * MathF.Pow(MathF.Max(0, t - 2), 2), size: t < 3 ? Ease(t, 1.3f, 1.9f) : 0);
            glint.Pose(2.35f, -3.5f, t * 60, 0.6f * Pulse(t, 3));
            nuri.Act(t, head: 16 - 40 * Ease(t, 2, 3.2f), hasEyesClosed: t > 3.7f);
            sabi.Act(t, head: 25 - 50 * Ease(t, 2.2f, 3.4f));
        });
    }

    /// <summary>She lifts her fetters into the gap. They fit, and her robe takes their colour.</summary>
    static void FettersFillTheGap(Shot shot)
    {
        const float FitTime = 2.5f;
        Kiln(shot);
        var rays = shot.Rays(Gold.WithAlpha(0.22f));
        var bowl = shot.MendedBowl().Pose(0.9f, 1.2f, size: 1.3f);
        var filling = shot.Filling(Iron, bowl);
        var seam = shot.Draw(p => p.Cracks(PaperBowl.LostShard, Gold), bowl);
        var gap = new Vector2(0.9f, 1.2f) + PaperBowl.CentreOf(PaperBowl.LostShard) * 1.3f;
        var chain = shot.Chain(31, Gold);
        var fetters = shot.Fetters();
        Puppet[] nuri = [new(shot, Puppet.Nuri), new(shot, Puppet.NuriInBlack)];
        var glint = shot.Glow(p => p.Paint(Cream.WithAlpha(0.9f)).Sparkle());
        shot.Flurry(Gold, new Vector2(0.2f, 1.4f));
        shot.Animate(t =>
        {
            var flight = Ease(t, 0.5f, FitTime);
            var at = Vector2.Lerp(new(-3, -3.1f), gap, flight) + Vector2.UnitY * 2.6f * MathF.Sin(flight * MathF.PI);
            fetters.Pose(at, 200 * flight, 1.15f);
            chain.Hang(new(-4.7f, -3.55f), at, sag: 0.3f + flight);
            filling.Pose(PaperBowl.CentreOf(PaperBowl.LostShard), size: Ease(t, FitTime - 0.1f, FitTime + 0.4f));
            seam.Show(t > FitTime + 0.4f);
            rays.Pose(gap, t * 5, Ease(t, FitTime, FitTime + 1.2f));
            glint.Pose(-4.8f, -2, t * 40, 4.5f * Pulse(t, 3.5f, 0.7f));
            for (var i = 0; i < nuri.Length; i++)
            {
                nuri[i].Body.Pose(-4.8f, -3.7f, size: 1.35f).Show(t > 3.5f == (i == 1));
                nuri[i].Act(t, head: 18 * flight, arm: 30 + 75 * flight - 90 * Ease(t, 2.8f, 3.8f), hasEyesClosed: t is > 2.9f and < 4);
            }
        });
    }

    /// <summary>The land is whole under the moon. She stays on its rim and waves the gloves goodbye.</summary>
    static void SheStays(Shot shot)
    {
        shot.Zoom(1.7f, 1, x: 2.4f, y: 0.2f);
        shot.Sky("#14162E", "#5B6BA8");
        shot.Stars();
        shot.Orb(Palette.PaleGold, 1.9f).Pose(3.3f, 0.9f);
        shot.Cloud(Color.Hex("#6A70AE"), -6, 1.8f, 1.2f, 0.15f);
        shot.MendedBowl(Iron, hasLand: true).Pose(-1.1f, -0.8f, size: 1.2f);
        shot.Chain(11, Gold).Hang(new(0.4f, -1.5f), new(3.2f, -0.75f), sag: 0.4f);
        var nuri = new Puppet(shot, Puppet.NuriInBlack);
        var sabi = new Puppet(shot, Puppet.SabiInClay);
        nuri.Body.Pose(3.1f, -0.8f, size: 0.85f);
        sabi.Body.Pose(2.3f, -0.8f, size: 0.25f);
        Cutout[] gloves = [shot.Glove(), shot.Glove()];
        shot.Cloud(Color.Hex("#8A8FC4"), -4, -4.1f, 2.4f, 0.1f);
        shot.Cloud(Color.Hex("#A5A8D6"), 4.2f, -4.2f, 2.6f, -0.12f);
        shot.Flurry(Color.Hex("#FFC765"), new Vector2(0.1f, 0.5f));
        shot.Animate(t =>
        {
            nuri.Act(t, head: 14, arm: 100 + 14 * MathF.Sin(t * 5));
            sabi.Act(t, head: 14, arm: 125 + 18 * MathF.Sin(t * 7));
            for (var i = 0; i < gloves.Length; i++)
                gloves[i].Pose(4.3f + i * 0.7f + 0.1f * t, 0.5f + 0.3f * t, 18 * MathF.Sin(t * 5 + i), 0.6f - 0.04f * t, i == 1);
        });
    }

    /// <summary>The golden eyes of all secret targets spiral into the gap.</summary>
    static void EyesFillTheGap(Shot shot)
    {
        shot.Zoom(1.15f, 1);
        Kiln(shot);
        var rays = shot.Rays(Gold.WithAlpha(0.25f));
        var bowl = shot.MendedBowl().Pose(-1.2f, 0.6f, size: 1.4f);
        var filling = shot.Filling(Gold, bowl);
        var gap = new Vector2(-1.2f, 0.6f) + PaperBowl.CentreOf(PaperBowl.LostShard) * 1.4f;
        var nuri = new Puppet(shot, Puppet.Nuri);
        nuri.Body.Pose(5.6f, -3.7f, size: 1.3f, isMirrored: true);
        var eyes = shot.DrawMany(Const.AnotherEndConditionSecretPoint, p => p.Paint(Gold)
            .Ellipse(0, -0.12f, 0.34f, 0.28f, 25, 155).Ellipse(0, 0.12f, 0.34f, 0.28f, 205, 335).Paint(Palette.Ink).Disc(0, 0, 0.09f));
        shot.Animate(t =>
        {
            for (var i = 0; i < eyes.Length; i++)
            {
                var remaining = MathF.Max(0, 1.3f + i * 0.04f - t);
                var angle = i * MathF.Tau / 3 + remaining * 1.9f;
                var offset = new Vector2(MathF.Cos(angle), MathF.Sin(angle) * 0.7f) * remaining * 3.4f;
                eyes[i].Pose(gap + offset, 20 * MathF.Sin(angle), MathF.Min(1, remaining * 3));
            }
            filling.Pose(PaperBowl.CentreOf(PaperBowl.LostShard), size: Ease(t, 1.2f, 3.7f));
            rays.Pose(gap, t * 5, Ease(t, 3.2f, 4.2f));
            nuri.Act(t, head: 20, arm: 10 + 70 * Ease(t, 3.3f, 4));
        });
    }

    /// <summary>The chain comes apart link by link, and she stands in town clothes.</summary>
    static void ChainFades(Shot shot)
    {
        const float ChangeTime = 3.2f;
        shot.Zoom(1, 1.15f, x: 2);
        shot.Sky("#E99C94", "#FFE9CF");
        shot.Orb(Cream, 2.6f).Pose(2.2f, 0.3f);
        shot.Cloud(Cream, -5, 1.8f, 1.4f, 0.2f);
        shot.Hills("#C9A0B0", level: -2.3f, height: 0.6f, trees: 7);
        shot.Hills("#7E9450", level: -3.4f, height: 0.03f);
        var chain = shot.Chain(15, Iron);
        var fetters = shot.Fetters();
        Puppet[] nuri = [new(shot, Puppet.Nuri), new(shot, Puppet.NuriInTown)];
        var motes = shot.DrawMany(chain.Length, p => p.Paint(Gold).Sparkle());
        var glint = shot.Glow(p => p.Paint(Cream.WithAlpha(0.95f)).Sparkle());
        shot.Flurry(Color.Hex("#FFF0EC"), new Vector2(1, 0.7f));
        shot.Animate(t =>
        {
            fetters.Pose(-4.4f, -2.55f, -70, 1.7f * (1 - Ease(t, 0.8f, 1.3f)));
            chain.Hang(new(-3.5f, -2.3f), new(1.8f, -3.1f), sag: 0.5f, shownFrom: Maths.InverseLerp(1.1f, 2.9f, t));
            for (var i = 0; i < motes.Length; i++)
            {
                var age = t - 1.1f - i * 1.8f / motes.Length;
                motes[i].Pose(-3.5f + i * 0.36f + 0.3f * MathF.Sin(age * 3 + i), -2.9f + age * 1.9f, age * 90,
                    0.35f * Pulse(age, 0.9f, 1.8f));
            }
            glint.Pose(2.2f, -0.8f, t * 40, 7 * Pulse(t, ChangeTime, 0.7f));
            for (var i = 0; i < nuri.Length; i++)
            {
                nuri[i].Body.Pose(2.2f, -3.4f + 0.5f * Pulse(t, 4, 0.6f), size: 2.1f, isMirrored: true).Show(t > ChangeTime == (i == 1));
                nuri[i].Act(t, head: -18 + 28 * Ease(t, 2.8f, 3.8f), arm: 10 + 60 * Ease(t, 3.4f, 4));
            }
        });
    }

    /// <summary>She walks to town with Sabi on her hat. The gloves wave from the mended bowl.</summary>
    static void SheLeaves(Shot shot)
    {
        shot.Zoom(1.25f, 1, y: -2);
        shot.Sky("#7DB9DD", "#FCE9C9");
        shot.Orb(Color.Hex("#F0714A"), 1.8f).Pose(4.6f, 0.9f);
        shot.Cloud(Cream, 0, 2.9f, 1.2f, -0.2f);
        shot.MendedBowl(Gold, hasLand: true).Pose(-4.9f, 0.3f, size: 0.62f);
        shot.Hills("#A9BFC6", level: -1.5f, height: 0.25f);
        shot.Cut(p => p.At(5.2f, -2.4f, 1.9f).Pagoda(4).At(3.6f, -2.5f, 1.4f).Pagoda(1).At(6.8f, -2.5f, 1.4f).Pagoda(2));
        shot.Hills("#7FA08C", level: -2.5f, height: 0.2f, speed: -0.1f, trees: 8);
        shot.Cranes(-1, 1.2f, speed: 0.6f);
        var nuri = new Puppet(shot, Puppet.NuriInTown);
        var sabi = new Puppet(shot, Puppet.SabiInClay, nuri.Head);
        sabi.Body.Pose(0.5f, 0.68f, -10, size: 0.22f);
        Cutout[] gloves = [shot.Glove(), shot.Glove()];
        shot.Hills("#4F6A4A", level: -3.62f, height: 0.04f, speed: -0.6f);
        shot.Flurry(PetalPink, new Vector2(1.1f, -0.3f));
        shot.Animate(t =>
        {
            nuri.Body.Pose(-2.2f + 0.75f * t, -3.62f + Puppet.Bob(t), size: 1.45f);
            nuri.Act(t, head: 5, arm: 10 + 25 * MathF.Sin(t * 5), isWalking: true);
            sabi.Act(t, arm: 110);
            for (var i = 0; i < gloves.Length; i++) gloves[i].Pose(-5.4f + i, 2.2f, 20 * MathF.Sin(t * 5 + i), 0.6f, i == 1);
        });
    }

    /// <summary>The inside of the kiln: pointed arches around the embers.</summary>
    static void Kiln(Shot shot)
    {
        shot.Draw(p => p.Paint("#33264A").Rectangle(-12, -8, 12, 8));
        for (var i = 0; i < 5; i++)
        {
            var color = Color.Lerp(Color.Hex("#54365E"), Color.Hex("#C4624A"), i / 4f);
            float half = 9.5f - i * 1.45f, top = 7.5f - i * 1.15f;
            shot.Cut(p => p.Paint(color).Polygon([.. PaperSheet.Arc(-half, -4, half * 2, (top + 4) * 1.155f, 0, 60),
                .. PaperSheet.Arc(half, -4, half * 2, (top + 4) * 1.155f, 120, 180)]));
        }
        shot.Hills("#26242E", level: -3.7f, height: 0.02f);
    }

    /// <summary>Rises from 0 to 1 and falls back, around a point in time.</summary>
    static float Pulse(float time, float peak, float seconds = 0.5f) =>
        Ease(time, peak - seconds / 2, peak) - Ease(time, peak, peak + seconds / 2);
}
