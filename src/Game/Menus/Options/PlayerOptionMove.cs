/*
 * Movement, turning, posture and input settings are kept as working copies, which Load fills from
 * a SystemData and Apply writes to one. Clicks go through Edit, which changes a copy, redraws the
 * widgets through Show and marks the window dirty, even if the value ends up the same. Two
 * settings differ from their stored form: the height is an index of steps, and the forward
 * direction is split into a base and a flag. Initialize has to come before any click, because it
 * loads the copies. Apply changes only the object it is given and does not save it.
 */
using static Game.MenuWidgets;
using static Game.PlayerOptions;

namespace Game;

/// <summary>Locomotion, turning, comfort and play style. It edits working copies until the option menu applies them.</summary>
public sealed class PlayerOptionMove : PlayerOptionWindow
{
    /// <summary>
    /// One half of the stored ForwardDirection; the other half is PlayerFixDirectionOnMove.
    /// </summary>
    public enum MoveDirectionBase { Hand, Head }

    const int PlayerSmoothTurnSpeedStepValue = 10;

    public VRUIButton _FreeMoveModeButton = null!, _WarpMoveModeButton = null!;
    public VRUIButton _HandDirectionButton = null!, _HeadDirectionButton = null!;
    public VRUIButton _FixDirectionOnMoveButtonOn = null!, _FixDirectionOnMoveButtonOff = null!;
    public VRUIButton _MoveSicknessEffectButtonOn = null!, _MoveSicknessEffectButtonOff = null!;
    public VRUIButton _SnapEffectToggleOn = null!, _SnapEffectToggleOff = null!;
    public VRUIButton _SlowMoveSpeedButton = null!, _NormalMoveSpeedButton = null!;
    public VRUIButton _SnapTurnButton = null!, _SmoothTurnButton = null!;
    public VRUIButton _TurnSpeedDownButton = null!, _TurnSpeedUpButton = null!;
    public TextMesh _TurnSpeedValue = null!;
    public VRUIButton _PlayStyleSittingButton = null!, _PlayStyleStandingButton = null!;
    public VRUIButton _PlayerHeightDownButton = null!, _PlayerHeightUpButton = null!;
    public Renderer[] _HeightMeters = [];
    public Texture _HeightOffTexture = Texture.White, _HeightOnTexture = Texture.White;
    public VRUIButton _InputLeftButton = null!, _InputRightButton = null!;
    public SceneObject _HoldToGripUIRoot = null!;
    public VRUIButton _HoldToGripToggleOn = null!, _HoldToGripToggleOff = null!;

    public MoveMode PlayerMoveMode { get; private set; }
    public MoveDirectionBase PlayerMoveDirectionBase { get; private set; }
    public bool PlayerFixDirectionOnMove { get; private set; }
    public MoveSpeed PlayerMoveSpeed { get; private set; }
    public TurnMode PlayerTurnMode { get; private set; }
    /// <summary>
    /// The setter clamps, so the click handlers and Load can assign any number. If the level is 4
    /// above the minimum, a step of 10 down lands on the minimum.
    /// </summary>
    public int PlayerSmoothTurnSpeedLevel
    {
        get;
        private set => field = Math.Clamp(value, SmoothTurnSpeedMinLevel, SmoothTurnSpeedMaxLevel);
    }
    public PlayStyle PlayerPlayStyle { get; private set; }
    /// <summary>
    /// Clamped like the turn speed, so a stored height outside the range shows as the nearest end,
    /// and a click at an end changes nothing but the dirty flag.
    /// </summary>
    public int PlayerHeightIndex { get; private set => field = Math.Clamp(value, 0, PlayerHeightIndexMax); }
    public bool EnableMoveSicknessEffect { get; private set; }
    public bool EnableSnapEffect { get; private set; }
    public InputMode PlayerInputMode { get; private set; }
    public bool PlayerHoldToGrip { get; private set; }

    /// <summary>The height offset in centimetres.</summary>
    public int PlayerHeightValue => PlayerHeightMin + PlayerHeightUnit * PlayerHeightIndex;

    static bool IsHoldToGripSupported => VRInput.IsHoldToGripSupported();

    public void Initialize(SystemData systemData)
    {
        ChangeLanguage();
        // The row needs both support and grip buttons to be visible, whereas Load and Apply ask
        // only for support.
        _HoldToGripUIRoot.SetActive(IsHoldToGripSupported && VRInput.HasGripButtons);
        Load(systemData);
        Show();
        IsDirty = false;
    }

    public void SetDefault() => Edit(() =>
    {
        var game = GameManager.Instance;
        // The play style is not reset with the rest: the one selected in the running game is kept,
        // or the saved one if none was selected.
        var style = game.PlayStyleSelected ? game.SelectedPlayStyle : SaveDataManager.Instance.SystemData.PlayerPlayStyle;
        Load(new SystemData { PlayerPlayStyle = style });
    });

