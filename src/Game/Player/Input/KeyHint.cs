namespace Game;

/// <summary>
/// Shows new players the key for the next useful action. Each hint disappears once its action was performed, and gives way to what the
/// partner says.
/// </summary>
[Runs(Late = ScreenTexts.Order + 1)]
public sealed class KeyHint : Component
{
    /// <summary>
    /// The hints in order of priority. Each has a caption of the same name. First come the reasons for a press in vain, up to
    /// <see cref="LastRefusal"/>.
    /// </summary>
    enum Lesson
    {
        None, HandTooFar, NoWay, HandSoon, SetDown, LightWound, NoHand, PadEmpty, NeedsPartner, ChargerEmpty, BeatFirst, CarriesAlready,
        BehindLattice, TooFar, HandFull, SceneRuns, PullFree, TearLoose, Swing, Heavy, Answer, TakeHand, Cure, TakeUp, OtherHand, Pull,
        Shoot, Catch, Take, Walk, Warp, LeftHand, Health, Menu,
    }

    const Lesson LastRefusal = Lesson.SceneRuns;

    /// <summary>How long a hint must be due before it replaces the current one, so that a passing glance changes nothing.</summary>
    const float SwitchDelaySeconds = 0.4f;

    /// <summary>How long a hint that only informs stays up.</summary>
    const float InformingSeconds = 6;

    /// <summary>The maximum distance to the partner's offered hand.</summary>
    const float HandReachMetres = 1.4f;

    /// <summary>The magnet motion and the angle at which a player has understood tearing and swinging.</summary>
    const float FirmTug = 10, FullSwingDegrees = 30;

    /// <summary>An object that is let go sooner was clicked by somebody who doesn't know that the button must be held.</summary>
    const float MinCarrySeconds = 0.6f;

    const float EyeDistance = 0.52f;

    static readonly Lesson[] Lessons = Enum.GetValues<Lesson>();

    static readonly ScreenText Terms = new() { IsStanding = true, IsHint = true };
    static readonly ScreenText OfferTerms = Terms with { Level = ScreenText.Urgency.Prompt };
    static readonly ScreenText RescueTerms = Terms with { Level = ScreenText.Urgency.Rescue };
    static readonly ScreenText SceneTerms = OfferTerms with { IsHint = false, When = VRInput.GetEventSkipEnabled };

    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    /// <summary>In metres.</summary>
    public float _PlateHeight;

    readonly HashSet<Lesson> _learned = [];
    Lesson _shown;
    float _nextDueSeconds, _shownSeconds, _carriedSeconds;
    bool _hasOnlyClicked, _hadSpirit;

    CaptionWording _wording;

    protected override void LateStep()
    {
        var player = Player.Instance;
        var hasSpirit = HasSpirit(player);
        WatchCarrying(player.IsGrabbing(null));
        foreach (var lesson in Lessons)
            if (IsDone(lesson, player, hasSpirit)) _learned.Add(lesson);
        _hadSpirit = hasSpirit;

        var next = Next(player);
        _nextDueSeconds = next == _shown ? 0 : _nextDueSeconds + Clock.RealDelta;
        if (next != _shown && (_nextDueSeconds >= SwitchDelaySeconds || _learned.Contains(_shown))) Show(next);

        var isUp = _shown != Lesson.None && TryStayUp();
        _Plate.SetActive(isUp && !ScreenTexts.IsCovered);
        if (!isUp) return;
        _shownSeconds += Clock.Delta;
        var onlyInforms = _shown is Lesson.Heavy or Lesson.LeftHand or Lesson.Health or Lesson.Menu;
        if (onlyInforms && _shownSeconds > InformingSeconds) _learned.Add(_shown);
        if (_wording != LanguageManager.Instance.Wording) UpdateText();

        var eyes = player.FaceTransform!;
        _Plate.Transform.SetPose(eyes.PointToWorld(ScreenPlace.Offset(EyeDistance, _PlateHeight)), eyes.Rotation);
    }

    void WatchCarrying(bool isCarrying)
    {
        if (isCarrying) _carriedSeconds += Clock.Delta;
        else if (_carriedSeconds > 0)
        {
            _hasOnlyClicked = _carriedSeconds < MinCarrySeconds;
            _carriedSeconds = 0;
        }
    }

    protected override void OnDisable() => ScreenTexts.InstanceOrNull?.Remove(this);

    void Show(Lesson lesson)
    {
        ScreenTexts.Instance.Remove(this);
        _shown = lesson;
        _nextDueSeconds = _shownSeconds = 0;
        if (lesson != Lesson.None) UpdateText();
    }

