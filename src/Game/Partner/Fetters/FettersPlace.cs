namespace Game;

/// <summary>
/// A socket for the fetters. While they are inside its trigger it decides how the partner gets off, and is told when she has.
/// </summary>
public sealed class FettersPlace : Component
{
    public enum Constraint { None, CantDismount, DismountForward }

    const float InPlaceMetres = 0.01f;

    /// <summary>A player who stands on the socket pushes the fetters off its centre, and it doesn't fit them a second time.</summary>
    const float FittedInPlaceMetres = 0.28f;

    /// <summary>A socket centres the fetters only horizontally; their height depends on the ground below it.</summary>
    const float InPlaceHeightMetres = 0.15f;

    public Constraint _Constraint;

    /// <summary>She dismounts along its forward direction; by default along the fit locator's.</summary>
    public Transform? _DismountDirection;
    public FitGrabbable _FitGrabbable = null!;
    public Action? _DismountEvent;

    bool _areFettersInside;

    public FitGrabbable FitGrabbable => _FitGrabbable;

    /// <summary>The fetters rest in the socket.</summary>
    public bool IsFettersExists { get; set; }

    /// <summary>The fetters rest in the socket, and she stands beside them.</summary>
    public bool HasPartnerDismounted =>
        IsFettersExists && Fetters is { IsMountedPartner: false, Grabbable.IsBeingGrabbed: false, IsFettersCommandExecuting: false };

    static Fetters Fetters => Partner.Instance.Fetters;
    Transform FitLocator => _FitGrabbable.GetFitLocator();

    /// <summary>Takes back the rule and the event that this place has lent to the fetters.</summary>
    public void RemoveDismountEvent()
    {
        if (_Constraint != Constraint.None) Fetters.SetDismountConstraint(Constraint.None, Vector3.Zero);
        if (_DismountEvent != null) Fetters.SetDismountEvent(null);
    }

    protected override void Step()
    {
        var fetters = Fetters;
        var offset = fetters.Transform.Position - FitLocator.Position;
        var tolerance = _FitGrabbable.IsFitted(fetters.Grabbable) ? FittedInPlaceMetres : InPlaceMetres;
        IsFettersExists = fetters.IsStable() && offset.Flat().Length() <= tolerance && MathF.Abs(offset.Y) <= InPlaceHeightMetres;
    }

    protected override void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    // Renewed in every step: the fetters have several colliders that leave one by one, and a reset makes them forget the place.
    protected override void OnTriggerStay(Collider other)
    {
        var fetters = Fetters;
        if (!Enabled || other.Body != fetters.Rigidbody) return;
        _areFettersInside = true;
        if (_Constraint != Constraint.None) fetters.SetDismountConstraint(_Constraint, (_DismountDirection ?? FitLocator).Forward);
        if (_DismountEvent != null) fetters.SetDismountEvent(_DismountEvent);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Body == Fetters.Rigidbody) OnFettersLeft();
    }

    protected override void OnDisable()
    {
        OnFettersLeft();
        IsFettersExists = false;
    }

    void OnFettersLeft()
    {
        if (_areFettersInside) RemoveDismountEvent();
        _areFettersInside = false;
    }
}
