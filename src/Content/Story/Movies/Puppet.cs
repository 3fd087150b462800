/*
 * Builds a paper figure from an outfit and moves its joints. The constructor adds the parts from
 * back to front under two groups: Body, which carries everything, and Head, which turns at the
 * neck. The caller poses Body to place the figure, while Act sets the head, ribbon, arm, eyes and
 * feet from the time and angles it is given. Call Act before the figure is shown, because until
 * then the head sits at the feet and both pairs of eyes are visible.
 */
namespace Content;

/// <summary>A jointed paper figure, about 2.7 units tall, standing on the origin and facing right.</summary>
sealed class Puppet
{
    public static readonly FigureOutfit Nuri = FigureOutfit.Partner;
    public static readonly FigureOutfit NuriInBlack = FigureOutfit.BlackPriestess;
    public static readonly FigureOutfit NuriInTown = FigureOutfit.ModernGirl;
    public static readonly FigureOutfit Sabi = FigureOutfit.Sabi;
    public static readonly FigureOutfit SabiInClay = FigureOutfit.SabiInClay;

    /// <summary>
    /// Pieces of the head are drawn with the neck as their origin, so it turns about this height.
    /// </summary>
    const float NeckY = 1.62f;

    /// <summary>
    /// Shoulder is measured from Body and HatBack from Head, the parents of the parts that hang
    /// there.
    /// </summary>
    static readonly Vector2 Shoulder = new(0, 1.46f), HatBack = new(-0.3f, 0.78f);

    readonly Cutout _openEyes, _closedEyes, _arm;
    /// <summary>
    /// Null for a man, who has neither ribbon nor hat.
    /// </summary>
    readonly Cutout? _ribbon;
    readonly Cutout[] _feet = new Cutout[2];

    public Puppet(Shot shot, FigureOutfit outfit, Cutout? parent = null)
    {
        Body = shot.Group(parent);
        Head = shot.Group(Body);
        // Cut before all other parts, so the ribbon trails behind hair and body.
        if (!outfit.IsMan)
            _ribbon = shot.Cut(p => p.Paint(outfit.Ribbon).Stroke(Wave(0), 0.13f, 0.03f).Stroke(Wave(0.25f), 0.1f, 0.03f), Head);
        // The feet come before the skirt or trousers, whose hems then cover their tops.
        for (var i = 0; i < _feet.Length; i++)
            _feet[i] = shot.Cut(p => p.Paint(outfit.Shoes).Ellipse(0.06f, 0, 0.2f, 0.2f, 0, 180), Body);
        // The robe's upper part goes over the top edge of the skirt or coat, and the sash then
        // covers the seam at y 1.1.
        shot.Cut(p => (outfit.IsMan ? CutCoat(p, outfit) : CutSkirt(p, outfit))
            .Paint(outfit.Robe).Polygon((-0.28f, 1.1f), (0.27f, 1.1f), (0.2f, 1.64f), (-0.2f, 1.64f))
            .Paint(outfit.Collar).Line(-0.1f, 1.64f, 0.23f, 1.3f, 0.08f).Paint(outfit.Sash).Rectangle(-0.32f, 0.98f, 0.31f, 1.16f), Body);
        if (outfit.IsMan) shot.Cut(p => CutTufts(p.Paint(outfit.Hair)), Head);
        // The face is set 0.19 to the right of the hair, which turns the figure to the right. The
        // last ellipse is the fringe, laid over the forehead.
        shot.Cut(p => p.Paint(outfit.Hair).Ellipse(-0.1f, 0.3f, 0.42f, 0.42f).Paint(outfit.Skin).Ellipse(0.09f, 0.3f, 0.34f, 0.33f)
            .Paint("#EE9F8E").Ellipse(0.02f, 0.18f, 0.075f, 0.045f).Paint(outfit.Hair).Ellipse(0.04f, 0.46f, 0.41f, 0.24f, -8, 188), Head);
        // Open and closed eyes share one place on the face, and Act shows one pair at a time.
        _openEyes = shot.Draw(p => p.Paint(Palette.Ink).Ellipse(0.11f, 0.3f, 0.04f, 0.065f).Ellipse(0.32f, 0.3f, 0.035f, 0.06f)
            .Stroke(PaperSheet.Arc(0.22f, 0.17f, 0.05f, 0.04f, 200, 340), 0.02f), Head);
        _closedEyes = shot.Draw(p => p.Paint(Palette.Ink).Stroke(PaperSheet.Arc(0.11f, 0.3f, 0.06f, 0.05f, 190, 350), 0.025f)
            .Stroke(PaperSheet.Arc(0.32f, 0.3f, 0.05f, 0.05f, 190, 350), 0.025f), Head);
        if (!outfit.IsMan) shot.Cut(p => CutHat(p, outfit), Head);
        // Added last, so the arm passes in front of the body and face. It is drawn hanging from
        // its origin, which Act puts at the shoulder; the hand is painted first, so the sleeve
        // covers its top.
        _arm = shot.Cut(p => CutArm(p.Paint(outfit.Skin).Disc(0, -0.86f, 0.1f), outfit), Body);
    }

    /// <summary>Pose this to place the whole figure.</summary>
    public Cutout Body { get; }
    /// <summary>
    /// Act replaces this pose at each call, so turn the head through its argument.
    /// </summary>
    public Cutout Head { get; }