    /// <summary>A hint that had to give way comes back as soon as it may, and need not be read again.</summary>
    bool TryStayUp()
    {
        if (ScreenTexts.Instance.IsUp(this)) return true;
        var unreadSeconds = ScreenTexts.ReadingSeconds(_Text.Text) - _shownSeconds;
        var terms = _shown switch
        {
            Lesson.SceneRuns => SceneTerms,
            Lesson.PullFree => RescueTerms,
            Lesson.TakeHand or Lesson.Cure or (> Lesson.None and <= LastRefusal) when unreadSeconds > 0 => OfferTerms,
            _ => Terms,
        };
        return ScreenTexts.Instance.TryShow(this, terms, unreadSeconds);
    }

    void UpdateText()
    {
        _wording = LanguageManager.Instance.Wording;
        LanguageManager.Instance.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
        // The gauge is out of view while its device is put down.
        var health = GameManager.Instance.GameHealth;
        _Text.Text = LanguageManager.Instance.GetCaption($"Hint.Text.{_shown}")
            .Replace("{Health}", $"{MathF.Ceiling(100 * health.CurrentHitPoint / health.MaxHitPoint)}");
    }

    Lesson Next(Player player)
    {
        if (GameManager.Instance.IsLoading) return Lesson.None;
        foreach (var lesson in Lessons)
            if (!_learned.Contains(lesson) && IsDue(lesson, player)) return lesson;
        return Lesson.None;
    }

    bool IsDue(Lesson lesson, Player player)
    {
        if (player.CurrentHandType != Player.HandType.HandDevice) return false;

        HandDevice left = player.LeftHandDevice, right = player.RightHandDevice;
        var target = right.Pointer.CurrentPointable.Alive();
        return lesson switch
        {
            Lesson.HandTooFar => IsHandRefused && IsHandWanted && !DesktopPlayer.IsNearPartner,
            Lesson.NoWay => IsHandRefused && IsHandWanted && !WayToPartner.Exists,
            Lesson.HandSoon => IsHandRefused && IsHandSoon,
            Lesson.SetDown => IsHandRefused && Partner.Instance is { JoinHandCure.NeedsCure: true, Fetters.IsMountedPartner: true },
            Lesson.LightWound => IsHandRefused && Partner.Instance.GameHealth is { IsHealthy: true, IsFullHealth: false },
            Lesson.NoHand => IsHandRefused,
            Lesson.PadEmpty => IsRefused(ClickRefusal.PadEmpty),
            Lesson.NeedsPartner => IsRefused(ClickRefusal.NeedsPartner),
            Lesson.ChargerEmpty => IsRefused(ClickRefusal.ChargerEmpty),
            Lesson.BeatFirst => IsRefused(ClickRefusal.BeatFirst),
            Lesson.CarriesAlready => IsRefused(ClickRefusal.CarriesAlready),
            Lesson.BehindLattice => IsRefused(ClickRefusal.BehindLattice),
            Lesson.TooFar => IsRefused(ClickRefusal.TooFar),
            Lesson.HandFull => IsRefused(ClickRefusal.HandFull),
            Lesson.SceneRuns => IsRefused(ClickRefusal.SceneRuns),
            Lesson.PullFree =>
                Partner.Instance.AI.CurrentCommand is PartnerCommandAbsorption && Partner.Instance.Fetters.Grabbable.IsEnabled,
            Lesson.TearLoose => TugAssist.IsAnyActive,
            Lesson.Swing => HeldPendulum(player) != null,
            Lesson.Heavy => left.Magnet.IsHeldDown || right.Magnet.IsHeldDown,
            Lesson.Answer => Partner.Instance.AI.CurrentCommand is PartnerCommandDialog { IsOpen: true },
            Lesson.TakeHand => IsWaitingFor(Partner.WaitHoldHandTagHash) && IsHandOffered(right),
            Lesson.Cure => IsWaitingFor(Partner.WaitJoinHandTagHash),
            Lesson.TakeUp =>
                !left.IsHoldingDevice && !right.IsHoldingDevice && right.Has(HandDevice.Functions.HoldDevice) && !IsHandOffered(right)
                && !IsHandGiven,
            Lesson.OtherHand => right.HoldSpirit != null && left.HoldSpirit == null && target is Grabbable,
            Lesson.Catch when _hasOnlyClicked => target is Grabbable,
            _ when HasFinishedMap || Partner.Instance.JoinHandCure.IsCuring => false,
            Lesson.Pull => player.IsGrabbing(null),
            Lesson.Shoot => right is { HoldSpirit: not null, IsHoldingDevice: true } && target is not Charger,
            Lesson.Catch => target is Grabbable,
            Lesson.Take => target is Charger,
            Lesson.Walk => player.AllowMove && player.MoveMode == PlayerOptions.MoveMode.FreeMove,
            Lesson.Warp => player.AllowMove && player.MoveMode == PlayerOptions.MoveMode.WarpMove,
            Lesson.LeftHand => _learned.Contains(Lesson.Shoot) && player.AllowMove,
            Lesson.Health => _learned.Contains(Lesson.LeftHand) && player.AllowMove,
            Lesson.Menu => _learned.Contains(Lesson.Pull) && player.IsPlayerOptionEnabled && player.AllowMove,
            _ => false,
        };
    }