    public void Apply(SystemData systemData)
    {
        systemData.PlayerMoveMode = PlayerMoveMode;
        systemData.PlayerMoveDirectionBase = MergeToForwardDirection();
        systemData.PlayerMoveSpeed = PlayerMoveSpeed;
        systemData.PlayerTurnMode = PlayerTurnMode;
        systemData.PlayerSmoothTurnSpeedLevel = PlayerSmoothTurnSpeedLevel;
        systemData.PlayerPlayStyle = PlayerPlayStyle;
        // Written in centimetres, not as an index. A stored height between two steps is therefore
        // replaced by the step that GetHeightIndex chose for it.
        systemData.PlayerHeight = PlayerHeightValue;
        systemData.EnableMoveSicknessEffect = EnableMoveSicknessEffect;
        systemData.EnableSnapEffect = EnableSnapEffect;
        systemData.PlayerInputMode = PlayerInputMode;
        // Without support Load has forced the copy to false, so writing it would wipe the player's
        // saved choice.
        if (IsHoldToGripSupported) systemData.PlayerHoldToGrip = PlayerHoldToGrip;
        IsDirty = false;
    }

    public void OnClickFreeMoveModeButton() => Edit(() => PlayerMoveMode = MoveMode.FreeMove);
    public void OnClickWarpMoveModeButton() => Edit(() => PlayerMoveMode = MoveMode.WarpMove);
    public void OnClickHandDirectionButton() => Edit(() => PlayerMoveDirectionBase = MoveDirectionBase.Hand);
    public void OnClickHeadDirectionButton() => Edit(() => PlayerMoveDirectionBase = MoveDirectionBase.Head);
    public void OnClickFixDirectionOnMoveToggleButton() => Edit(() => PlayerFixDirectionOnMove = !PlayerFixDirectionOnMove);
    public void OnClickMoveSicknessEffectToggleButton() => Edit(() => EnableMoveSicknessEffect = !EnableMoveSicknessEffect);
    public void OnClickSnapEffectToggleButton() => Edit(() => EnableSnapEffect = !EnableSnapEffect);
    public void OnClickSlowMoveSpeedButton() => Edit(() => PlayerMoveSpeed = MoveSpeed.Slow);
    public void OnClickNormalMoveSpeedButton() => Edit(() => PlayerMoveSpeed = MoveSpeed.Normal);
    public void OnClickSnapTurnButton() => Edit(() => PlayerTurnMode = TurnMode.Snap);
    public void OnClickSmoothTurnButton() => Edit(() => PlayerTurnMode = TurnMode.Smooth);
    public void OnClickTurnSpeedDownButton() => Edit(() => PlayerSmoothTurnSpeedLevel -= PlayerSmoothTurnSpeedStepValue);
    public void OnClickTurnSpeedUpButton() => Edit(() => PlayerSmoothTurnSpeedLevel += PlayerSmoothTurnSpeedStepValue);
    public void OnClickPlayerHeightDown() => Edit(() => PlayerHeightIndex--);
    public void OnClickPlayerHeightUp() => Edit(() => PlayerHeightIndex++);
    public void OnClickPlayStyleSitting() => Edit(() => PlayerPlayStyle = PlayStyle.Sitting);
    public void OnClickPlayStyleStanding() => Edit(() => PlayerPlayStyle = PlayStyle.Standing);
    public void OnClickLeftInputButton() => Edit(() => PlayerInputMode = InputMode.Normal);
    public void OnClickRightInputButton() => Edit(() => PlayerInputMode = InputMode.Reverse);

    public void OnClickHoldToGripToggle()
    {
        // Without support the click is ignored altogether, so it does not make the window dirty
        // either.
        if (IsHoldToGripSupported) Edit(() => PlayerHoldToGrip = !PlayerHoldToGrip);
    }

    /// <summary>
    /// The change has to run before Show, which draws from the copies. Load may also be passed in
    /// here, as SetDefault does, because it neither draws nor touches IsDirty.
    /// </summary>
    void Edit(Action change)
    {
        change();
        Show();
        IsDirty = true;
    }

    void Load(SystemData data)
    {
        PlayerMoveMode = data.PlayerMoveMode;
        UnmergeFromForwardDirection(data.PlayerMoveDirectionBase);
        PlayerMoveSpeed = data.PlayerMoveSpeed;
        PlayerTurnMode = data.PlayerTurnMode;
        PlayerSmoothTurnSpeedLevel = data.PlayerSmoothTurnSpeedLevel;
        PlayerPlayStyle = data.PlayerPlayStyle;
        PlayerHeightIndex = GetHeightIndex(data.PlayerHeight);
        EnableMoveSicknessEffect = data.EnableMoveSicknessEffect;
        EnableSnapEffect = data.EnableSnapEffect;
        PlayerInputMode = data.PlayerInputMode;
        PlayerHoldToGrip = data.PlayerHoldToGrip && IsHoldToGripSupported;
    }

