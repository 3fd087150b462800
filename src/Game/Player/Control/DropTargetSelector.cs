namespace Game;

/// <summary>
/// Selects the place that a held object goes to: the one that the player looks at. A pull or push ends there. Only a new one takes the
/// object away, until he looks elsewhere.
/// </summary>
sealed class DropTargetSelector(HandDeviceControlAction action, MagnetTether tether)
{
    /// <summary>
    /// Pulls and pushes that stay below this speed, in m/s, take nothing away from a place: those of a swaying hand, of a tap on a button
    /// and of a single notch of a mouse wheel.
    /// </summary>
    const float DeliberateSpeed = 5;

    /// <summary>After a shorter pause than this it is still the same pull or push, as between the notches of a mouse wheel.</summary>
    const float PauseSeconds = 0.4f;

    /// <summary>An object that is slower than this, in m/s, has come to rest.</summary>
    const float RestingSpeed = 0.1f;

    /// <summary>An object that comes towards the player at this speed, in m/s, is on its way back to the place from behind it.</summary>
    const float ReturningSpeed = 0.3f;

    /// <summary>While the player walks, places nearer than this are ignored, or he would walk into the object above them.</summary>
    const float WalkingPastMetres = 3.5f;

    /// <summary>The time until a pull (below 0) or push (above 0) counts as over.</summary>
    float _secondsLeft;

    /// <summary>The place from which the player has taken the object away, while he still looks there.</summary>
    DropTarget? _abandoned;

    public DropTarget? Selected { get; private set; }

    /// <summary>What points at the place: the hand or, at the desk, the view, since the hand points lower there.</summary>
    Transform Aim => Devices.Source is DesktopPlayer && Player.Instance.FaceTransform is { } eyes ? eyes : action.Device._Tip;

    Vector3 Center => tether.Held.Bounds.Center;
    Vector3 Velocity => action.Magnet.GrabObject!._Rigidbody.Velocity.Flat();

    public void Begin()
    {
        Selected = _abandoned = null;
        _secondsLeft = 0;
    }

    /// <summary>Runs every frame during a grab, with this frame's push in metres, or pull if below 0.</summary>
    public void Step(float pushed)
    {
        var place = Find();
        if (BeginsMove(pushed)) _abandoned = place != null && (pushed > 0 ? IsPushedAway(place) : IsPulledAway(place)) ? place : null;
        if (place != _abandoned || place != null && ReturnsTo(place)) _abandoned = null;
        Selected = place == null || place == _abandoned || IsWalkingPast(place) ? null : place;
    }

    /// <summary>Returns the place at which an object that is let go now should land.</summary>
    public DropTarget? FindLanding() => Find() is { } place && place != _abandoned ? place : null;

    /// <summary>Returns the place that the player looks at or else, at the desk, the one that the object hangs towards.</summary>
    DropTarget? Find() => Find(Aim) ?? Find(action.Device._Tip);

    DropTarget? Find(Transform ray)
    {
        var place = DropTarget.Find(action.Magnet.GrabObject!, ray.Position, ray.Forward);
        return place != null && action.Magnet.CarriesPartner && RiderRoute.IsBehindClosedDoor(place.Transform.Position) ? null : place;
    }

    bool BeginsMove(float pushed)
    {
        if (MathF.Abs(pushed) <= DeliberateSpeed * Clock.Delta)
        {
            _secondsLeft = Maths.MoveTowards(_secondsLeft, 0, Clock.Delta);
            return false;
        }
        var isNew = _secondsLeft * pushed <= 0;
        _secondsLeft = MathF.CopySign(PauseSeconds, pushed);
        return isNew;
    }

    /// <summary>Whether a new push takes the object away from the place, rather than bringing it there.</summary>
    bool IsPushedAway(DropTarget place)
    {
        if (!LooksBehind(place)) return false;
        return place == _abandoned ? MetresBehind(place) > 0 : place.IsBelow(Center) && Velocity.Length() < RestingSpeed;
    }

    /// <summary>The same for a pull. It also stops an object that is on its way from the player to the place.</summary>
    bool IsPulledAway(DropTarget place)
    {
        var behind = MetresBehind(place);
        return MathF.Abs(behind) > place._RadiusMetres ? behind < 0 : Vector3.Dot(Velocity, -Aim.Forward) < ReturningSpeed;
    }

    /// <summary>Whether the object was hardly moved, or was pushed beyond the place at which the player looks again.</summary>
    bool ReturnsTo(DropTarget place) =>
        _secondsLeft == 0 && place.IsBelow(Center) || MetresBehind(place) > place._RadiusMetres && !LooksBehind(place);

    float MetresBehind(DropTarget place) => Vector3.Dot(Center - place.Transform.Position, Aim.Forward);

    bool LooksBehind(DropTarget place) => place.IsPassedBy(Aim.Position, Aim.Forward);

    bool IsWalkingPast(DropTarget place) =>
        Player.Instance.IsMoving && Vector3.Distance(Aim.Position, place.Transform.Position) < WalkingPastMetres;
}