    bool IsDone(Lesson lesson, Player player, bool hasSpirit) => lesson switch
    {
        Lesson.OtherHand => player.LeftHandDevice.HoldGrabbable != null,
        Lesson.TearLoose => TugAssist.Of(Held(player)) != null && Held(player)!.CurrentMagnetMotionVector.Length() > FirmTug,
        Lesson.Swing => HeldPendulum(player)?.Angle > FullSwingDegrees,
        Lesson.Menu => player._PlayerOption.IsOpen(),
        Lesson.Catch => _carriedSeconds >= MinCarrySeconds,
        Lesson.Pull => player.IsGrabbing(null) && (IsPressed(Const.LeftOrRight.Left) || IsPressed(Const.LeftOrRight.Right)),
        Lesson.Take => hasSpirit,
        Lesson.Shoot => _hadSpirit && !hasSpirit,
        Lesson.Walk => player.IsMoving && player.MoveMode == PlayerOptions.MoveMode.FreeMove,
        Lesson.Warp => player.IsMoving && player.MoveMode == PlayerOptions.MoveMode.WarpMove,
        _ => false,
    };

    static bool IsHandRefused => Devices.Source is DesktopPlayer { IsHandRefused: true };

    /// <summary>The key has been pressed, and a hand is on its way to the partner's.</summary>
    static bool IsHandGiven => Devices.Source is DesktopPlayer { IsAnyHandGiven: true };

    /// <summary>The partner offers a hand, or would if the player were with her.</summary>
    static bool IsHandWanted =>
        Partner.Instance.GetOfferedHand(Const.LeftOrRight.Right) != null || Partner.Instance.JoinHandCure.IsDue;

    /// <summary>She still has to get up from the fetters or to turn, and will then offer a hand, or both to heal.</summary>
    static bool IsHandSoon
    {
        get
        {
            var partner = Partner.Instance;
            if (partner.JoinHandCure.IsDue || IsOffer(partner.AI.CurrentCommand)) return true;
            foreach (var chain in partner.AI.CommandQueue)
                if (IsOffer(chain.FirstCommand)) return true;
            return false;

            static bool IsOffer(PartnerCommand? command) => command is PartnerCommandHoldHand { CanHoldHand: true };
        }
    }

    static bool IsRefused(ClickRefusal reason)
    {
        foreach (var hand in Player.Instance.Hands)
            if (hand._ControlAction!.Refusal == reason) return true;
        return false;
    }

    /// <summary>Her offers are never "learned": they name their key every time.</summary>
    static bool IsWaitingFor(int offerTag) =>
        Partner.Instance.IsTaggedMotion(offerTag, acceptInTransition: false)
        && !IsHandGiven && Partner.Instance is { IsHoldingHand: false, IsJoiningHand: false }
        && Partner.Instance.AI.CurrentCommand is not PartnerCommandHoldHand { CanHoldHand: false };

    /// <summary>Also suppresses the take-up hint, since reaching for the partner puts the devices down.</summary>
    static bool IsHandOffered(HandDevice right) => Partner.Instance.GetOfferedHand(Const.LeftOrRight.Right).Alive() is { } partnerHand
        && Vector3.Distance(partnerHand.Position, right._Shown.Position) < HandReachMetres;

    /// <summary>Players who have finished a map get no more gameplay hints.</summary>
    static bool HasFinishedMap => SaveDataManager.Instance.GetCurrentUserData() is { MapRecords.Count: > 0 };

    static Grabbable? Held(Player player) => player.RightHandDevice.HoldGrabbable.Alive() ?? player.LeftHandDevice.HoldGrabbable.Alive();
    static Pendulum? HeldPendulum(Player player) => Held(player)?.Get<Pendulum>();
    static bool HasSpirit(Player player) => player.LeftHandDevice.HoldSpirit != null || player.RightHandDevice.HoldSpirit != null;
    static bool IsPressed(Const.LeftOrRight hand) => VRInput.GetButtonOne(hand) || VRInput.GetButtonTwo(hand);
}
