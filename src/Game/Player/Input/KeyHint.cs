namespace Game;

/// <summary>
/// Shows new players the key for the next useful action. Each hint disappears once its action was performed, and gives way to what the
/// partner says.
/// </summary>
[Runs(Late = LateOrder.Texts + 1)]
public sealed class KeyHint : Component
{
    /// <summary>One hint: a caption, and whether what it says is true now. It is up only as long as that holds.</summary>
    sealed class Row
    {
        readonly Func<bool> _isDue;

        /// <param name="name">The caption's ID, after its prefix.</param>
        public Row(string name, Func<bool> isDue)
        {
            (Name, _isDue) = (name, isDue);
            Text = new ScreenText { When = IsDue, IsStanding = true, IsHint = true };
        }

        public string Name { get; }
        public ScreenText Text { get; private init; }

        /// <summary>The terms once it has been read: it no longer replaces other texts, unless it is a rescue.</summary>
        public ScreenText ReadText =>
            field ??= Text.Level == ScreenText.Urgency.Prompt ? Text with { Level = ScreenText.Urgency.Normal } : Text;

        /// <summary>How urgent it is until it has been read.</summary>
        public ScreenText.Urgency Level { init => Text = Text with { Level = value }; }

        /// <summary>Also shown where advice is out of place, such as in a scene.</summary>
        public bool IsForAnyTime { init => Text = Text with { IsHint = !value }; }

        /// <summary>The player has done what it says, and needn't be told again. Offers and answers are never learned.</summary>
        public Func<bool>? IsLearned { get; init; }

        /// <summary>It names no action, so it has been learned once it was up for a while.</summary>
        public bool OnlyInforms { get; init; }

        public bool IsDue() => Player.Instance.CurrentHandType == Player.HandType.HandDevice && _isDue();
    }

    /// <summary>How long a hint must be due before it replaces the current one, so that a passing glance changes nothing.</summary>
    const float SwitchDelaySeconds = 0.4f;

    /// <summary>How long a hint that only informs stays up.</summary>
    const float InformingSeconds = 6;

    /// <summary>The magnet motion and the angle at which a player has understood tearing and swinging.</summary>
    const float FirmTug = 10, FullSwingDegrees = 22;

    /// <summary>An object that is let go sooner was clicked by somebody who doesn't know that the button must be held.</summary>
    const float MinCarrySeconds = 0.6f;

    const float EyeDistance = 0.52f;

    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    /// <summary>In metres.</summary>
    public float _PlateHeight;

    /// <summary>What the player of <see cref="_slot"/> has learned.</summary>
    readonly HashSet<string> _learned = [];
    UserData? _slot;

    /// <summary>In order of priority: of all that are due, the first is shown.</summary>
    readonly Row[] _rows;

    Row? _shown;
    Pointable? _target;
    float _targetSeenAt, _nextDueSeconds, _shownSeconds, _carriedSeconds;
    bool _hasOnlyClicked, _hadSpirit;

    CaptionWording _wording;

