namespace Engine;

/// <summary>A transform's matrices at the end of the last two steps, for render interpolation. Gameplay never reads them.</summary>
struct InterpolatedPose
{
    const int RestingAfterSteps = 60;

    static readonly PerGame<int> Steps = new(() => 0);

    public Matrix4x4 Previous, Current;
    int _version, _lastMovedStep;
    bool _isRecorded, _followsCamera;

    /// <summary>Whether it hasn't moved for a second, or since it was created.</summary>
    public readonly bool IsResting => !_isRecorded || Steps.Value - _lastMovedStep >= RestingAfterSteps;

    /// <summary>Whether it stood still in the step recorded last, so that there is nothing left to interpolate.</summary>
    public readonly bool HasStopped => _lastMovedStep != Steps.Value;

    public static void NextStep() => Steps.Value++;

    public void Record(Transform transform)
    {
        var step = Steps.Value;
        if (_isRecorded && _version == transform.Version)
        {
            if (_lastMovedStep == step - 1) Previous = Current;
            return;
        }
        var now = transform.Matrix;
        Previous = _isRecorded && !IsTeleport(Current, now) ? Current : now;
        Current = now;
        _lastMovedStep = _isRecorded ? step : step - RestingAfterSteps;
        _isRecorded = true;
        _version = transform.Version;
        _followsCamera = Camera.Main is { } camera && transform.IsSelfOrDescendantOf(camera.Transform);
    }

    /// <summary>The matrix to render with. At blend 1 it is the live transform, even if that was set after the last step.</summary>
    public readonly Matrix4x4 At(Transform transform, in ViewPoint view)
    {
        if (!_isRecorded || view.Blend >= 1) return transform.Matrix;
        if (_followsCamera) return Current * view.HeadShift;
        return Previous == Current ? Current : Matrix4x4.Lerp(Previous, Current, view.Blend);
    }

    /// <summary>A teleport: moved over a metre, or rotated over 90 degrees, where a matrix lerp would collapse.</summary>
    static bool IsTeleport(in Matrix4x4 a, in Matrix4x4 b) =>
        Vector3.DistanceSquared(a.Translation, b.Translation) > 1
        || AxisFlipped(a.M11, a.M12, a.M13, b.M11, b.M12, b.M13)
        || AxisFlipped(a.M31, a.M32, a.M33, b.M31, b.M32, b.M33);

    static bool AxisFlipped(float ax, float ay, float az, float bx, float by, float bz) => ax * bx + ay * by + az * bz < 0;
}
