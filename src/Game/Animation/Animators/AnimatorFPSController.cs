namespace Game;

/// <summary>Animation level of detail: steps an animator less often the farther it is from both the player and the partner.</summary>
public sealed class AnimatorFPSController : Component
{
    /// <summary>The update rate up to a distance. A rate of 0 freezes the animator.</summary>
    public readonly record struct FPSDistance(float Distance, float FPS);

    public Animator _Animator = null!;

    /// <summary>By increasing distance. The last band has no end.</summary>
    public FPSDistance[] _FPSDistanceMap = [];

    float _currentFPS, _skippedTime;

    public float GetTargetFPS(float sqrDist)
    {
        foreach (var band in _FPSDistanceMap)
            if (sqrDist <= band.Distance * band.Distance) return band.FPS;
        return _FPSDistanceMap.Length == 0 ? 0 : _FPSDistanceMap[^1].FPS;
    }

    public void UpdateAnimator()
    {
        _Animator.Step(_skippedTime);
        _skippedTime = 0;
    }

    protected override void Wake() => _Animator.Enabled = false;

    protected override void Step()
    {
        var fps = GetTargetFPS(SqrDistanceToNearest());
        // A random head start keeps many such objects from stepping in the same frame.
        if (fps != _currentFPS && fps > 0 && _skippedTime <= 0) _skippedTime = Rng.Range(0, 1 / fps);
        _currentFPS = fps;
        if (fps <= 0 || Clock.Delta <= 0) return;

        _skippedTime += Clock.Delta;
        if (_skippedTime >= 1 / fps) UpdateAnimator();
    }

    float SqrDistanceToNearest() => MathF.Min(
        Vector3.DistanceSquared(Player.Instance.Transform.Position, Transform.Position),
        Vector3.DistanceSquared(Partner.Instance.Transform.Position, Transform.Position));
}