    public KeyHint() => _rows =
    [
        // Why a press did nothing.
        Answer("CurePutOff", static () => Partner.Instance.IsCurePutOff),
        Answer("Captive", static () => IsHandRefused && BossGodCaptive.IsHeld),
        Answer("HandTooFar", static () => IsHandRefused && IsHandWanted && !WayToPartner.IsNear),
        Answer("NoWay", static () => IsHandRefused && IsHandWanted && !WayToPartner.Exists),
        Answer("HandSoon", static () => IsHandRefused && IsHandSoon),
        Answer("EnterRing", static () => IsHandRefused && Partner.Instance.HandStage.Alive() is { IsReadyPlayer: false }),
        Answer("SetDown", static () => IsHandRefused
            && Partner.Instance is { JoinHandCure.NeedsCure: true, Fetters: { IsMountedPartner: true, Grabbable.IsBeingGrabbed: true } }),
        Answer("BringHer", static () => IsHandRefused && Partner.Instance.MissedAt.Alive() != null),
        Answer("LightWound", static () => IsHandRefused && Partner.Instance.GameHealth is { IsHealthy: true, IsFullHealth: false }),
        Answer("CarryHer", static () => IsHandRefused && Partner.Instance.Fetters.Grabbable is { IsEnabled: true, IsBeingGrabbed: false }),
        Answer("NoHand", static () => IsHandRefused),
        Answer("PadEmpty", static () => IsRefused(ClickRefusal.PadEmpty)),
        Answer("NeedsPartner", static () => IsRefused(ClickRefusal.NeedsPartner)),
        Answer("NoLightning", static () => IsRefused(ClickRefusal.NoLightning)),
        Answer("ChargerEmpty", static () => IsRefused(ClickRefusal.ChargerEmpty)),
        Answer("BeatFirst", static () => IsRefused(ClickRefusal.BeatFirst)),
        Answer("CarriesAlready", static () => IsRefused(ClickRefusal.CarriesAlready)),
        Answer("BehindLattice", static () => IsRefused(ClickRefusal.BehindLattice)),
        Answer("TooFar", static () => IsRefused(ClickRefusal.TooFar)),
        Answer("HandFull", static () => IsRefused(ClickRefusal.HandFull)),
        Answer("PressedDown", static () => IsRefused(ClickRefusal.PressedDown)),
        new("SceneRuns", static () => IsRefused(ClickRefusal.SceneRuns) && VRInput.GetEventSkipEnabled())
            { Level = ScreenText.Urgency.Prompt, IsForAnyTime = true },

        new("TakeUp", static () => IsPartnerBeingTaken && IsDeviceDown) { Level = ScreenText.Urgency.Rescue },
        new("PullFree", static () => IsPartnerBeingTaken && !IsDeviceDown) { Level = ScreenText.Urgency.Rescue },
        new("CatchAgain", static () => Partner.Instance.Fetters.IsSinking && !IsDeviceDown) { Level = ScreenText.Urgency.Rescue },
        Answer("TakeUp", static () => MayTakeUp && Devices.Source is DesktopPlayer { HasClickedWithoutDevices: true }),
        new("TearLoose", static () => TugAssist.IsAnyActive && !IsDeviceDown)
            { IsLearned = static () => TugAssist.Of(Held) != null && Held!.CurrentMagnetMotionVector.Length() > FirmTug },
        new("Swing", static () => HeldPendulum != null) { IsLearned = static () => HeldPendulum?.Angle > FullSwingDegrees },
        new("Heavy", static () => Left.Magnet.IsHeldDown || Right.Magnet.IsHeldDown),

        new("FaceHer", static () => IsAnswerDue && !Player.Instance.HeadGesture!.IsFacingTarget),
        new("Answer", static () => IsAnswerDue),
        new("TakeHand", static () => IsWaitingFor(Partner.WaitHoldHandTagHash)) { Level = ScreenText.Urgency.Prompt },
        // She also asks to be healed after a boss's death, when there is no other advice.
        new("Cure", static () => IsWaitingFor(Partner.WaitJoinHandTagHash) && !EventSpotManager.IsSceneRunning) { IsForAnyTime = true },
        new("CureCarried", static () => Partner.Instance is
        {
            JoinHandCure: { Enabled: true, NeedsCure: true, _CallVoices.IsTimely: true },
            Fetters: { IsMountedPartner: true, Grabbable.IsBeingGrabbed: true },
        }),
        new("TakeUp", static () => MayTakeUp),
        new("BringHer", static () => Partner.Instance.MissedAt.Alive() is { IsReminderDue: true } && !Partner.Instance.IsInEarshot),

        new("OtherHand", () => Right.HoldSpirit != null && Left.HoldSpirit == null && _target is Grabbable)
            { IsLearned = static () => Left.HoldGrabbable != null },
        new("Catch", () => _hasOnlyClicked && _target is Grabbable) { IsLearned = HasCarried },
        new("Pull", static () => IsNew && Player.Instance.IsGrabbing(null))
        {
            IsLearned = static () =>
                Player.Instance.IsGrabbing(null) && (IsPressed(Const.LeftOrRight.Left) || IsPressed(Const.LeftOrRight.Right)),
        },
        new("Shoot", () => IsNew && Right is { HoldSpirit: not null, IsHoldingDevice: true } && _target is not Charger)
            { IsLearned = () => _hadSpirit && !HasSpirit },
        new("Catch", () => IsNew && _target is Grabbable) { IsLearned = HasCarried },
        new("Take", () => IsNew && _target is Charger) { IsLearned = static () => HasSpirit },
        new("Walk", static () => IsNew && CanMoveBy(PlayerOptions.MoveMode.FreeMove))
            { IsLearned = static () => IsMovingBy(PlayerOptions.MoveMode.FreeMove) },
        new("Warp", static () => IsNew && CanMoveBy(PlayerOptions.MoveMode.WarpMove))
            { IsLearned = static () => IsMovingBy(PlayerOptions.MoveMode.WarpMove) },
        new("LeftHand", () => IsNew && _learned.Contains("Shoot") && Player.Instance.AllowMove) { OnlyInforms = true },
        new("Health", () => IsNew && _learned.Contains("LeftHand") && Player.Instance.AllowMove) { OnlyInforms = true },
        new("Menu", () => IsNew && _learned.Contains("Pull") && Player.Instance is { IsPlayerOptionEnabled: true, AllowMove: true })
            { OnlyInforms = true, IsLearned = static () => Player.Instance._PlayerOption.IsOpen() },
    ];

