using static Engine.Button;

namespace Game;

// Maps keys to direct actions and to the buttons and sticks of two emulated controllers.
public sealed partial class DesktopPlayer
{
    /// <summary>How long one notch of the mouse wheel holds the pull or push button.</summary>
    const float WheelNotchSeconds = 0.12f;

    float _refusedAt = float.NegativeInfinity, _emptyClickAt = float.NegativeInfinity;

    /// <summary>The remaining seconds of wheel input: positive pushes, negative pulls.</summary>
    float _wheelSeconds;

    /// <summary>False while the devices are put down.</summary>
    bool _carriesDevices = true;

    /// <summary>True for a while after the player has reached in vain for the partner's hand, until he could take it.</summary>
    public bool IsHandRefused => Clock.Now - _refusedAt < HandDeviceControlAction.RefusalSeconds && !IsAnyHandGiven && !IsAnyHandOffered;

    /// <summary>True for a while after a click that did nothing, because the devices are put down.</summary>
    public bool HasClickedWithoutDevices => !_carriesDevices && Clock.Now - _emptyClickAt < HandDeviceControlAction.RefusalSeconds;

    /// <summary>The player goes to the partner, who offers her hands once he is near.</summary>
    internal bool IsApproachingPartner => Partner.IsCureAwaited && !IsAnyHandOffered && WayToPartner.IsNear && WayToPartner.Exists;

    /// <summary>While the player stands before the partner to take her hands, he can walk away, but no nearer.</summary>
    Vector2 MoveStick
    {
        get
        {
            var keys = new Vector2(
                controls.Axis(InputAction.StepLeft, InputAction.StepRight), controls.Axis(InputAction.Back, InputAction.Forward));
            var stick = keys != Vector2.Zero ? keys / keys.Length() : _isInMenu ? Vector2.Zero : LeftStick;
            return IsAnyHandGiven && IsTowardsPartner(stick) && WayToPartner.IsAtMeetingDistance ? Vector2.Zero : stick;
        }
    }

    /// <summary>In menus both sticks and the D-pad move the pointer.</summary>
    Vector2 PointerStick
    {
        get
        {
            const float DPadDeflection = 0.5f;
            var pad = new Vector2(
                controls.Axis(KeyCode.PadLeft, KeyCode.PadRight), controls.Axis(KeyCode.PadDown, KeyCode.PadUp)) * DPadDeflection;
            return Vector2.Clamp(LeftStick + controls.RightStick + pad, -Vector2.One, Vector2.One);
        }
    }

    Vector2 LeftStick => IsLeftStickPushed && !_isLeftStickIgnored ? controls.LeftStick : Vector2.Zero;

    /// <summary>A worn stick may rest off centre, by less than it takes to walk.</summary>
    bool IsLeftStickPushed => controls.LeftStick.Length() > HandDevice.StickDeadZone;

    /// <summary>True if walking like this leads more to the partner than past her.</summary>
    bool IsTowardsPartner(Vector2 stick)
    {
        const float MaxAngleDegrees = 70;
        if (stick == Vector2.Zero || !Partner.IsExists) return false;
        var direction = Maths.Euler(0, _yaw, 0).Rotate(new Vector3(stick.X, 0, stick.Y));
        return Maths.Angle(direction, ToPartner) < MaxAngleDegrees;
    }

    /// <summary>Handles one-shot keys and the mouse wheel. They are ignored in menus and while the game loads.</summary>
    void HandleKeyPresses()
    {
        if (!Player.IsExists || Player.Instance.CurrentHandType != Player.HandType.HandDevice)
        {
            _wheelSeconds = 0;
            return;
        }
        if (controls.Down(InputAction.Nod) || controls.Down(InputAction.Shake)) _gesture.Start(controls.Down(InputAction.Nod));
        if (controls.Down(InputAction.PutDown)) _carriesDevices = !_carriesDevices || IsPutDownRefused();
        if (!_carriesDevices && (controls.Down(InputAction.RightTrigger) || controls.Down(InputAction.LeftTrigger)))
            _emptyClickAt = Clock.Now;
        if (controls.Down(InputAction.TakeHand)) ToggleHandHolding();
        else if (Partner.Instance.HandRequest is { IsStanding: true } request) Keep(request);
        // Notches accumulate; reversing the wheel discards the remainder.
        if (_wheelSeconds * controls.Wheel < 0) _wheelSeconds = 0;
        _wheelSeconds = Maths.MoveTowards(_wheelSeconds, 0, Clock.RealDelta) + controls.Wheel * WheelNotchSeconds;
    }

