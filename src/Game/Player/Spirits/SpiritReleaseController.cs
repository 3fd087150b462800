namespace Game;

/// <summary>Tells what a spirit strikes of it, once.</summary>
public sealed class SpiritReleaseController : Component
{
    /// <summary>One hit, as everybody who is struck hears of it.</summary>
    public sealed record SpiritEvent(Spirit.SpiritType SpiritType, bool IsLevelUp, Vector3 SpiritForward, Vector3 PushForce, float Duration, Collision Collision)
    {
        /// <summary>Set by who wants the spirit to leave nothing behind.</summary>
        public bool IsSuppressPostInvoke { get; set; }
    }

    public Spirit _Spirit = null!;

    /// <summary>The push of each fiftieth of a second, and for how many seconds it lasts.</summary>
    public float _PushForce = 100, _Duration = 1;

    /// <summary>How much of the push goes into the struck surface instead of along the flight.</summary>
    public float _HitDirForceRatio;

    bool _hasInvoked;

    public void Reset() => _hasInvoked = false;

    internal void Invoke(Collision collision)
    {
        if (_hasInvoked) return;
        _hasInvoked = true;
        if (collision.OtherBody?.Get<SpiritCollisionController>() is not { } struck) return;

        var forward = Transform.Forward;
        var inwards = collision.Points.Count > 0 ? -collision.Points[0].Normal : forward;
        var push = (forward * (1 - _HitDirForceRatio) + inwards * _HitDirForceRatio).Normal() * _PushForce;
        var hit = new SpiritEvent(_Spirit.Type, _Spirit.IsLevelUp, forward, push, _Duration, collision);
        struck.InvokeSpiritEvent(hit);
        if (hit.IsSuppressPostInvoke) _Spirit.SetSuppressPostInvoke(true);
    }
}