    protected override void LateStep()
    {
        WatchSlot();
        WatchTarget();
        WatchCarrying(Player.Instance.IsGrabbing(null));
        foreach (var row in _rows)
            if (row.IsLearned?.Invoke() == true) _learned.Add(row.Name);
        _hadSpirit = HasSpirit;

        var next = Next();
        _nextDueSeconds = next == _shown ? 0 : _nextDueSeconds + Clock.RealDelta;
        if (next != _shown && (_nextDueSeconds >= SwitchDelaySeconds || IsOver(_shown))) Show(next);

        var isUp = _shown != null && TryStayUp(_shown);
        _Plate.SetActive(isUp && !ScreenTexts.IsCovered);
        if (!isUp) return;
        _shownSeconds += Clock.Delta;
        if (_shown!.OnlyInforms && _shownSeconds > InformingSeconds) _learned.Add(_shown.Name);
        if (_wording != LanguageManager.Instance.Wording) UpdateText(_shown);

        var eyes = Player.Instance.FaceTransform!;
        _Plate.Transform.SetPose(eyes.PointToWorld(ScreenPlace.Offset(EyeDistance, _PlateHeight)), eyes.Rotation);
    }

    bool IsOver(Row? row) => row != null && (_learned.Contains(row.Name) || !row.IsDue());

    /// <summary>Another saved game may be another player's. Test maps belong to none.</summary>
    void WatchSlot()
    {
        if (SaveDataManager.Instance.GetCurrentUserData() is not { } slot || slot == _slot) return;
        _slot = slot;
        _learned.Clear();
        _hasOnlyClicked = false;
    }

