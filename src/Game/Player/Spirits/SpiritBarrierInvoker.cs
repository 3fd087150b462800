namespace Game;

/// <summary>Shows for a moment that a spirit was warded off.</summary>
public sealed class SpiritBarrierInvoker : Component
{
    /// <summary>Whose barriers it shows: those of the game or those of the map.</summary>
    public enum Location { Global, Map }

    const float BarrierInvokeTime = 1.5f;

    public Location _Location = Location.Map;

    /// <summary>How far off the surface.</summary>
    public float _BarrierOffset = 0.2f;

    readonly Dictionary<Transform, BarrierPool> _renting = [];
    BarrierPoolManager? _manager;

    /// <summary>With a parent it moves along with it.</summary>
    public void Invoke(BarrierPool.Type type, Vector3 point, Vector3 normal, Transform? parent)
    {
        if (GetBarrierPoolManager()?.GetBarrierPool(type) is not { } pool) return;
        var barrier = pool.Rent();
        _renting.Add(barrier, pool);
        barrier.SetPose(point + normal * _BarrierOffset, Maths.LookRotation(normal));
        if (parent != null) barrier.SetParent(parent);
        if (SoundManager.IsExists) SoundManager.Instance.Play3D("SE_COMMON_BARRIER", Transform.Pose);
        Timers.After(this, BarrierInvokeTime, () => Return(barrier));
    }

    public BarrierPoolManager? GetBarrierPoolManager() =>
        _manager = _manager.Alive() ?? (_Location == Location.Global ? GameManager.Instance.BarrierPoolManager : Map.Current?.BarrierPoolManager);

    /// <summary>Back in its pool, it would keep its barriers.</summary>
    protected override void OnDisable()
    {
        foreach (var barrier in _renting.Keys.ToArray()) Return(barrier);
    }

    void Return(Transform barrier)
    {
        if (_renting.Remove(barrier, out var pool)) pool.Return(barrier);
    }
}
