namespace Content;

/// <summary>A jointed paper figure, about 2.7 units tall, standing on the origin and facing right.</summary>
sealed class Puppet
{
    public sealed record Dress(Color Robe, Color Trim, Color Hat, Color Ribbon, Color Skin, Color Hair);

    public static readonly Dress Nuri = new(
        Palette.Paper, Palette.Red, Color.Hex("#33303F"), PaperScenery.Gold, Color.Hex("#F2D3BD"), Color.Hex("#2A2430"));

    public static readonly Dress NuriInBlack = Nuri with { Robe = Color.Hex("#26242E"), Trim = PaperScenery.Gold, Ribbon = Palette.Red };

    public static readonly Dress NuriInTown = Nuri with
    {
        Robe = Color.Hex("#4F9A94"),
        Trim = Palette.Paper,
        Hat = Color.Hex("#E3C383"),
        Ribbon = Palette.Red,
    };

    public static readonly Dress Sabi = Nuri with
    {
        Robe = Color.Hex("#E4ECEE"),
        Trim = Color.Hex("#6E9FB0"),
        Hat = Color.Hex("#C3D2D8"),
        Ribbon = PaperScenery.Indigo,
        Hair = Color.Hex("#8A5F42"),
    };

    public static readonly Dress SabiInClay = new(
        Color.Hex("#E8C39C"), Color.Hex("#A66A48"), Color.Hex("#DDAE80"), PaperScenery.Indigo, Color.Hex("#F0D2B2"), Color.Hex("#8A5F42"));

    const float NeckY = 1.62f;

    static readonly Vector2 Shoulder = new(0, 1.46f), HatBack = new(-0.3f, 0.78f);

    readonly Cutout _ribbon, _openEyes, _closedEyes, _arm;
    readonly Cutout[] _feet = new Cutout[2];

    public Puppet(Shot shot, Dress dress, Cutout? parent = null)
    {
        Body = shot.Group(parent);
        Head = shot.Group(Body);
        _ribbon = shot.Cut(p => p.Paint(dress.Ribbon).Stroke(Wave(0), 0.13f, 0.03f).Stroke(Wave(0.25f), 0.1f, 0.03f), Head);
        for (var i = 0; i < _feet.Length; i++)
            _feet[i] = shot.Cut(p => p.Paint(dress.Trim * 0.8f).Ellipse(0.06f, 0, 0.2f, 0.2f, 0, 180), Body);
        shot.Cut(p => p.Paint(dress.Trim).Polygon((-0.62f, 0.12f), (0.56f, 0.12f), (0.2f, 1.3f), (-0.22f, 1.3f))
            .Paint(dress.Robe).Polygon((-0.58f, 0.3f), (0.53f, 0.3f), (0.27f, 1.15f), (0.2f, 1.64f), (-0.2f, 1.64f), (-0.28f, 1.15f))
            .Paint(dress.Trim).Rectangle(-0.32f, 0.98f, 0.31f, 1.16f).Line(-0.1f, 1.64f, 0.23f, 1.3f, 0.08f), Body);
        shot.Cut(p => p.Paint(dress.Hair).Ellipse(-0.1f, 0.3f, 0.42f, 0.42f).Paint(dress.Skin).Ellipse(0.09f, 0.3f, 0.34f, 0.33f)
            .Paint("#EE9F8E").Ellipse(0.02f, 0.18f, 0.075f, 0.045f).Paint(dress.Hair).Ellipse(0.04f, 0.46f, 0.41f, 0.24f, -8, 188), Head);
        _openEyes = shot.Draw(p => p.Paint(Palette.Ink).Ellipse(0.11f, 0.3f, 0.04f, 0.065f).Ellipse(0.32f, 0.3f, 0.035f, 0.06f)
            .Stroke(PaperSheet.Arc(0.22f, 0.17f, 0.05f, 0.04f, 200, 340), 0.02f), Head);
        _closedEyes = shot.Draw(p => p.Paint(Palette.Ink).Stroke(PaperSheet.Arc(0.11f, 0.3f, 0.06f, 0.05f, 190, 350), 0.025f)
            .Stroke(PaperSheet.Arc(0.32f, 0.3f, 0.05f, 0.05f, 190, 350), 0.025f), Head);
        shot.Cut(p => p.Paint(dress.Hat).Polygon((0, 0.56f), (0.92f, 0.54f), (0.3f, 0.8f), (0, 1.12f), (-0.3f, 0.8f), (-0.92f, 0.54f))
            .Paint(dress.Ribbon).Polygon((-0.34f, 0.77f), (0.34f, 0.77f), (0.24f, 0.87f), (-0.24f, 0.87f)), Head);
        _arm = shot.Cut(p => p.Paint(dress.Skin).Disc(0, -0.86f, 0.1f)
            .Paint(dress.Trim).Polygon((0.1f, 0), (0.13f, -0.8f), (-0.44f, -0.8f), (-0.1f, 0))
            .Paint(dress.Robe * 0.93f).Polygon((0.11f, 0.08f), (0.13f, -0.7f), (-0.41f, -0.7f), (-0.12f, 0.08f)), Body);
    }

    /// <summary>Pose this to place the whole figure.</summary>
    public Cutout Body { get; }
    public Cutout Head { get; }

    /// <param name="time">Seconds; drives the ribbon, the breath and the steps.</param>
    /// <param name="head">Degrees; positive looks up.</param>
    /// <param name="arm">Degrees; 0 hangs down and 90 points forward.</param>
    public void Act(float time, float head = 0, float arm = 10, bool isWalking = false, bool hasEyesClosed = false)
    {
        Head.Pose(0, NeckY - 0.04f + 0.012f * MathF.Sin(time * 2.2f), head);
        _ribbon.Pose(HatBack, 18 - head + 9 * MathF.Sin(time * 3.4f));
        _arm.Pose(Shoulder, arm);
        _openEyes.Show(!hasEyesClosed);
        _closedEyes.Show(hasEyesClosed);
        var stride = isWalking ? MathF.Sin(time * 5) : -0.6f;
        _feet[0].Pose(0.28f * stride, 0);
        _feet[1].Pose(-0.28f * stride, 0);
    }

    /// <summary>The rise of a walker's body, in step with <see cref="Act"/>.</summary>
    public static float Bob(float time) => 0.07f * MathF.Abs(MathF.Cos(time * 5));

    static Vector2[] Wave(float droop) =>
        [.. Enumerable.Range(0, 13).Select(i => new Vector2(-i * 0.1f, 0.07f * MathF.Sin(i * 0.7f) - droop * i * 0.1f))];
}