    /// <summary>What the right hand points at. It stays the target for a moment longer, so that an unsteady aim changes nothing.</summary>
    void WatchTarget()
    {
        if (Right.Pointer.CurrentPointable.Alive() is { } target) (_target, _targetSeenAt) = (target, Clock.Now);
        else if (_target.Alive() == null || Clock.Now > _targetSeenAt + SwitchDelaySeconds) _target = null;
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

    bool HasCarried() => _carriedSeconds >= MinCarrySeconds;

    protected override void OnDisable() => ScreenTexts.InstanceOrNull?.Remove(this);

    void Show(Row? row)
    {
        ScreenTexts.Instance.Remove(this);
        _shown = row;
        _nextDueSeconds = _shownSeconds = 0;
        if (row != null) UpdateText(row);
    }

    /// <summary>A hint that had to give way comes back as soon as it may, and need not be read again.</summary>
    bool TryStayUp(Row row)
    {
        if (ScreenTexts.Instance.IsUp(this)) return true;
        var unreadSeconds = ScreenTexts.ReadingSeconds(_Text.Text) - _shownSeconds;
        return ScreenTexts.Instance.TryShow(this, unreadSeconds > 0 ? row.Text : row.ReadText, unreadSeconds);
    }

    void UpdateText(Row row)
    {
        _wording = LanguageManager.Instance.Wording;
        LanguageManager.Instance.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
        // The gauge is out of view while its device is put down.
        var health = GameManager.Instance.GameHealth;
        _Text.Text = LanguageManager.Instance.GetCaption($"Hint.Text.{row.Name}")
            .Replace("{Health}", $"{MathF.Ceiling(100 * health.CurrentHitPoint / health.MaxHitPoint)}")
            .Replace("{Question}", Question);
    }

    Row? Next()
    {
        if (GameManager.Instance.IsLoading) return null;
        foreach (var row in _rows)
            if (!_learned.Contains(row.Name) && row.IsDue()) return row;
        return null;
    }

    static Row Answer(string name, Func<bool> isDue) => new(name, isDue) { Level = ScreenText.Urgency.Prompt };

    static HandDevice Left => Player.Instance.LeftHandDevice;
    static HandDevice Right => Player.Instance.RightHandDevice;

    /// <summary>Players who have finished a map know how to play, and nobody needs to be told while he heals her.</summary>
    static bool IsNew =>
        SaveDataManager.Instance.GetCurrentUserData() is not { MapRecords.Count: > 0 } && !Partner.Instance.JoinHandCure.IsCuring;

    static bool IsAnswerDue => Partner.Instance.AI.CurrentCommand is PartnerCommandDialog { IsOpen: true };

    /// <summary>What the partner asks. Its subtitle is soon gone, while she waits for as long as it takes.</summary>
    static string Question =>
        Partner.Instance.AI.CurrentCommand is PartnerCommandDialog { VoicePlayListSO.List: [{ Requests: [.., { SoundId: { } id }] }, ..] }
            && SubtitleManager.Instance.TryGet(id, out var text) ? text : "";

    /// <summary>The dark ball has her, and the player can still pull her out.</summary>
    static bool IsPartnerBeingTaken =>
        Partner.Instance.AI.CurrentCommand is PartnerCommandAbsorption && Partner.Instance.Fetters.Grabbable.IsEnabled;

    static bool IsDeviceDown => !Left.IsHoldingDevice && !Right.IsHoldingDevice;

    static bool MayTakeUp => IsDeviceDown && Right.Has(HandDevice.Functions.HoldDevice) && !IsHandOffered && !IsHandGiven;

    /// <summary>While she is being taken, how to pull her free matters more than why she offers no hand.</summary>
    static bool IsHandRefused => Devices.Source is DesktopPlayer { IsHandRefused: true } && !IsPartnerBeingTaken;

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
            if (partner.JoinHandCure.IsDue || IsGettingOffToHeal(partner) || IsOffer(partner.AI.CurrentCommand)) return true;
            foreach (var chain in partner.AI.CommandQueue)
                if (IsOffer(chain.FirstCommand)) return true;
            return false;

            static bool IsGettingOffToHeal(Partner partner) => partner is
            {
                JoinHandCure: { Enabled: true, NeedsCure: true },
                Fetters: { IsMountedPartner: true, MayDismount: true, IsBeingAbsorbed: false, Grabbable.IsBeingGrabbed: false },
            };
            static bool IsOffer(PartnerCommand? command) => command is PartnerCommandHoldHand { CanHoldHand: true };
        }
    }

    static bool IsRefused(ClickRefusal reason)
    {
        foreach (var hand in Player.Instance.Hands)
            if (hand._ControlAction!.Refusal == reason) return true;
        return false;
    }

    /// <summary>She holds out her hand, and the key would take it. Offers are never "learned": they name their key every time.</summary>
    static bool IsWaitingFor(int offerTag) =>
        Partner.Instance.IsTaggedMotion(offerTag, acceptInTransition: false) && IsHandOffered
        && !IsHandGiven && Partner.Instance is { IsHoldingHand: false, IsJoiningHand: false }
        && Partner.Instance.AI.CurrentCommand is not PartnerCommandHoldHand { CanHoldHand: false };

    /// <summary>Also suppresses the take-up hint, since reaching for the partner puts the devices down.</summary>
    static bool IsHandOffered => Devices.Source is DesktopPlayer { IsAnyHandOffered: true };

    static Grabbable? Held => Right.HoldGrabbable.Alive() ?? Left.HoldGrabbable.Alive();
    static Pendulum? HeldPendulum => Held?.Get<Pendulum>();
    static bool HasSpirit => Left.HoldSpirit != null || Right.HoldSpirit != null;
    static bool CanMoveBy(PlayerOptions.MoveMode mode) => Player.Instance.AllowMove && Player.Instance.MoveMode == mode;
    static bool IsMovingBy(PlayerOptions.MoveMode mode) => Player.Instance.IsMoving && Player.Instance.MoveMode == mode;
    static bool IsPressed(Const.LeftOrRight hand) => VRInput.GetButtonOne(hand) || VRInput.GetButtonTwo(hand);
}
