namespace Game;

/// <summary>Sees the player say yes or no by moving the head, while the player looks at somebody who has asked.</summary>
[Runs(Late = 100)]
public sealed class PlayerHeadGesture : Component
{
    public enum Result { None, Yes, No }

    /// <summary>As many late steps count.</summary>
    const int SampleMaxNum = 60;

    /// <summary>How far up or down, and how far aside, the player may look past the one who asks, in degrees.</summary>
    public float _SubAngleLimitX = 40, _SubAngleLimitY = 35;

    /// <summary>The way in degrees that a nod goes down, and that a shake goes to both sides.</summary>
    public float _ThresholdAngleYes = 18, _ThresholdAngleNo = 50;

    readonly List<Vector2> _samples = new(SampleMaxNum + 1);
    Transform? _lookAtTarget;

    /// <summary>What the last moments say. It stays as long as they last.</summary>
    public Result GestureResult { get; private set; }

    /// <summary>Whom the player answers; nobody ends it.</summary>
    public void SetLookAtTarget(Transform? target)
    {
        _lookAtTarget = target;
        Forget();
    }

    protected override void OnEnable() => Forget();
    protected override void OnDisable() => GestureResult = Result.None;

    protected override void LateStep()
    {
        GestureResult = Result.None;
        if (_lookAtTarget.Alive() is not { } target || Player.Instance.MainCamera is not { } camera) return;
        if (!IsFacing(camera.Transform, target.Position))
        {
            _samples.Clear();
            return;
        }
        if (_samples.Count == SampleMaxNum) _samples.RemoveAt(0);
        _samples.Add(Devices.HeadGesture);
        GestureResult = Read();
    }

    bool IsFacing(Transform eyes, Vector3 target)
    {
        Vector3 view = eyes.Euler, way = Maths.LookRotation(target - eyes.Position).ToEuler();
        return MathF.Abs(Maths.DeltaAngle(view.X, way.X)) < _SubAngleLimitX && MathF.Abs(Maths.DeltaAngle(view.Y, way.Y)) < _SubAngleLimitY;
    }

    Result Read()
    {
        float nod = 0, shake = 0;
        for (var i = 1; i < _samples.Count; i++)
        {
            nod += MathF.Max(Maths.DeltaAngle(_samples[i - 1].X, _samples[i].X), 0);
            shake += MathF.Abs(Maths.DeltaAngle(_samples[i - 1].Y, _samples[i].Y));
        }
        if (nod > _ThresholdAngleYes && nod > 2 * shake) return Result.Yes;
        return shake > _ThresholdAngleNo && shake > 2 * nod ? Result.No : Result.None;
    }

    void Forget()
    {
        _samples.Clear();
        GestureResult = Result.None;
    }
}
