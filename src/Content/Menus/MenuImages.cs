/*
 * Supplies menu textures from two sources: costume figures computed from distance functions, and
 * films read from embedded pictures. Costume lists coloured shapes from back to front, and Paint
 * evaluates them for each pixel and blends them into one image. The costumes are painted when the
 * class is initialised, whereas a film is loaded on first request and then kept by name.
 */
using System.Collections.Concurrent;

namespace Content;

/// <summary>
/// Pictures for the menus: the films of the help pages, and drawings of the costumes, whose coordinates run from -1 to 1, y down.
/// </summary>
static class MenuImages
{
    const int Resolution = 192;
    const float FrameSeconds = 0.5f;

    /// <summary>
    /// Must stay above Costumes and LockedCostume, whose initialisers read these colours.
    /// </summary>
    static readonly Color Paper = Color.Hex("#F1EAD8"), Unlit = Color.Hex("#5A566B");

    /// <summary>Indexed by <see cref="Const.CostumeType"/>.</summary>
    public static readonly Texture[] Costumes =
    [
        Costume(robe: Paper, trim: Palette.Red, hat: Color.Hex("#D9B36A"), brim: 0.62f),
        Costume(robe: Color.Hex("#16151C"), trim: Palette.Gold, hat: Color.Hex("#16151C"), brim: 0.62f),
        Costume(robe: Color.Hex("#2F8F86"), trim: Paper, hat: Color.Hex("#C8553D"), brim: 0.36f),
    ];

    public static readonly Texture LockedCostume = Costume(Unlit, Unlit, Unlit, brim: 0.62f, isSilhouette: true);

    /// <summary>Loaded once, although every title and every player has an option menu.</summary>
    static readonly ConcurrentDictionary<string, AnimatedImageSO> Films = new();

    /// <summary>A signed distance function and its colour. Later shapes cover earlier ones.</summary>
    sealed record Shape(Func<Vector2, float> Distance, Color Color);

    /// <summary>
    /// A silhouette uses the robe's colour for skin and hair, so with equal robe, trim and hat the
    /// figure is one flat shape. The brim also sets the hat's top: 0.62 leaves a half-width of
    /// 0.012, nearly a point, and 0.36 leaves 0.267, a blunt crown.
    /// </summary>
    static Texture Costume(Color robe, Color trim, Color hat, float brim, bool isSilhouette = false)
    {
        var skin = isSilhouette ? robe : Color.Hex("#F6DCC4");
        var hair = isSilhouette ? robe : Color.Hex("#2B2230");
        return Paint(
        [
            new(Circle(default, 0.98f), isSilhouette ? Color.Hex("#2A2734") : Color.Hex("#E9B9A0")),
            new(Line(new(-0.1f, 0.6f), new(-0.1f, 0.84f), 0.06f), trim),
            new(Line(new(0.1f, 0.6f), new(0.1f, 0.84f), 0.06f), trim),
            new(Cone(top: -0.18f, bottom: 0.7f, topWidth: 0.12f, bottomWidth: 0.38f), robe),
            new(Line(new(-0.14f, -0.06f), new(-0.38f, 0.26f), 0.1f), robe),
            new(Line(new(0.14f, -0.06f), new(0.38f, 0.26f), 0.1f), robe),
            new(Box(new(0, 0.16f), new(0.22f, 0.06f), 0.01f), trim),
            new(Circle(new(0, -0.38f), 0.27f), hair),
            new(Circle(new(0, -0.34f), 0.2f), skin),
            new(Circle(new(-0.08f, -0.34f), 0.028f), hair),
            new(Circle(new(0.08f, -0.34f), 0.028f), hair),
            new(Cone(top: -0.8f, bottom: -0.48f, topWidth: 0.62f - brim * 0.98f, bottomWidth: brim), hat),
        ]);
    }

    /// <summary>A film of a few pictures, taken in the running game: <c>Options/Pictures/NAME1.jpg</c> and so on.</summary>
    public static AnimatedImageSO Film(string name) => Films.GetOrAdd(name, LoadFilm);

    static AnimatedImageSO LoadFilm(string name)
    {
        var film = new AnimatedImageSO();
        // The number of pictures loaded so far gives the next name, starting at 1, and the first
        // missing number ends the film. With NAME1 and NAME3 only the first is shown; with none
        // the film is empty.
        while (typeof(MenuImages).Assembly.GetManifestResourceStream($"{name}{film._Images.Count + 1}.jpg") is { } file)
            using (file) film._Images.Add(new AnimatedImageSO.Data(new Texture(name, Image.Load(file)), FrameSeconds));
        return film;
    }

    static Texture Paint(Shape[] shapes) => new("MenuImage", Image.Generate(Resolution, Resolution, uv =>
    {
        // Starts from the first shape's colour at zero alpha, so that the rim of the backdrop
        // fades out without a dark fringe.
        var color = shapes[0].Color.WithAlpha(0);
        // The picture is 2 units wide, so a distance times 96 is in pixels. Coverage is 1 from
        // half a pixel inside the edge, 0.5 on it and 0 from half a pixel outside, which smooths
        // the outline.
        foreach (var shape in shapes)
            color = Color.Lerp(color, shape.Color, Maths.Clamp01(0.5f - shape.Distance(uv * 2 - Vector2.One) * Resolution / 2));
        return color;
    }));

    static Func<Vector2, float> Circle(Vector2 center, float radius) => p => Vector2.Distance(p, center) - radius;

    /// <summary>
    /// The half size includes the rounding. Deep inside, the result is just -radius, so the radius
    /// must not be 0: coverage would stop at a half. The belt's 0.01 gives 0.5 + 0.96, clamped to
    /// 1.
    /// </summary>
    static Func<Vector2, float> Box(Vector2 center, Vector2 halfSize, float radius) => p =>
        Vector2.Max(Vector2.Abs(p - center) - halfSize + new Vector2(radius), Vector2.Zero).Length() - radius;

    /// <summary>
    /// Measures to the nearest point of the segment, which rounds the ends. The two ends must
    /// differ, or the division is by zero.
    /// </summary>
    static Func<Vector2, float> Line(Vector2 from, Vector2 to, float radius) => p =>
        Vector2.Distance(p, Vector2.Lerp(from, to, Maths.Clamp01(Vector2.Dot(p - from, to - from) / (to - from).LengthSquared()))) - radius;

    /// <summary>
    /// The widths are half-widths, and top must be less than bottom because y runs down. The sides
    /// are measured horizontally: halfway down the robe, at y = 0.26, the edge lies at x = 0.25.
    /// </summary>
    static Func<Vector2, float> Cone(float top, float bottom, float topWidth, float bottomWidth) => p =>
        MathF.Max(MathF.Max(top - p.Y, p.Y - bottom), MathF.Abs(p.X) - Maths.Lerp(topWidth, bottomWidth, (p.Y - top) / (bottom - top)));
}
