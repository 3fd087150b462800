namespace Game;

/// <summary>The line from the hand to what its magnet holds. It leaves the hand straight and bends over to the object.</summary>
public sealed class MagnetConnectionEffect : Component
{
    /// <summary>The line of the magnet alone, and the one it has while the partner helps.</summary>
    public LineRenderer _Lv1LineRenderer = null!, _Lv2LineRenderer = null!;
    public int _SplineVertexCount = 16;

    LineRenderer _current = null!;

    public void SetLevelUp(bool isLevelUp)
    {
        _current = isLevelUp ? _Lv2LineRenderer : _Lv1LineRenderer;
        if (Enabled) Show(true);
    }

    /// <summary>Draws it anew, with a point that the tether passes on its way.</summary>
    public void UpdateConnection(Vector3 start, Vector3 mid, Vector3 end)
    {
        Vector3 way = end - start, forward = Transform.Forward;
        var aside = Vector3.Cross(way, Vector3.Cross(start + forward, way)).Normal();
        var bend = Math.Clamp(2 * MathF.Abs(Vector3.Dot(mid - start, aside)), 0, 10);
        var reach = way.Length() * (1 + 0.25f * bend);
        Vector3 first = start + forward * 0.2f * reach, second = start + forward * 0.5f * reach;

        var points = _current.Points;
        for (var i = 0; i < points.Length; i++)
        {
            var t = (float)i / (points.Length - 1);
            var left = 1 - t;
            points[i] = left * left * left * start + 3 * left * left * t * first + 3 * left * t * t * second + t * t * t * end;
        }
    }

    protected override void Wake()
    {
        foreach (var line in new[] { _Lv1LineRenderer, _Lv2LineRenderer }) line.SetCount(_SplineVertexCount);
        _current ??= _Lv1LineRenderer;
    }

    protected override void OnEnable() => Show(true);
    protected override void OnDisable() => Show(false);

    void Show(bool on)
    {
        _Lv1LineRenderer.Enabled = on && _current == _Lv1LineRenderer;
        _Lv2LineRenderer.Enabled = on && _current == _Lv2LineRenderer;
    }
}
