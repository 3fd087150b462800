namespace Game;

/// <summary>Delivers a spirit's hit to the target's <see cref="SpiritCollisionController"/>, once per shot.</summary>
public sealed class SpiritReleaseController : Component
{
    /// <summary>Describes one hit to the target's listeners.</summary>
    public sealed record SpiritEvent(
        Spirit.SpiritType SpiritType, bool IsLevelUp, Vector3 SpiritForward, Vector3 PushForce, float Duration, Collision Collision)
    {
        /// <summary>Set by a listener to suppress the effects that follow the impact.</summary>
        public bool IsSuppressPostInvoke { get; set; }
    }

    public Spirit _Spirit = null!;

    /// <summary>The impulse per 1/50 s, and the duration of the push in seconds.</summary>
    public float _PushForce = 100, _Duration = 1;

    /// <summary>Blends the push direction from the flight direction (0) to the inward surface normal (1).</summary>
    public float _HitDirForceRatio;

    bool _hasInvoked;

    public void Reset() => _hasInvoked = false;

    internal void Invoke(Collision collision)
    {
        if (_hasInvoked) return;
        _hasInvoked = true;
        if (collision.OtherBody?.Get<SpiritCollisionController>() is not { } target) return;

        var forward = Transform.Forward;
        var inwards = collision.Points.Count > 0 ? -collision.Points[0].Normal : forward;
        var push = (forward * (1 - _HitDirForceRatio) + inwards * _HitDirForceRatio).Normalized() * _PushForce;
        var hit = new SpiritEvent(_Spirit.Type, _Spirit.IsLevelUp, forward, push, _Duration, collision);
        target.InvokeSpiritEvent(hit);
        if (hit.IsSuppressPostInvoke) _Spirit.SetSuppressPostInvoke(true);
    }
}