    /// <summary>
    /// Integer division drops the remainder: with a unit of 5, a height 12 above the minimum gives
    /// index 2. A height far below the minimum gives a negative index, which the property raises to
    /// 0.
    /// </summary>
    static int GetHeightIndex(int centimetres) => (centimetres - PlayerHeightMin) / PlayerHeightUnit;

    /// <summary>
    /// Inverse of UnmergeFromForwardDirection, and the two must stay in step. Head with the flag
    /// set gives HeadOnStart; Hand without it gives Hand.
    /// </summary>
    ForwardDirection MergeToForwardDirection() => PlayerMoveDirectionBase == MoveDirectionBase.Head
        ? PlayerFixDirectionOnMove ? ForwardDirection.HeadOnStart : ForwardDirection.Head
        : PlayerFixDirectionOnMove ? ForwardDirection.HandOnStart : ForwardDirection.Hand;

    void UnmergeFromForwardDirection(ForwardDirection stored)
    {
        // An undefined value is only logged. It then matches neither test below and becomes Head
        // with the flag set, which Apply would store as HeadOnStart.
        if (!Enum.IsDefined(stored)) Log.Error($"PlayerMoveDirectionBaseが不正な値で({stored})");
        var isHand = stored is ForwardDirection.Hand or ForwardDirection.HandOnStart;
        PlayerMoveDirectionBase = isHand ? MoveDirectionBase.Hand : MoveDirectionBase.Head;
        PlayerFixDirectionOnMove = stored is not (ForwardDirection.Head or ForwardDirection.Hand);
    }

    void Show()
    {
        ShowLocomotion();
        ShowTurning();
        ShowChoice(_PlayStyleSittingButton, _PlayStyleStandingButton, PlayerPlayStyle == PlayStyle.Sitting);
        ShowMarks(_HeightMeters, PlayerHeightIndex, _HeightOnTexture, _HeightOffTexture);
        LimitArrows(_PlayerHeightDownButton, _PlayerHeightUpButton, PlayerHeightIndex, 0, PlayerHeightIndexMax);
        ShowToggle(_MoveSicknessEffectButtonOn, _MoveSicknessEffectButtonOff, EnableMoveSicknessEffect);
        ShowChoice(_InputLeftButton, _InputRightButton, PlayerInputMode == InputMode.Normal);
        ShowToggle(_HoldToGripToggleOn, _HoldToGripToggleOff, PlayerHoldToGrip);
    }

    void ShowLocomotion()
    {
        var isFree = PlayerMoveMode == MoveMode.FreeMove;
        ShowChoice(_FreeMoveModeButton, _WarpMoveModeButton, isFree);
        ShowChoice(_HandDirectionButton, _HeadDirectionButton, PlayerMoveDirectionBase == MoveDirectionBase.Hand);
        ShowChoice(_SlowMoveSpeedButton, _NormalMoveSpeedButton, PlayerMoveSpeed == MoveSpeed.Slow);
        ShowToggle(_FixDirectionOnMoveButtonOn, _FixDirectionOnMoveButtonOff, PlayerFixDirectionOnMove);
        // These settings have no effect on warp movement, so their buttons are disabled, but the
        // copies keep their values and Apply still stores them.
        VRUIButton[] freeMoveOnly =
        [
            _HandDirectionButton, _HeadDirectionButton, _SlowMoveSpeedButton, _NormalMoveSpeedButton,
            _FixDirectionOnMoveButtonOn, _FixDirectionOnMoveButtonOff,
        ];
        foreach (var button in freeMoveOnly) button.SetInteractable(isFree);
    }

    void ShowTurning()
    {
        var isSnap = PlayerTurnMode == TurnMode.Snap;
        ShowChoice(_SnapTurnButton, _SmoothTurnButton, isSnap);
        ShowToggle(_SnapEffectToggleOn, _SnapEffectToggleOff, EnableSnapEffect);
        // The snap effect can be changed only while snap turning is chosen, and the speed arrows
        // below only while smooth turning is; the inactive setting keeps its value.
        _SnapEffectToggleOn.SetInteractable(isSnap);
        _SnapEffectToggleOff.SetInteractable(isSnap);
        _TurnSpeedValue.Text = $"{PlayerSmoothTurnSpeedLevel}";
        // Each arrow needs smooth turning and room to move: at the maximum level only the down
        // arrow works, and with snap turning neither does.
        _TurnSpeedDownButton.SetInteractable(!isSnap && PlayerSmoothTurnSpeedLevel > SmoothTurnSpeedMinLevel);
        _TurnSpeedUpButton.SetInteractable(!isSnap && PlayerSmoothTurnSpeedLevel < SmoothTurnSpeedMaxLevel);
    }
}
