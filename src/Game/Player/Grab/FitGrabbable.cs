namespace Game;

/// <summary>
/// A socket: a grabbable released inside its trigger is moved to the locator, and counts as fitted until it is grabbed again.
/// </summary>
public sealed partial class FitGrabbable : Component
{
    /// <summary>The grabbable that a collider belongs to, and whether this socket accepts it.</summary>
    readonly record struct GrabbableInfo(Grabbable? Grabbable, bool IsTarget);

    public Collider? _MyTriggerCollider;

    /// <summary>Only objects whose name contains this text fit; empty accepts all.</summary>
    public string _FitTargetName = "";
    public Transform? _FitLocator;

    /// <summary>Makes physics ignore other colliders after their first contact with the trigger.</summary>
    public bool _IgnoreNonTargetColliders = true;

    public Action? _OnPreFitEvent, _OnPostFitEvent, _OnFittedRemoved, _OnEndFitEvent;

    readonly Dictionary<Collider, GrabbableInfo> _colliderCache = [];

    /// <summary>An object with one collider outside the trigger while its origin is still inside.</summary>
    Grabbable? _partlyExited;
    bool _clearPartlyExited;

    /// <summary>The object being moved into position.</summary>
    public Grabbable? CurrentGrabbable { get; private set; }

    /// <summary>The object that was fitted last.</summary>
    public Grabbable? LastFittedGrabbable { get; private set; }

    public Transform GetFitLocator() => _FitLocator ?? Transform;

    /// <summary>Whether the object would be fitted if it were released here.</summary>
    public bool CanFit(Grabbable grabbable) =>
        IsActiveAndEnabled && _MyTriggerCollider is { Enabled: true } && CurrentGrabbable == null && LastFittedGrabbable.Alive() == null
        && !grabbable.IgnoreFitting && grabbable.Name.Contains(_FitTargetName);

    public bool IsFitted(Grabbable? grabbable) => LastFittedGrabbable.Alive() is { } fitted && fitted == grabbable;

    public void SetLastFittedGrabbable(Grabbable grabbable)
    {
        ClearLastFittedGrabbable();
        LastFittedGrabbable = grabbable;
        grabbable.OnBeginGrab += OnFittedGrabbed;
    }

    public void ClearLastFittedGrabbable()
    {
        if (LastFittedGrabbable != null) LastFittedGrabbable.OnBeginGrab -= OnFittedGrabbed;
        LastFittedGrabbable = null;
    }

    protected override void Wake()
    {
        if (_MyTriggerCollider != null) return;
        _MyTriggerCollider = Get<Collider>();
        if (_MyTriggerCollider == null) Log.Error("Colliderが存在しません");
        else Log.Warning($"FitGrabbable:{Name}のMyTriggerColliderは事前に設定することを推奨します");
    }

    protected override void OnDisable()
    {
        if (CurrentGrabbable != null) EndFit();
    }

    protected override void OnDestroy() => ClearLastFittedGrabbable();

    protected override void PhysicsStep()
    {
        if (_clearPartlyExited) _partlyExited = null;
        _clearPartlyExited = false;
        // A pooled object leaves without a trigger exit and may come back as a new one.
        if (LastFittedGrabbable is { IsActiveAndEnabled: false }) ClearLastFittedGrabbable();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (CurrentGrabbable != null || FindGrabbable(other) is not { IgnoreFitting: false, IsFitting: false } grabbable) return;
        if (grabbable == _partlyExited)
        {
            _clearPartlyExited = true;
            return;
        }
        if (grabbable.IsBeingGrabbed) grabbable.Device!.OnEnteredFitGrabbableRange(grabbable);
        else BeginFit(grabbable);
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (CurrentGrabbable != null) return;
        if (FindGrabbable(other) is not { IgnoreFitting: false, IsFitting: false, IsBeingGrabbed: false } grabbable) return;
        if (grabbable != LastFittedGrabbable) BeginFit(grabbable);
    }

    protected override void OnTriggerExit(Collider other)
    {
        var grabbable = FindGrabbable(other);
        _colliderCache.Remove(other);
        if (grabbable == null) return;

        var origin = grabbable.Transform.Position;
        if (_MyTriggerCollider!.ClosestPoint(origin) == origin)
        {
            _partlyExited = grabbable;
            _clearPartlyExited = false;
            return;
        }
        if (grabbable == CurrentGrabbable) EndFit();
        else if (grabbable == LastFittedGrabbable) ClearLastFittedGrabbable();
    }

    Grabbable? FindGrabbable(Collider collider)
    {
        if (!_colliderCache.TryGetValue(collider, out var info))
        {
            var grabbable = collider.Object.GetInParents<Grabbable>();
            info = new GrabbableInfo(grabbable, grabbable?.Name.Contains(_FitTargetName) == true);
            if (info.IsTarget || !_IgnoreNonTargetColliders) _colliderCache.Add(collider, info);
        }
        if (info.IsTarget) return info.Grabbable;
        if (_IgnoreNonTargetColliders) Physics.IgnorePair(_MyTriggerCollider!, collider);
        return null;
    }

    void OnFittedGrabbed()
    {
        ClearLastFittedGrabbable();
        _OnFittedRemoved?.Invoke();
    }
}
