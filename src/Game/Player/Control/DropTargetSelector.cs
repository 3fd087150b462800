namespace Game;

/// <summary>
/// Selects the place that a held object goes to: the one that the player looks at. A pull or push ends there. Only a new one takes the
/// object away, until he looks elsewhere.
/// </summary>
sealed class DropTargetSelector(HandDeviceControlAction action, MagnetTether tether)
{
    /// <summary>
    /// From this length on, a pull or push can take the object away from a place. A tap on a button and a notch or two of a mouse wheel are
    /// shorter.
    /// </summary>
    const float DeliberateMetres = 0.8f;

    /// <summary>A hand sways as the player walks, which pushes or pulls the object at less than this speed in m/s.</summary>
    const float SwayingSpeed = 1;

    /// <summary>After a shorter pause than this it is still the same pull or push, as between the notches of a mouse wheel.</summary>
    const float PauseSeconds = 0.8f;

    /// <summary>An object that is slower than this, in m/s, has come to rest.</summary>
    const float RestingSpeed = 0.1f;

    /// <summary>An object that comes towards the player at this speed, in m/s, is on its way back to the place from behind it.</summary>
    const float ReturningSpeed = 0.3f;

    /// <summary>While the player walks, places nearer than this are ignored, or he would walk into the object above them.</summary>
    const float WalkingPastMetres = 3.5f;

    /// <summary>The metres of the current pull (below 0) or push (above 0), and the time until it counts as over.</summary>
    float _pushedMetres, _secondsLeft;

    /// <summary>The place that the current pull or push leads away from.</summary>
    DropTarget? _leaving;

    /// <summary>The place from which the player has taken the object away, while he still looks there.</summary>
    DropTarget? _abandoned;

    public DropTarget? Selected { get; private set; }

    /// <summary>What points at the place: the hand or, at the desk, the view, since the hand points lower there.</summary>
    Transform Aim => Devices.Source is DesktopPlayer && Player.Instance.FaceTransform is { } eyes ? eyes : Tip;

    Transform Tip => action.Device._Tip;
    Vector3 Center => tether.Held.Bounds.Center;
    Vector3 Velocity => action.Magnet.GrabObject!._Rigidbody.Velocity.Flat();

    public void Begin()
    {
        Selected = _leaving = _abandoned = null;
        _secondsLeft = 0;
    }

    /// <summary>Runs every frame during a grab, with this frame's push in metres, or pull if below 0.</summary>
    public void Step(float pushed)
    {
        var place = Find();
        if (IsByHand(pushed)) Push(pushed, place);
        else _secondsLeft = MathF.Max(_secondsLeft - Clock.Delta, 0);
        if (place != _abandoned || place != null && ReturnsTo(place)) _abandoned = null;
        Selected = place == null || place == _abandoned || IsWalkingPast(place) ? null : place;
    }

    /// <summary>Whether the player pushes or pulls on purpose.</summary>
    public static bool IsByHand(float pushed) => MathF.Abs(pushed) > SwayingSpeed * Clock.Delta;

    /// <summary>Returns the place at which an object that is let go now should land.</summary>
    public DropTarget? FindLanding() => Find() is { } place && place != _abandoned ? place : null;

    /// <summary>Returns the place that the player looks at or else, at the desk, the one that the object hangs towards.</summary>
    DropTarget? Find() => Find(Aim) ?? (Aim == Tip ? null : Find(Tip));

    DropTarget? Find(Transform ray)
    {
        var place = DropTarget.Find(action.Magnet.GrabObject!, ray.Position, ray.Forward);
        return place != null && action.Magnet.CarriesPartner && RiderRoute.IsBehindClosedDoor(place.Transform.Position) ? null : place;
    }

    void Push(float metres, DropTarget? place)
    {
        if (_secondsLeft == 0 || metres * _pushedMetres < 0)
        {
            _pushedMetres = 0;
            _leaving = place != null && (metres > 0 ? IsPushedAway(place) : IsPulledAway(place)) ? place : null;
        }
        _secondsLeft = PauseSeconds;
        var wasDeliberate = MathF.Abs(_pushedMetres) >= DeliberateMetres;
        _pushedMetres += metres;
        if (!wasDeliberate && MathF.Abs(_pushedMetres) >= DeliberateMetres) _abandoned = _leaving;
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

    /// <summary>Whether the object was pushed beyond the place at which the player looks again.</summary>
    bool ReturnsTo(DropTarget place) => MetresBehind(place) > place._RadiusMetres && !LooksBehind(place);

    float MetresBehind(DropTarget place) => Vector3.Dot(Center - place.Transform.Position, Aim.Forward);

    bool LooksBehind(DropTarget place) => place.IsPassedBy(Aim.Position, Aim.Forward);

    bool IsWalkingPast(DropTarget place) =>
        Player.Instance.IsMoving && Vector3.Distance(Aim.Position, place.Transform.Position) < WalkingPastMetres;
}
