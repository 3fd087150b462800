namespace Game;

/// <summary>
/// A place made for something: what is let go inside its trigger is drawn to the locator, comes to rest there
/// and is remembered until it is taken again.
/// </summary>
public sealed partial class FitGrabbable : Component
{
    /// <summary>What a collider belongs to, and whether that fits in here.</summary>
    readonly record struct GrabbableInfo(Grabbable? Grabbable, bool IsTarget);

    public Collider? _MyTriggerCollider;

    /// <summary>A part of the names of all that fits; empty for anything.</summary>
    public string _FitTargetName = "";
    public Transform? _FitLocator;

    /// <summary>Other colliders pass unnoticed from their first contact on.</summary>
    public bool _IgnoreNonTargetColliders = true;

    public Action? _OnPreFitEvent, _OnPostFitEvent, _OnFittedRemoved, _OnEndFitEvent;

    readonly Dictionary<Collider, GrabbableInfo> _known = [];

    /// <summary>One of its colliders has left while the rest of it stayed inside.</summary>
    Grabbable? _halfLeft;
    bool _forgetHalfLeft;

    /// <summary>What is being drawn into place now.</summary>
    public Grabbable? CurrentGrabbable { get; private set; }

    /// <summary>What has come to rest here last.</summary>
    public Grabbable? LastFittedGrabbable { get; private set; }

    public Transform GetFitLocator() => _FitLocator ?? Transform;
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
        if (_forgetHalfLeft) _halfLeft = null;
        _forgetHalfLeft = false;
        // What was put away without leaving may come back as another one of its kind.
        if (LastFittedGrabbable is { IsActiveAndEnabled: false }) ClearLastFittedGrabbable();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (CurrentGrabbable != null || FindGrabbable(other) is not { IgnoreFitting: false, IsFitting: false } grabbable) return;
        if (grabbable == _halfLeft)
        {
            _forgetHalfLeft = true;
            return;
        }
        if (grabbable.IsBeingGrabbed) grabbable.Device!.OnEnteredFitGrabbableRange(grabbable);
        else BeginFit(grabbable);
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (CurrentGrabbable != null || FindGrabbable(other) is not { IgnoreFitting: false, IsFitting: false, IsBeingGrabbed: false } grabbable) return;
        if (grabbable != LastFittedGrabbable) BeginFit(grabbable);
    }

    protected override void OnTriggerExit(Collider other)
    {
        var grabbable = FindGrabbable(other);
        _known.Remove(other);
        if (grabbable == null) return;

        var origin = grabbable.Transform.Position;
        if (_MyTriggerCollider!.ClosestPoint(origin) == origin)
        {
            _halfLeft = grabbable;
            _forgetHalfLeft = false;
            return;
        }
        if (grabbable == CurrentGrabbable) EndFit();
        else if (grabbable == LastFittedGrabbable) ClearLastFittedGrabbable();
    }

    Grabbable? FindGrabbable(Collider collider)
    {
        if (!_known.TryGetValue(collider, out var info))
        {
            var grabbable = collider.Object.GetAbove<Grabbable>();
            info = new GrabbableInfo(grabbable, grabbable?.Name.Contains(_FitTargetName) == true);
            if (info.IsTarget || !_IgnoreNonTargetColliders) _known.Add(collider, info);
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
