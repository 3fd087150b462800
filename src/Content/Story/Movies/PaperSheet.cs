namespace Content;

/// <summary>
/// Draws the flat shapes of one cut-out, in the movie screen's units: x from -8 to 8, y from -4.5 to 4.5. Each colour lies a little in
/// front of the one before.
/// </summary>
sealed class PaperSheet(float depth)
{
    const float LayerSpacing = 0.0007f;

    readonly MeshBuilder _mesh = new();
    Matrix3x2 _placement = Matrix3x2.Identity;

    /// <summary>The z of the current layer; it decreases towards the viewer.</summary>
    public float Depth { get; private set; } = depth;

    public PaperSheet Paint(Color color)
    {
        Depth -= LayerSpacing;
        // Faces take their UVs from x and z, so shapes are drawn lying flat and tipped upright.
        _mesh.Paint(color).At(0, 0, Depth, Kit.FaceFront);
        return this;
    }

    public PaperSheet Paint(string hex) => Paint(Color.Hex(hex));

    /// <summary>Places the following shapes.</summary>
    public PaperSheet At(float x, float y, float size = 1, float degrees = 0)
    {
        _placement = Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(degrees * Maths.DegToRad) * Matrix3x2.CreateTranslation(x, y);
        return this;
    }

    /// <summary>A triangle fan: every corner must be visible from the first.</summary>
    public PaperSheet Polygon(IEnumerable<Vector2> corners)
    {
        _mesh.Face([.. corners.Select(c => Vector2.Transform(c, _placement)).Select(p => new Vector3(p.X, 0, p.Y))]);
        return this;
    }

    public PaperSheet Polygon(params (float X, float Y)[] corners) => Polygon(corners.Select(c => new Vector2(c.X, c.Y)));

    public PaperSheet Rectangle(float left, float bottom, float right, float top) =>
        Polygon((left, bottom), (right, bottom), (right, top), (left, top));

    /// <summary>An ellipse, or the segment of one between two angles.</summary>
    public PaperSheet Ellipse(float x, float y, float radiusX, float radiusY, float from = 0, float to = 360) =>
        Polygon(Arc(x, y, radiusX, radiusY, from, to));

    public PaperSheet Disc(float x, float y, float radius) => Ellipse(x, y, radius, radius);

    /// <summary>A brush stroke whose width changes linearly from its start to its end.</summary>
    public PaperSheet Stroke(IReadOnlyList<Vector2> path, float width, float? endWidth = null)
    {
        for (var i = 1; i < path.Count; i++)
            Polygon([path[i - 1] - Side(i - 1), path[i] - Side(i), path[i] + Side(i), path[i - 1] + Side(i - 1)]);
        return this;

        Vector2 Side(int i)
        {
            var along = Vector2.Normalize(path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)]);
            return new Vector2(-along.Y, along.X) * Maths.Lerp(width, endWidth ?? width, i / (path.Count - 1f)) / 2;
        }
    }

    public PaperSheet Line(float fromX, float fromY, float toX, float toY, float width, float? endWidth = null) =>
        Stroke([new(fromX, fromY), new(toX, toY)], width, endWidth);

    /// <summary>Fills everything below a skyline, well beyond both sides of the screen.</summary>
    public PaperSheet Below(Func<float, float> heightAt)
    {
        const float HalfWidth = 16, Step = 0.2f, Bottom = -12;
        for (var x = -HalfWidth; x < HalfWidth; x += Step)
            Polygon((x, Bottom), (x + Step, Bottom), (x + Step, heightAt(x + Step)), (x, heightAt(x)));
        return this;
    }

    public static Vector2[] Arc(float x, float y, float radiusX, float radiusY, float from = 0, float to = 360)
    {
        var steps = Math.Clamp((int)(MathF.Max(radiusX, radiusY) * 30), 14, 56);
        return [.. Enumerable.Range(0, steps + 1).Select(i => Maths.Lerp(from, to, (float)i / steps) * Maths.DegToRad)
            .Select(angle => new Vector2(x + MathF.Cos(angle) * radiusX, y + MathF.Sin(angle) * radiusY))];
    }

    public Mesh Build(string name) => _mesh.Build(name);
}
