using static Engine.Button;

namespace Game;

public sealed partial class DeskPlayer
{
    /// <summary>How near and how far something is pointed at, and how quickly the hands find a new distance.</summary>
    const float Nearest = 1.2f, Farthest = 30, DistanceFollow = 18;

    /// <summary>Metres by which the idle hand sinks out of the view while the other one is in a menu.</summary>
    const float HangsLower = 0.35f;

    /// <summary>Seconds that a notch of the wheel pulls or pushes.</summary>
    const float NotchTime = 0.12f;

    readonly int _menuLayers = Layers.Mask("UI");
    readonly int _seenLayers = Layers.Mask(
        "Default", "Pointable", "PointableBullet", "Partner", "Fetters", "SpiritObject", "Boss", "BossBullet", "BossGimmick", "ShieldGimmick", "Mob");
    readonly RayHit[] _hits = new RayHit[64];
    float _nearness = 1 / Farthest, _reel;
    bool _carries = true;

    Vector2 MoveStick
    {
        get
        {
            var keys = new Vector2(controls.Axis(Deed.StepLeft, Deed.StepRight), controls.Axis(Deed.Back, Deed.Forward));
            return keys == Vector2.Zero ? controls.LeftStick : keys / keys.Length();
        }
    }

    static bool IsWarpMode => SaveDataManager.IsExists && SaveDataManager.Instance.SystemData.PlayerMoveMode == PlayerOptions.MoveMode.WarpMove;

    bool IsWarping(DeskHand hand) => hand.Hand == VRInput.MoveController && MoveStick != Vector2.Zero && IsWarpMode;

    /// <summary>Both hands point at what lies in the middle of the view.</summary>
    void PointAhead(Vector3 head)
    {
        // Eased as a share of the nearest distance: a gap between two near things doesn't swing the hands apart.
        _nearness += (1 / DistanceAlong(head, Maths.Euler(_pitch, _yaw, 0).Forward(), _seenLayers) - _nearness) * Share(DistanceFollow);
        foreach (var hand in _hands)
        {
            if (hand.Reach(head)) continue;
            if (IsWarping(hand)) hand.Throw(head, _pitch, _yaw, 1 / _nearness);
            else hand.Aim(head, _pitch, _yaw, 1 / _nearness);
        }
    }

    /// <summary>The partner has the player's other hand.</summary>
    bool IsAlone(DeskHand hand) => !hand.IsGiven && _hands[1 - (int)hand.Hand].IsGiven;

    /// <summary>The right one unless the partner has it.</summary>
    DeskHand MenuHand => IsAlone(_hands[0]) ? _hands[0] : _hands[1];

    /// <summary>Only one hand may point at a menu: two would bar each other's buttons.</summary>
    void PointAtMenu(Vector3 head)
    {
        float pitch = Math.Clamp(_pitch + _pointer.Y, -SteepestView, SteepestView), yaw = _yaw + _pointer.X;
        foreach (var hand in _hands)
        {
            if (hand == MenuHand) hand.Aim(head, pitch, yaw, DistanceAlong(head, Maths.Euler(pitch, yaw, 0).Forward(), _menuLayers));
            else if (!hand.Reach(head)) hand.Idle(head - Vector3.UnitY * HangsLower, _yaw);
        }
    }

    /// <summary>How far the nearest thing lies; what a hand holds doesn't count.</summary>
    float DistanceAlong(Vector3 head, Vector3 way, int mask)
    {
        if (Devices.Space is not { } space) return Farthest;
        var eye = Devices.ToWorld(head);
        var count = Physics.RayAll(eye, space.Transform.DirectionToWorld(way), Farthest, _hits, mask);
        var distance = Farthest;
        for (var i = 0; i < count; i++)
            if (_hits[i].Distance < distance && !IsHeld(_hits[i].Collider!)) distance = _hits[i].Distance;
        return MathF.Max(distance, Nearest);
    }

    bool IsHeld(Collider it)
    {
        foreach (var hand in _hands)
            if (hand.Held is { } held && it.Transform.IsBelow(held.Transform)) return true;
        return false;
    }

    bool AreGiven => _hands[0].IsGiven || _hands[1].IsGiven;

    /// <summary>What a key does once. In a menu nobody would see it happen.</summary>
    void Press()
    {
        if (_isInMenu)
        {
            _reel = 0;
            return;
        }
        if (controls.Down(Deed.Nod) || controls.Down(Deed.Shake)) _sign.Start(controls.Down(Deed.Nod));
        if (controls.Down(Deed.PutDown)) _carries = !_carries;
        if (controls.Down(Deed.TakeHand)) TakeHand();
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
        Player.Instance.LeftHandDevice.Answer(answer);
        Player.Instance.RightHandDevice.Answer(answer);
    }

    /// <summary>In menus a gamepad's first two buttons choose and go back, as everywhere.</summary>
    bool HeldInMenu(KeyCode button) => _isInMenu && controls.Held(button);

    HandInput InputOf(DeskHand hand)
    {
        var isRight = hand.Hand == Const.LeftOrRight.Right;
        var pulls = hand.Held != null || isRight && _hands[0].Held == null;
        var stick = hand.Hand == VRInput.MoveController ? MoveStick : new Vector2(controls.Axis(Deed.TurnLeft, Deed.TurnRight), 0);
        // Whoever warps faces as the hand does. It points a little inwards, and the stick makes up for that.
        if (IsWarping(hand)) stick = Vector2.Transform(stick, Matrix3x2.CreateRotation((hand.Pose.Rotation.Yaw() - _yaw) * Maths.Rad));

        var held = None;
        // Each has its button; one that is alone answers to both.
        if ((isRight || IsAlone(hand)) && controls.Held(Deed.RightTrigger)) held |= Trigger;
        if ((!isRight || IsAlone(hand)) && controls.Held(Deed.LeftTrigger)) held |= Trigger;
        if (hand == MenuHand && HeldInMenu(KeyCode.PadSouth)) held |= Trigger;
        if (hand.Grips(_carries)) held |= Grip;
        if (pulls && (controls.Held(Deed.Pull) || _reel < 0)) held |= One;
        if (pulls && (controls.Held(Deed.Push) || _reel > 0)) held |= Two;
        if (hand.Hand == VRInput.MoveController && controls.Held(Deed.Stick)) held |= Stick;
        if (!isRight && (controls.Held(Deed.Menu) || HeldInMenu(KeyCode.PadEast))) held |= Start;
        return new HandInput(hand.Pose, held, Trigger | (stick == Vector2.Zero ? None : Stick), stick);
    }
}
