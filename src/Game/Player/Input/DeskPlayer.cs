namespace Game;

/// <summary>
/// A player at a desk, in place of one with a headset: the mouse turns the head, and both hands point at what lies in the middle of the view.
/// In menus the view rests, and the right hand points at a place that the mouse moves.
/// </summary>
public sealed partial class DeskPlayer(Controls controls) : IDeviceSource
{
    /// <summary>Degrees for each count of the mouse, and (yaw, pitch) for each second with the gamepad's stick held fully.</summary>
    const float MouseTurn = 0.09f;
    static readonly Vector2 StickTurn = new(200, 130);

    const float SteepestView = 85;

    /// <summary>How quickly the view finds a menu that has opened, as a rate for each second.</summary>
    const float LookUp = 12;

    /// <summary>How far the pointer of a menu leaves the middle of the view before the view turns, in degrees.</summary>
    static readonly Vector2 PointerRoom = new(30, 18);

    /// <summary>Metres for each count of the mouse, the room to lean and step in, and how quickly walking straightens the player up.</summary>
    const float MouseLean = 0.0015f, LeanRoom = 0.9f, Straighten = 1.5f;

    /// <summary>At the desk nobody feels a wall with the head, so leaning stops in front of it, in metres.</summary>
    const float HeadRoom = 0.2f;

    /// <summary>The middle of the palm, seen from the device that the hand holds.</summary>
    public static readonly Vector3 Palm = new(0, -0.055f, -0.005f);

    readonly DeskHand[] _hands = [new(Const.LeftOrRight.Left), new(Const.LeftOrRight.Right)];
    readonly HeadSign _sign = new();
    Vector2 _lean, _pointer;
    float _yaw, _pitch;
    bool _isInMenu, _looksUp;

    /// <summary>Degrees (yaw, pitch) that the mouse has turned the head since the last step.</summary>
    public Vector2 UnseenTurn => _isInMenu || controls.Held(InputAction.Lean) ? Vector2.Zero : controls.MouseAhead * MouseTurn;

    /// <summary>The share of a way that something covers in one step when it follows at a rate for each second.</summary>
    internal static float Share(float rate) => 1 - MathF.Exp(-rate * Clock.RealDelta);

    public DeviceInput Sample()
    {
        controls.Take();
        var wasInMenu = _isInMenu;
        _isInMenu = Player.IsExists && Player.Instance.CurrentHandType == Player.HandType.MenuHand;
        _looksUp |= _isInMenu && !wasInMenu;
        Press();
        Turn();
        Lean();
        _sign.Step();

        var head = new Vector3(_lean.X, Devices.EyeHeight, _lean.Y);
        if (_isInMenu) PointAtMenu(head);
        else PointAhead(head);
        var shown = Maths.Euler(_pitch + _sign.ShownTurn.X, _yaw + _sign.ShownTurn.Y, 0);
        return new DeviceInput(new Pose(head, shown), InputOf(_hands[0]), InputOf(_hands[1]), _sign.Turn);
    }

    public void Recentre()
    {
        _yaw = 0;
        _lean = Vector2.Zero;
        foreach (var hand in _hands) hand.Reset();
    }

    void Turn()
    {
        var stick = controls.RightStick;
        var turn = new Vector2(stick.X, -stick.Y) * stick.Length() * StickTurn * Clock.RealDelta;
        if (!controls.Held(InputAction.Lean)) turn += controls.Mouse * MouseTurn;
        if (_isInMenu)
        {
            var wanted = _pointer + turn;
            _pointer = Vector2.Clamp(wanted, -PointerRoom, PointerRoom);
            turn = wanted - _pointer;
            // Menus stand straight ahead, wherever the player was looking when they opened.
            _looksUp &= turn == Vector2.Zero;
            if (_looksUp) turn.Y = -_pitch * Share(LookUp);
        }
        else
        {
            _pointer = Vector2.Zero;
        }
        _yaw = Maths.Repeat(_yaw + turn.X, 360);
        _pitch = Math.Clamp(_pitch + turn.Y, -SteepestView, SteepestView);
    }

    void Lean()
    {
        if (controls.Held(InputAction.Lean))
        {
            var way = Maths.Euler(0, _yaw, 0).Rotate(new Vector3(controls.Mouse.X, 0, -controls.Mouse.Y) * MouseLean);
            _lean += new Vector2(way.X, way.Z) * FreeShare(way);
            if (_lean.Length() > LeanRoom) _lean *= LeanRoom / _lean.Length();
        }
        else if (MoveStick != Vector2.Zero)
        {
            var back = _lean * Share(Straighten);
            _lean -= back;
            if (Player.IsExists) Player.Instance.MoveByCamera?.MoveRoom(new Vector3(back.X, 0, back.Y));
        }
    }

    /// <summary>The share of a way that the head can take before something stops it. What it is in already, it may leave.</summary>
    float FreeShare(Vector3 way)
    {
        var length = way.Length();
        if (length == 0 || !Player.IsExists || Devices.Space is not { Head: { } head } space) return 1;

        var free = length;
        var count = Physics.SphereAll(head.Position, HeadRoom, space.Transform.DirectionToWorld(way / length), length, _hits,
            Layers.MeetMask(Const.LayerPlayerDiveInControl), source: Player.Instance.DiveInControl.Collider);
        // A hair's breadth stays, or it would be inside the next time.
        for (var i = 0; i < count; i++)
            if (_hits[i].Distance > 0) free = MathF.Min(free, MathF.Max(_hits[i].Distance - 0.001f, 0));
        return free / length;
    }
}