    /// <param name="time">Seconds; drives the ribbon, the breath and the steps.</param>
    /// <param name="head">Degrees; positive looks up.</param>
    /// <param name="arm">Degrees; 0 hangs down and 90 points forward.</param>
    public void Act(float time, float head = 0, float arm = 10, bool isWalking = false, bool hasEyesClosed = false)
    {
        Head.Pose(0, NeckY - 0.04f + 0.012f * MathF.Sin(time * 2.2f), head);
        // The ribbon is a child of the head, so taking the head's angle away keeps it hanging the
        // same way: at head 14 it is set to 4, which again makes 18. The sine swings it by 9
        // degrees either way.
        _ribbon?.Pose(HatBack, 18 - head + 9 * MathF.Sin(time * 3.4f));
        _arm.Pose(Shoulder, arm);
        _openEyes.Show(!hasEyesClosed);
        _closedEyes.Show(hasEyesClosed);
        // At rest the feet stand about 0.17 to either side. In a walk they swing out to 0.28 and
        // pass each other when the sine is 0, which is when Bob lifts the body highest.
        var stride = isWalking ? MathF.Sin(time * 5) : -0.6f;
        _feet[0].Pose(0.28f * stride, 0);
        _feet[1].Pose(-0.28f * stride, 0);
    }

    /// <summary>The rise of a walker's body, in step with <see cref="Act"/>.</summary>
    public static float Bob(float time) => 0.07f * MathF.Abs(MathF.Cos(time * 5));

    /// <summary>
    /// Thirteen points run 1.2 units to the left. The droop adds up along the way, so 0.25 leaves
    /// the end 0.3 lower.
    /// </summary>
    static Vector2[] Wave(float droop) =>
        [.. Enumerable.Range(0, 13).Select(i => new Vector2(-i * 0.1f, 0.07f * MathF.Sin(i * 0.7f) - droop * i * 0.1f))];

    /// <summary>
    /// The trim's hem is at 0.14 and the skirt's at 0.24, so a strip of trim shows below. The lock
    /// of hair is painted first and falls behind both.
    /// </summary>
    static PaperSheet CutSkirt(PaperSheet p, FigureOutfit outfit) => p.Paint(outfit.Hair).Line(-0.3f, 1.8f, -0.42f, 1.05f, 0.3f, 0.14f)
        .Paint(outfit.Trim).Polygon((-0.64f, 0.14f), (0.58f, 0.14f), (0.2f, 1), (-0.22f, 1))
        .Paint(outfit.Skirt).Polygon((-0.61f, 0.24f), (0.55f, 0.24f), (0.27f, 1.1f), (-0.28f, 1.1f));

    /// <summary>Trousers, and the tail of the coat behind them.</summary>
    static PaperSheet CutCoat(PaperSheet p, FigureOutfit outfit) => p
        .Paint(outfit.Trim).Polygon((-0.72f, 0.3f), (-0.12f, 0.24f), (0.02f, 1.1f), (-0.28f, 1.1f))
        .Paint(outfit.Robe).Polygon((-0.7f, 0.4f), (-0.12f, 0.34f), (0.02f, 1.1f), (-0.28f, 1.1f))
        .Paint(outfit.Skirt).Polygon((-0.3f, 0.12f), (-0.02f, 0.12f), (0.06f, 1.1f), (-0.2f, 1.1f))
        .Polygon((0.06f, 0.12f), (0.34f, 0.12f), (0.27f, 1.1f), (0, 1.1f));

    /// <summary>Hair that sweeps up and back.</summary>
    static PaperSheet CutTufts(PaperSheet p) => p
        .Polygon((0.42f, 0.5f), (0, 0.6f), (0.22f, 1)).Polygon((0.22f, 0.5f), (-0.2f, 0.6f), (-0.1f, 1.1f))
        .Polygon((0.02f, 0.6f), (-0.36f, 0.5f), (-0.42f, 1.02f)).Polygon((-0.12f, 0.6f), (-0.46f, 0.36f), (-0.7f, 0.8f))
        .Polygon((-0.3f, 0.5f), (-0.46f, 0.16f), (-0.8f, 0.42f)).Polygon((-0.36f, 0.3f), (-0.36f, -0.02f), (-0.66f, 0.02f));

    /// <summary>
    /// The fan starts at the middle of the brim, from where the whole concave outline is visible.
    /// The tip, 1.12 above the neck, gives the figure its height of 2.7.
    /// </summary>
    static PaperSheet CutHat(PaperSheet p, FigureOutfit outfit) => p
        .Paint(outfit.HatColor).Polygon((0, 0.56f), (0.92f, 0.54f), (0.3f, 0.8f), (0, 1.12f), (-0.3f, 0.8f), (-0.92f, 0.54f))
        .Paint(outfit.Ribbon).Polygon((-0.34f, 0.77f), (0.34f, 0.77f), (0.24f, 0.87f), (-0.24f, 0.87f));

    /// <summary>Hers is a hanging sleeve; his is narrow, below a stiff shoulder.</summary>
    static PaperSheet CutArm(PaperSheet p, FigureOutfit outfit) => outfit.IsMan
        ? p.Paint(outfit.Collar).Polygon((0.1f, 0), (0.14f, -0.8f), (-0.14f, -0.8f), (-0.1f, 0))
            .Paint(outfit.Robe * 0.93f).Polygon((0.11f, 0.08f), (0.14f, -0.7f), (-0.14f, -0.7f), (-0.12f, 0.08f))
            .Paint(outfit.Trim).Polygon((0.3f, -0.1f), (0.16f, 0.16f), (-0.18f, 0.16f), (-0.34f, -0.1f))
            .Paint(outfit.Robe).Polygon((0.24f, -0.04f), (0.14f, 0.16f), (-0.16f, 0.16f), (-0.28f, -0.04f))
        : p.Paint(outfit.Collar).Polygon((0.1f, 0), (0.13f, -0.8f), (-0.44f, -0.8f), (-0.1f, 0))
            .Paint(outfit.Robe * 0.93f).Polygon((0.11f, 0.08f), (0.13f, -0.7f), (-0.41f, -0.7f), (-0.12f, 0.08f));
}
