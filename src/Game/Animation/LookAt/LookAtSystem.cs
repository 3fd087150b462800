namespace Game;

/// <summary>Arbitrates a character's look-at requests: each goes into a priority layer, and the highest filled layer wins.</summary>
public sealed class LookAtSystem : Component
{
    public const int LayerNum = 16;

    public enum LayerName
    {
        Player = 0, LowPriority = 1, Base = 4, Talk = 5, Interest = 6, MoreInterest = 7, Action = 8, Cure = 9, Timeline = 12,
    }

    /// <summary>Identifies a request. It goes stale when its layer is cleared or taken over under another ID.</summary>
    public sealed class Handle(string? id, LayerName layer)
    {
        public int Hash { get; } = NameHash.Of(id);
        public LayerName LayerIndex { get; } = layer;
    }

    record struct LookAtLayer(string? ID, int IDHash, Transform? Target);

    public IKManager? _IKManager;

    readonly LookAtLayer[] _layers = new LookAtLayer[LayerNum];

    public Transform? CurrentLookAtTarget { get => field.Alive(); private set; }

    /// <summary>Takes over the layer. A null target means "look at nothing" and still overrides the lower layers.</summary>
    public Handle SetLookAt(string? id, Transform? target, LayerName layerName)
    {
        var handle = new Handle(id, layerName);
        _layers[(int)layerName] = new LookAtLayer(id, handle.Hash, target);
        UpdateLookAtTarget();
        return handle;
    }

    /// <summary>Returns false if the handle is stale or the target is unchanged.</summary>
    public bool SetTarget(Handle? handle, Transform? target)
    {
        if (handle == null || !OwnsLayer(handle) || Layer(handle).Target == target) return false;
        Layer(handle).Target = target;
        UpdateLookAtTarget();
        return true;
    }

    public void ResetLayer(Handle? handle)
    {
        if (handle == null) return;
        if (OwnsLayer(handle)) Layer(handle) = default;
        UpdateLookAtTarget();
    }

    public void ResetAllLayers()
    {
        Array.Clear(_layers);
        UpdateLookAtTarget();
    }

    public bool IsTargetExists(Handle? handle) => handle != null && OwnsLayer(handle) && Layer(handle).Target.Alive() != null;

    /// <summary>Switches to another model's IK manager, which takes over the current request.</summary>
    public void SetReference(IKManager? ik)
    {
        _IKManager = ik;
        UpdateLookAtTarget();
    }

    /// <summary>Sends the winning target to the IK manager. Call it after resetting the manager, which forgets its target.</summary>
    public void UpdateLookAtTarget()
    {
        var winner = Array.FindLastIndex(_layers, static layer => !string.IsNullOrEmpty(layer.ID));
        CurrentLookAtTarget = winner < 0 ? null : _layers[winner].Target;
        _IKManager.Alive()?.SetLookAtTarget(CurrentLookAtTarget, continueTime: -1);
    }

    protected override void Wake() => ResetAllLayers();
    protected override void OnDestroy() => ResetAllLayers();

    ref LookAtLayer Layer(Handle handle) => ref _layers[(int)handle.LayerIndex];
    bool OwnsLayer(Handle handle) => Layer(handle).IDHash == handle.Hash;
}
