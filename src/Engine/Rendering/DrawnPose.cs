namespace Engine;

/// <summary>A transform's matrices at the end of the last two steps, for render interpolation. Gameplay never reads them.</summary>
struct DrawnPose
{
    static readonly PerGame<int> Steps = new(() => 0);

    public Matrix4x4 Before, Now;
    int _version, _moved;
    bool _known, _inHead;

    public static void NextStep() => Steps.Value++;

    public void Note(Transform place)
    {
        var step = Steps.Value;
        if (_known && _version == place.Version)
        {
            if (_moved == step - 1) Before = Now;
            return;
        }
        var now = place.Matrix;
        Before = _known && !Jumped(Now, now) ? Now : now;
        Now = now;
        _known = true;
        _version = place.Version;
        _moved = step;
        _inHead = Camera.Main is { } eye && place.IsBelow(eye.Transform);
    }

    /// <summary>The matrix to render with. At blend 1 it is the live transform, even if that was set after the last step.</summary>
    public readonly Matrix4x4 At(Transform place, in ViewPoint view)
    {
        if (!_known || view.Blend >= 1) return place.Matrix;
        if (_inHead) return Now * view.HeadShift;
        return Before == Now ? Now : Matrix4x4.Lerp(Before, Now, view.Blend);
    }

    /// <summary>A teleport: moved over a metre, or rotated over 90 degrees, where a matrix lerp would collapse.</summary>
    static bool Jumped(in Matrix4x4 a, in Matrix4x4 b) =>
        Vector3.DistanceSquared(a.Translation, b.Translation) > 1 || Turned(a.M11, a.M12, a.M13, b.M11, b.M12, b.M13) || Turned(a.M31, a.M32, a.M33, b.M31, b.M32, b.M33);

    static bool Turned(float ax, float ay, float az, float bx, float by, float bz) => ax * bx + ay * by + az * bz < 0;
}
