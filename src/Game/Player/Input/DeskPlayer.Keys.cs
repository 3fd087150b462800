using static Engine.Button;

namespace Game;

// What the keys do, at once or as the buttons and sticks of two controllers.
public sealed partial class DeskPlayer
{
    /// <summary>Seconds that a notch of the wheel pulls or pushes.</summary>
    const float NotchTime = 0.12f;

    /// <summary>Seconds for which the wheel still pushes or, below 0, pulls.</summary>
    float _reel;

    /// <summary>The hands carry their devices unless these were put down.</summary>
    bool _carries = true;

    Vector2 MoveStick
    {
        get
        {
            var keys = new Vector2(controls.Axis(InputAction.StepLeft, InputAction.StepRight), controls.Axis(InputAction.Back, InputAction.Forward));
            return keys == Vector2.Zero ? controls.LeftStick : keys / keys.Length();
        }
    }

    /// <summary>What a key does once. In a menu nobody would see it happen.</summary>
    void Press()
    {
        if (_isInMenu)
        {
            _reel = 0;
            return;
        }
        if (controls.Down(InputAction.Nod) || controls.Down(InputAction.Shake)) _sign.Start(controls.Down(InputAction.Nod));
        if (controls.Down(InputAction.PutDown)) _carries = !_carries;
        if (controls.Down(InputAction.TakeHand)) TakeHand();
        // Notches add up, and one the other way begins anew.
        if (_reel * controls.Wheel < 0) _reel = 0;
        _reel = Maths.MoveTowards(_reel, 0, Clock.RealDelta) + controls.Wheel * NotchTime;
    }

    /// <summary>Gives the partner every hand that she asks for, or takes them back.</summary>
    void TakeHand()
    {
        var wereGiven = AreGiven;
        foreach (var hand in _hands)
            if (wereGiven) hand.LetGo();
            else hand.Give();
        if (!Player.IsExists) return;
        var answer = wereGiven || AreGiven ? "SE_PLY_HAND_PRESS" : "SE_PLY_HAND_REFUSED";
        foreach (var device in Player.Instance.Hands) device.Answer(answer);
    }

    HandInput InputOf(DeskHand hand)
    {
        var isRight = hand.Hand == Const.LeftOrRight.Right;
        var isMover = hand.Hand == VRInput.MoveController;
        var isAlone = IsAlone(hand);
        var pulls = hand.Held != null || isRight && _hands[0].Held == null;

        var held = None;
        // Each has its button; one that is alone answers to both.
        if ((isRight || isAlone) && controls.Held(InputAction.RightTrigger)) held |= Trigger;
        if ((!isRight || isAlone) && controls.Held(InputAction.LeftTrigger)) held |= Trigger;
        if (hand == MenuHand && HeldInMenu(KeyCode.PadSouth)) held |= Trigger;
        if (hand.Grips(_carries)) held |= Grip;
        if (pulls && (controls.Held(InputAction.Pull) || _reel < 0)) held |= One;
        if (pulls && (controls.Held(InputAction.Push) || _reel > 0)) held |= Two;
        if (isMover && controls.Held(InputAction.Stick)) held |= Stick;
        if (!isRight && (controls.Held(InputAction.Menu) || HeldInMenu(KeyCode.PadEast))) held |= Start;

        var stick = isMover ? MoveStick : new Vector2(controls.Axis(InputAction.TurnLeft, InputAction.TurnRight), 0);
        // Whoever warps faces as the hand does. It points a little inwards, and the stick makes up for that.
        if (WarpOf(hand) != null) stick = Vector2.Transform(stick, Matrix3x2.CreateRotation((hand.Pose.Rotation.Yaw() - _yaw) * Maths.Rad));
        return new HandInput(hand.Pose, held, Trigger | (stick == Vector2.Zero ? None : Stick), stick);
    }

    /// <summary>In menus a gamepad's first two buttons choose and go back, as everywhere.</summary>
    bool HeldInMenu(KeyCode button) => _isInMenu && controls.Held(button);
}
