namespace Game;

/// <summary>Detects a nod (yes) or a head shake (no) while the player looks at a target.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class PlayerHeadGesture : Component
{
    public enum Result { None, Yes, No }

    /// <summary>The length of the sliding window, in frames.</summary>
    const int SampleMaxNum = 60;

    /// <summary>The maximum pitch and yaw between the view direction and the target, in degrees.</summary>
    public float _SubAngleLimitX = 40, _SubAngleLimitY = 35;

    /// <summary>The accumulated downward pitch for a nod and the accumulated yaw for a shake, in degrees.</summary>
    public float _ThresholdAngleYes = 18, _ThresholdAngleNo = 50;

    /// <summary>The change of pitch and yaw in each frame. The first one leads into the window and does not count.</summary>
    readonly List<Vector2> _samples = new(SampleMaxNum + 1);
    Vector2 _lastAngles;
    Transform? _lookAtTarget;

    /// <summary>The gesture in the current window. It persists until its samples leave the window.</summary>
    public Result GestureResult { get; private set; }

    /// <summary>Only while this is true can the player answer.</summary>
    public bool IsFacingTarget { get; private set; }

    /// <summary>Sets the target that the player must look at; null stops the detection.</summary>
    public void SetLookAtTarget(Transform? target)
    {
        _lookAtTarget = target;
        ClearSamples();
    }

    protected override void OnEnable() => ClearSamples();
    protected override void OnDisable() => GestureResult = Result.None;

    protected override void LateStep()
    {
        var angles = Devices.HeadGesture;
        var movement = new Vector2(Maths.DeltaAngle(_lastAngles.X, angles.X), Maths.DeltaAngle(_lastAngles.Y, angles.Y));
        _lastAngles = angles;
        // A pause freezes the window: looking around the menu is no answer, and a gesture begun before it is not lost.
        if (Clock.Delta == 0) return;

        GestureResult = Result.None;
        IsFacingTarget = _lookAtTarget.Alive() is { } target && Player.Instance.MainCamera is { } camera
            && IsFacing(camera.Transform, target.Position);
        if (!IsFacingTarget)
        {
            _samples.Clear();
            return;
        }
        if (_samples.Count == SampleMaxNum) _samples.RemoveAt(0);
        _samples.Add(movement);
        GestureResult = DetectGesture();
    }

    bool IsFacing(Transform eyes, Vector3 target)
    {
        var view = eyes.Euler;
        var toTarget = Maths.LookRotation(target - eyes.Position).ToEuler();
        return MathF.Abs(Maths.DeltaAngle(view.X, toTarget.X)) < _SubAngleLimitX
            && MathF.Abs(Maths.DeltaAngle(view.Y, toTarget.Y)) < _SubAngleLimitY;
    }

    Result DetectGesture()
    {
        float nod = 0, shake = 0;
        for (var i = 1; i < _samples.Count; i++)
        {
            nod += MathF.Max(_samples[i].X, 0);
            shake += MathF.Abs(_samples[i].Y);
        }
        var result = Result.None;
        if (nod > _ThresholdAngleYes && nod > 2 * shake) result = Result.Yes;
        else if (shake > _ThresholdAngleNo && shake > 2 * nod) result = Result.No;
        if (DebugManager.IsExists && DebugManager.Instance.DebugPageHeadGesture is { } page)
        {
            page.Result.Text = $"{result}";
            page.Angle.Text = $"{nod:0.0}, {shake:0.0}";
        }
        return result;
    }

    void ClearSamples()
    {
        _samples.Clear();
        GestureResult = Result.None;
    }
}
