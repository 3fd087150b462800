namespace Game;

/// <summary>Tells a newcomer, beside the hand, which key does what comes next. Each line is gone for good once that was done.</summary>
[Runs(Late = 110)]
public sealed class KeyHint : Component
{
    /// <summary>What there is to learn; what comes first is told first. Each has a caption of its name.</summary>
    enum Lesson { None, Select, TakeUp, Pull, Shoot, Catch, Take, Walk, Warp, TakeHand }

    /// <summary>Seconds for which something must be the next to do, so that a glance in passing changes nothing.</summary>
    const float Patience = 0.4f;

    /// <summary>So near, in metres, must the partner's hand be.</summary>
    const float HandReach = 1.5f;

    /// <summary>From the right hand, seen by the eyes: between both hands, where it hides nothing.</summary>
    static readonly Vector3 Place = new(-0.25f, 0.03f, 0);

    static readonly Lesson[] Lessons = Enum.GetValues<Lesson>();

    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    readonly HashSet<Lesson> _known = [];
    Lesson _shown;
    float _time;
    bool _hadSpirit, _namesPad;

    protected override void LateStep()
    {
        var player = Player.Instance;
        var hasSpirit = HasSpirit(player);
        foreach (var lesson in Lessons)
            if (IsDone(lesson, player, hasSpirit)) _known.Add(lesson);
        _hadSpirit = hasSpirit;

        var next = Next(player);
        _time = next == _shown ? 0 : _time + Clock.RealDelta;
        if (next != _shown && (_time >= Patience || _known.Contains(_shown))) Show(next);
        if (_shown == Lesson.None) return;
        if (_namesPad != KeyNames.AreOfPad) Write();

        var eyes = player.FaceTransform!;
        var place = Transform.Position + eyes.DirectionToWorld(Place);
        _Plate.Transform.SetPose(place, Maths.LookRotation(place - eyes.Position, eyes.Up));
    }

    void Show(Lesson lesson)
    {
        _shown = lesson;
        _time = 0;
        _Plate.SetActive(lesson != Lesson.None);
        if (lesson != Lesson.None) Write();
    }

    void Write()
    {
        _namesPad = KeyNames.AreOfPad;
        LanguageManager.Instance.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
        _Text.Text = LanguageManager.Instance.GetCaption($"Hint.Text.{_shown}");
    }

    Lesson Next(Player player)
    {
        if (GameManager.Instance.IsLoading) return Lesson.None;
        foreach (var lesson in Lessons)
            if (!_known.Contains(lesson) && IsDue(lesson, player)) return lesson;
        return Lesson.None;
    }

    static bool IsDue(Lesson lesson, Player player)
    {
        if (player.CurrentHandType != Player.HandType.HandDevice)
            return lesson == Lesson.Select && player.CurrentHandType == Player.HandType.MenuHand && !player._PlayerOption.IsOpen();

        HandDevice left = player.LeftHandDevice, right = player.RightHandDevice;
        var target = right._ControlAction!.CurrentPointable.Alive();
        return lesson switch
        {
            Lesson.TakeUp => !left.IsHoldingDevice && !right.IsHoldingDevice && right.Has(HandDevice.Functions.HoldDevice) && !IsHandOffered(right),
            _ when HasFinishedMap => false,
            Lesson.Pull => player.IsGrabbing(null),
            Lesson.Shoot => right.HoldSpirit != null && target is not Charger,
            Lesson.Catch => target is Grabbable,
            Lesson.Take => target is Charger,
            Lesson.Walk => player.AllowMove && player.MoveMode == PlayerOptions.MoveMode.FreeMove,
            Lesson.Warp => player.AllowMove && player.MoveMode == PlayerOptions.MoveMode.WarpMove,
            Lesson.TakeHand => IsHandOffered(right),
            _ => false,
        };
    }

    bool IsDone(Lesson lesson, Player player, bool hasSpirit) => lesson switch
    {
        Lesson.Select => player._MenuRightHand.Pointer.IsActivePointing && VRInput.GetTriggerDown(Const.LeftOrRight.Right),
        Lesson.Catch => player.IsGrabbing(null),
        Lesson.Pull => player.IsGrabbing(null) && (IsPressed(Const.LeftOrRight.Left) || IsPressed(Const.LeftOrRight.Right)),
        Lesson.Take => hasSpirit,
        Lesson.Shoot => _hadSpirit && !hasSpirit,
        Lesson.Walk => player.IsMoving && player.MoveMode == PlayerOptions.MoveMode.FreeMove,
        Lesson.Warp => player.IsMoving && player.MoveMode == PlayerOptions.MoveMode.WarpMove,
        Lesson.TakeHand => player.IsHoldingHand(),
        _ => false,
    };

    /// <summary>Whoever reaches for the partner has put the devices down on the way.</summary>
    static bool IsHandOffered(HandDevice right) => Partner.Instance.GetOfferedHand(Const.LeftOrRight.Right).Alive() is { } hers
        && Vector3.Distance(hers.Position, right.Transform.Position) < HandReach;

    /// <summary>Who has brought a map to its end needs no lessons.</summary>
    static bool HasFinishedMap => SaveDataManager.Instance.GetCurrentUserData() is { MapRecords.Count: > 0 };

    static bool HasSpirit(Player player) => player.LeftHandDevice.HoldSpirit != null || player.RightHandDevice.HoldSpirit != null;
    static bool IsPressed(Const.LeftOrRight hand) => VRInput.GetButtonOne(hand) || VRInput.GetButtonTwo(hand);
}