    /// <summary>Both devices are put down together, or none while a hand holds something.</summary>
    static bool IsPutDownRefused()
    {
        if (Array.Find(Player.Instance.Hands, static hand => hand.IsKeptByContents) is not { } full) return false;
        full._ControlAction!.Refuse(ClickRefusal.HandFull);
        return true;
    }

    /// <summary>Gives the partner each hand that she is offering to hold, or lets go.</summary>
    void ToggleHandHolding()
    {
        var wereGiven = IsAnyHandGiven;
        if (wereGiven && !_hands[0].CanBeLetGo && !_hands[1].CanBeLetGo) return;
        if (wereGiven) Partner.Instance.HandRequest.Withdraw();
        else Partner.Instance.HandRequest.Begin();
        foreach (var hand in _hands)
            if (wereGiven) hand.LetGo();
            else hand.Give();
        var isRefused = !wereGiven && !IsAnyHandGiven;
        if (isRefused) _refusedAt = Clock.Now;
        var sound = isRefused ? "SE_PLY_HAND_REFUSED" : "SE_PLY_HAND_PRESS";
        foreach (var device in Player.Instance.Hands) device.PlayInputFeedback(sound);
    }

    /// <summary>Takes the hands that the partner offers some time after the press, or takes back those that are no longer wanted.</summary>
    void Keep(HandRequest request)
    {
        var isWalking = MoveStick != Vector2.Zero;
        var isBusy = isWalking && !IsTowardsPartner(MoveStick)
            || controls.Down(InputAction.RightTrigger) || controls.Down(InputAction.LeftTrigger);
        var hasJoined = IsAnyHandGiven && Array.TrueForAll(_hands, static hand => !hand.IsGiven || hand.HasHeld);
        request.Step(isReaching: IsAnyHandGiven, hasJoined, isWalking, isBusy);
        foreach (var hand in _hands)
        {
            if (!request.IsStanding && hand is { IsGiven: true, HasHeld: false }) hand.LetGo();
            else if (request.IsStanding && !hand.IsGiven && hand.IsOfferedHand) hand.Give();
        }
    }

    HandInput InputOf(DesktopHand hand)
    {
        var isRight = hand.Hand == Const.LeftOrRight.Right;
        var isMover = hand.Hand == VRInput.MoveController;
        var isOnlyFreeHand = IsOnlyFreeHand(hand);
        var pulls = hand.Held != null || isRight && _hands[0].Held == null;

        var held = None;
        // Each hand has its own trigger button; while the partner holds one hand, the other responds to both.
        if ((isRight || isOnlyFreeHand) && controls.Held(InputAction.RightTrigger)) held |= Trigger;
        if ((!isRight || isOnlyFreeHand) && controls.Held(InputAction.LeftTrigger)) held |= Trigger;
        if (hand.Grips(_carriesDevices)) held |= Grip;
        if (pulls) held |= MagnetButtons(hand);
        if (isMover && controls.Held(InputAction.Stick)) held |= Stick;
        if (!isRight && controls.Held(InputAction.Menu)) held |= Start;
        if (_isInMenu)
        {
            var (choose, back) = KeyNames.MenuButtons;
            if (hand == MenuHand && controls.Held(choose)) held |= Trigger;
            if (!isRight && controls.Held(back)) held |= Start;
        }

        var turnKeys = IsAnyHandGiven ? 0 : controls.Axis(InputAction.TurnLeft, InputAction.TurnRight);
        var stick = isMover ? MoveStick : new Vector2(turnKeys, 0);
        return new HandInput(hand.Pose, held, Trigger | (stick == Vector2.Zero ? None : Stick), stick)
        {
            ShownOffset = hand.ShownPose == hand.Pose ? null : hand.Pose.ToLocal(hand.ShownPose),
        };
    }

    bool IsPulling => controls.Held(InputAction.Pull) || _wheelSeconds < 0;

    /// <summary>The moves with which a player fights for what the tether holds: pulling, backing off, or yanking mouse or stick.</summary>
    bool IsTugging => IsPulling || MoveStick.Y < -0.5f || _yankSeconds > 0;

    /// <summary>Pull and push. Against an object that is being torn loose, every kind of tug presses whichever of them resists.</summary>
    Button MagnetButtons(DesktopHand hand)
    {
        var buttons = None;
        if (IsPulling) buttons |= One;
        if (controls.Held(InputAction.Push) || _wheelSeconds > 0) buttons |= Two;
        if (TugAssist.Of(hand.Held) is not { } assist) return buttons;
        return buttons != None || IsTugging ? assist.ButtonFor(hand.Held!.Device!) : None;
    }
}
