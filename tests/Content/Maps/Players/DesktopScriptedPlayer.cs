/*
 * Turns each aiming order into a goal that Step approaches a little at a time. Look, Aim and
 * AimHeld only store what to aim at; AimError measures how far the aim is off, and Step converts
 * that into mouse movement before the base class advances. Aim also waits until the error is
 * small, whereas Look and AimHeld return at once. Buttons, walking and gestures are plain key
 * presses on the same controls.
 */
namespace Tests;

/// <summary>Plays with mouse and keyboard, steering the mouse in a feedback loop until the aim is on target.</summary>
class DesktopScriptedPlayer(GameDriver game) : ScriptedPlayer(game)
{
    /// <summary>
    /// Caps the turn for large errors. With a gain of 10 it applies above 40 degrees; below that
    /// the turn slows in proportion to the error.
    /// </summary>
    const float MaxDegreesPerSecond = 400;
    const float CarryingMaxDegreesPerSecond = 120;

    /// <summary>Proportional gain of the aiming, per second.</summary>
    const float Gain = 10;
    /// <summary>
    /// Reaches its cap of 120 at 40 degrees too, but turns more gently all the way.
    /// </summary>
    const float CarryingGain = 3;

    /// <summary>
    /// Field initializers run before the base constructor, so desktop controls are already in use
    /// when that one starts.
    /// </summary>
    readonly Controls _desk = game.UseDesktopControls();

    /// <summary>The aim follows one of these: a direction, an object, or a position for the carried object.</summary>
    Vector3 _direction = Vector3.UnitZ;
    /// <summary>
    /// AimError prefers the carry target, then this, then the direction, so each setter has to
    /// clear what would outrank its own.
    /// </summary>
    SceneObject? _target;
    Vector3? _carryTarget;

    protected static Transform Eyes => Player.FaceTransform!;

    protected override void Look(Vector3 direction)
    {
        _direction = direction;
        _target = null;
        _carryTarget = null;
    }

    protected override void Walk(bool isWalking) => _desk.Set(KeyCode.W, isWalking);

    protected override void Aim(SceneObject target)
    {
        _target = target;
        _carryTarget = null;
        // Only Step moves the mouse, so the aim closes in during this wait, until it is within
        // half a degree.
        Wait(() => AimError().Length() < 0.5f, 5);
    }

    protected override void AimHeld(Vector3 position)
    {
        // Serves as the aim when nothing is held; with a held object AimError uses the position
        // itself.
        _direction = position - Eyes.Position;
        _target = null;
        _carryTarget = position;
    }

    protected override void TurnHand(Vector3 direction) => Look(direction);

    protected override void SetLeftHand(SceneObject target, bool isPulled)
    {
        // There is no separate left hand to point, so the view turns to the target before the
        // button changes.
        Aim(target);
        _desk.Set(KeyCode.MouseRight, isPulled);
    }

    protected override void Hold(Button button) => _desk.Set(KeyOf(button), true);
    protected override void Release(Button button) => _desk.Set(KeyOf(button), false);

    static KeyCode KeyOf(Button button) => button switch
    {
        Button.Trigger => KeyCode.MouseLeft,
        Button.One => KeyCode.E,
        Button.Two => KeyCode.Q,
        _ => throw new ArgumentOutOfRangeException(nameof(button)),
    };

    /// <summary>
    /// Joining counts as well, because the same key grasps and lets go: a second press during the
    /// approach could undo the first.
    /// </summary>
    static bool HasPartnerHand => Partner.Instance.IsHoldingHand || Partner.Instance.IsJoiningHand;

    protected override void GraspPartnerHand()
    {
        if (!HasPartnerHand) PressHand();
    }

    public override void LetGoOfHand()
    {
        if (HasPartnerHand) PressHand();
    }

    protected override void MoveHead(bool isNod)
    {
        var key = isNod ? KeyCode.Y : KeyCode.N;
        _desk.Set(key, true);
        Wait(0.1f);
        _desk.Set(key, false);
        Wait(1);
    }

    void PressHand()
    {
        // The pauses keep this press apart from other input and give the hands time to react.
        Wait(0.3f);
        _desk.Set(KeyCode.F, true);
        Wait(0.1f);
        _desk.Set(KeyCode.F, false);
        Wait(0.5f);
    }

    protected override void Step()
    {
        var gain = Held == null ? Gain : CarryingGain;
        var maxDegrees = (Held == null ? MaxDegreesPerSecond : CarryingMaxDegreesPerSecond) * Clock.Step;
        var turn = AimError() * gain * Clock.Step;
        // Scales both axes alike, so the cap slows the turn without bending its direction.
        if (turn.Length() > maxDegrees) turn *= maxDegrees / turn.Length();
        _desk.MoveMouse(turn / DesktopPlayer.MouseDegreesPerCount);
        base.Step();
    }

    /// <summary>Yaw and pitch from the current aim to the wanted one, in degrees.</summary>
    protected Vector2 AimError()
    {
        var current = Eyes.Forward;
        var wanted = _direction;
        // A target destroyed in the meantime is ignored, and the last direction applies again.
        if (_target.Alive() is { } target)
        {
            wanted = CenterOf(target) - Eyes.Position;
            // In menus the pointer is the hand's ray, not the centre of the view.
            if (Player.CurrentHandType == Player.HandType.MenuHand) current = PointOnHandRay(wanted.Length()) - Eyes.Position;
        }
        // What matters now is where the carried object is, not where the eyes look, so its own
        // centre is steered to the position.
        if (Held != null && _carryTarget is { } position)
        {
            current = CenterOf(Held.Object) - Eyes.Position;
            wanted = position - Eyes.Position;
        }
        var from = Maths.LookRotation(current).ToEuler();
        var to = Maths.LookRotation(wanted).ToEuler();
        // Takes the short way round: from a yaw of 350 to 10 degrees is 20, not -340.
        return new Vector2(Maths.DeltaAngle(from.Y, to.Y), Maths.DeltaAngle(from.X, to.X));
    }

    /// <summary>
    /// The collider comes first; a target without one needs a renderer, which may be inactive.
    /// </summary>
    static Vector3 CenterOf(SceneObject target) =>
        (target.GetInChildren<Collider>()?.Bounds ?? target.GetInChildren<Renderer>(inactive: true)!.WorldBounds).Center;

    /// <summary>
    /// The hand is not at the eyes, so its ray is compared at the target's distance rather than by
    /// direction alone.
    /// </summary>
    static Vector3 PointOnHandRay(float distance)
    {
        var hand = Devices.Space!.RightHand!;
        return hand.Position + hand.Forward * distance;
    }
}
