namespace Game;

/// <summary>Draws the magnet's tether as a cubic Bézier curve that leaves the device straight and bends towards the object.</summary>
public sealed class MagnetConnectionEffect : Component
{
    public LineRenderer _Lv1LineRenderer = null!, _Lv2LineRenderer = null!;
    public int _SplineVertexCount = 16;

    LineRenderer _current = null!;

    public void SetLevelUp(bool isLevelUp)
    {
        _current = isLevelUp ? _Lv2LineRenderer : _Lv1LineRenderer;
        if (Enabled) Show(true);
    }

    /// <summary>Rebuilds the curve. The farther the mid point lies off the straight line, the stronger the bend.</summary>
    public void UpdateConnection(Vector3 start, Vector3 mid, Vector3 end)
    {
        var offset = end - start;
        var forward = Transform.Forward;
        var aside = Vector3.Cross(offset, Vector3.Cross(start + forward, offset)).Normalized();
        var bend = Math.Clamp(2 * MathF.Abs(Vector3.Dot(mid - start, aside)), 0, 10);
        var reach = offset.Length() * (1 + 0.25f * bend);
        var control1 = start + forward * 0.2f * reach;
        var control2 = start + forward * 0.5f * reach;

        var points = _current.Points;
        for (var i = 0; i < points.Length; i++)
        {
            var t = (float)i / (points.Length - 1);
            var u = 1 - t;
            points[i] = u * u * u * start + 3 * u * u * t * control1 + 3 * u * t * t * control2 + t * t * t * end;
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
