namespace Game;

/// <summary>Briefly shows a barrier where a spirit was blocked.</summary>
public sealed class SpiritBarrierInvoker : Component
{
    /// <summary>Which barrier pools to use: the game's or the current map's.</summary>
    public enum Location { Global, Map }

    const float BarrierInvokeTime = 1.5f;

    public Location _Location = Location.Map;

    /// <summary>Distance from the surface in metres.</summary>
    public float _BarrierOffset = 0.2f;

    readonly Dictionary<Transform, BarrierPool> _renting = [];
    BarrierPoolManager? _manager;

    /// <summary>Shows a barrier at the hit point. It follows the parent, if one is given.</summary>
    public void Invoke(BarrierPool.Type type, Vector3 point, Vector3 normal, Transform? parent)
    {
        if (GetBarrierPoolManager()?.GetBarrierPool(type) is not { } pool) return;
        var barrier = pool.Rent();
        _renting.Add(barrier, pool);
        barrier.SetPose(point + normal * _BarrierOffset, Maths.LookRotation(normal));
        if (parent != null) barrier.SetParent(parent);
        SoundManager.Instance.Play3D("SE_COMMON_BARRIER", Transform.Pose);
        Timers.After(this, BarrierInvokeTime, () => Return(barrier));
    }

    public BarrierPoolManager? GetBarrierPoolManager() =>
        _manager = _manager.Alive()
            ?? (_Location == Location.Global ? GameManager.Instance.BarrierPoolManager : Map.Current?.BarrierPoolManager);

    /// <summary>Returns the rented barriers, which a pooled owner would otherwise keep.</summary>
    protected override void OnDisable()
    {
        foreach (var barrier in _renting.Keys.ToArray()) Return(barrier);
    }

    void Return(Transform barrier)
    {
        if (_renting.Remove(barrier, out var pool)) pool.Return(barrier);
    }
}
