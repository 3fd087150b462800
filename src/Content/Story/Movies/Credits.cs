using static Content.PaperScenery;

namespace Content;

/// <summary>The credits: the cast takes a bow, one card each.</summary>
static class Credits
{
    public static readonly Movie Movie = new("Movie_Credits", "BGM_MOVIE_CREDITS", Title, Nuri, Sabi, Gloves, Thanks);

    static void Title(Shot shot)
    {
        Card(shot, "Title", "#14162E", "#5B6BA8");
        var bowl = shot.MendedBowl(Gold, hasLand: true);
        shot.Animate(t => bowl.Pose(0, -1.5f + 0.1f * MathF.Sin(t * 1.5f), size: 0.7f));
    }

    static void Nuri(Shot shot)
    {
        Card(shot, "Nuri", "#3A2140", "#B6527A");
        TakeABow(shot, Puppet.Nuri);
    }

    static void Sabi(Shot shot)
    {
        Card(shot, "Sabi", "#1E2A44", "#4F7CA3");
        TakeABow(shot, Puppet.Sabi);
    }

    static void Gloves(Shot shot)
    {
        Card(shot, "Gloves", "#2E4A3A", "#A9C79A");
        Cutout[] gloves = [shot.Glove(), shot.Glove()];
        shot.Animate(t =>
        {
            for (var i = 0; i < gloves.Length; i++) gloves[i].Pose(Kit.Sides[i] * 1.5f, -2.2f, 16 * MathF.Sin(t * 4 + i), 2, i == 1);
        });
    }

    static void Thanks(Shot shot)
    {
        Card(shot, "Thanks", "#3B3F8F", "#F4B6A0");
        shot.Cranes(-3, -0.6f, speed: 1.3f);
    }

    static void Card(Shot shot, string name, string sky, string horizon)
    {
        shot.Sky(sky, horizon);
        shot.Stars();
        shot.Orb(Palette.PaleGold, 2.1f).Pose(0, -1.6f);
        shot.Hills(sky, level: -3.6f, height: 0.04f, trees: 6);
        shot.Flurry(PetalPink, new Vector2(-0.8f, -0.5f));
        shot.Caption($"Credit.Text.{name}", y: 3.1f, size: 10, Cream);
        shot.Caption($"Credit.Text.{name}Role", y: 1.9f, size: 5, Palette.PaleGold);
    }

    static void TakeABow(Shot shot, FigureOutfit outfit)
    {
        var puppet = new Puppet(shot, outfit);
        shot.Animate(t =>
        {
            var isWalking = t < 2;
            var bow = Shot.Ease(t, 2.3f, 3) - Shot.Ease(t, 3.5f, 4.2f);
            puppet.Body.Pose(MathF.Min(0, t - 2) * 1.6f, -3.6f + (isWalking ? Puppet.Bob(t) : 0), -8 * bow, size: 1.45f);
            puppet.Act(t, head: -25 * bow, arm: 10 + 35 * bow, isWalking, hasEyesClosed: bow > 0.5f);
        });
    }
}
