namespace Game;

/// <summary>Fades one arm's aim solver in and out linearly, and disables it while it has no weight.</summary>
public sealed class SmoothAimAt
{
    readonly AimIK _aim;
    Transform? _target;
    Vector3 _offset;
    float _startWeight, _transitionTime, _timer;

    public SmoothAimAt(AimIK aim)
    {
        _aim = aim;
        Reset();
    }

    /// <summary>A null target releases the arm. The offset is in world space.</summary>
    public void SetTarget(Transform? target, Vector3 offset, float transitionTime)
    {
        _target = target;
        _offset = offset;
        _startWeight = _aim.Weight;
        _transitionTime = transitionTime;
        _timer = 0;
    }

    public void Reset()
    {
        _aim.Target = null;
        _aim.Weight = 0;
        _aim.Enabled = false;
        SetTarget(null, Vector3.Zero, 0);
    }

    public void LateStep()
    {
        if (_target is { IsAlive: false }) SetTarget(null, Vector3.Zero, _transitionTime);
        if (_target == null && !_aim.Enabled) return;

        _timer += Clock.Delta;
        _aim.Weight = Maths.Lerp(_startWeight, _target != null ? 1 : 0, _transitionTime > 0 ? _timer / _transitionTime : 1);
        _aim.Enabled = _target != null || _aim.Weight > 0;
        if (_target != null) _aim.Position = _target.Position + _offset;
    }
}
