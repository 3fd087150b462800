namespace Game;

public sealed partial class Player
{
    enum OptionPage { GrabTutorial = 4, MoveTutorial, MagnetTutorial }

    public PlayerOption _PlayerOption = null!;

    /// <summary>How far in front of the eyes the option menu opens, in metres.</summary>
    public float _PlayerOptionDistanceOffset = 1;

    public VignetteEffect? _MoveSicknessEffect;
    public float _MoveSicknessStrengthMultiplier = 2;

    /// <summary>Whether the menu button opens the option menu.</summary>
    public bool IsPlayerOptionEnabled { get; private set; }

    /// <summary>The comfort vignette strengths requested by walking and by turning, 0 to 1.</summary>
    public float MoveSicknessStrength { get; private set; }
    public float TurnSicknessStrength { get; private set; }
    public bool EnableMoveSickness { get; private set; } = true;

    public void SetMoveSicknessStrength(float strength) => MoveSicknessStrength = Maths.Clamp01(strength * _MoveSicknessStrengthMultiplier);
    public void SetTurnSicknessStrength(float strength) => TurnSicknessStrength = strength;

    /// <summary>Applies the player's options.</summary>
    public void SetOptionParams(SystemData systemData, UserData? userData)
    {
        MoveForwardDirection = systemData.PlayerMoveDirectionBase;
        MoveSpeed = systemData.PlayerMoveSpeed;
        MoveTurnSpeed = systemData.GetPlayerSmoothTurnSpeed();
        CameraRig.SetEyeLevel(systemData.GetEyeLevel(), systemData.PlayerPlayStyle);
        EnableMoveSickness = systemData.EnableMoveSicknessEffect;
        SetEnableSnapEffect(systemData.EnableSnapEffect);
        SetMoveAndTurnMode(systemData.PlayerMoveMode, systemData.PlayerTurnMode, systemData.PlayerInputMode);
        HoldDeviceWithHandTrigger(systemData.PlayerHoldToGrip);
        SetVibrationStrengthMultiplier(systemData.GetVibrationStrengthMultiplier());
        if (userData == null) return;
        GameManager.Instance.GameHealth.IsShieldMode = userData.DefaultDifficulty == PlayerOptions.DifficultyMode.Shield;
    }

    /// <summary>One hand moves and the other turns; which is which depends on the input mode.</summary>
    public void SetMoveAndTurnMode(PlayerOptions.MoveMode moveMode, PlayerOptions.TurnMode turnMode, PlayerOptions.InputMode inputMode)
    {
        var mover = inputMode == PlayerOptions.InputMode.Normal ? Const.LeftOrRight.Left : Const.LeftOrRight.Right;
        HandDevice move = Hands[(int)mover], turn = Hands[1 - (int)mover];
        move.MoveMode = moveMode;
        turn.MoveTurnMode = turnMode;
        foreach (var hand in Hands) hand.SetControlType(inputMode);
        turn.SetDisableWarpMode();
        VRInput.MoveController = mover;
    }

    public void SetPlayerOptionEnabled(bool enabled)
    {
        IsPlayerOptionEnabled = enabled;
        if (!enabled && _PlayerOption.IsOpen()) _PlayerOption.Close(forcedClose: true);
    }

    public void OpenPlayerOption()
    {
        SetHandType(HandType.MenuHand);
        var eyes = CameraRig.EyeAnchor;
        var ahead = eyes.Forward.Flat().Normalized();
        if (ahead == Vector3.Zero) ahead = Vector3.UnitZ;
        _PlayerOption.Open(ClosePlayerOption, eyes.Position + ahead * _PlayerOptionDistanceOffset, eyes.Euler.Y);
    }

    public void OpenGrabTutorial() => OpenPlayerOption(OptionPage.GrabTutorial);
    public void OpenMoveTutorial() => OpenPlayerOption(OptionPage.MoveTutorial);
    public void OpenMagnetTutorial() => OpenPlayerOption(OptionPage.MagnetTutorial);

    /// <summary>Opens the magnet tutorial as soon as the option menu is closed.</summary>
    public IEnumerator<Wait> MagnetTutorialWait()
    {
        while (_PlayerOption.IsOpen()) yield return Wait.Frame;
        OpenMagnetTutorial();
    }

    void OpenPlayerOption(OptionPage page)
    {
        OpenPlayerOption();
        _PlayerOption.OptionModeChange((int)page);
    }

    void ClosePlayerOption(SystemData systemData, UserData? userData)
    {
        SetOptionParams(systemData, userData);
        SetHandType(DefaultHandType);
        _DiveInTextController?.ChangeLanguage();
    }

    void StepMenuButton()
    {
        if (Framework.IsExists && Framework.Instance.IsPause(Framework.PauseType.ControllerStatus)) return;
        var isOpen = _PlayerOption.IsOpen();
        var isPressed = isOpen ? VRInput.GetMenuCloseDown() : VRInput.GetMenuOpenDown() && MayOpenOption();
        if (!isPressed) return;

        _LeftHandDevice.Play3D("SE_UI_OK", HandDevice.SELifeCycleType.Discrete, isUISound: true);
        if (isOpen) _PlayerOption.Close(forcedClose: false);
        else OpenPlayerOption();
    }

    bool MayOpenOption() =>
        IsPlayerOptionEnabled && GameManager.IsExists && !GameManager.Instance.IsLoading
        && GameManager.Instance.GameHealth.IsAlive() && !ScreenFade.IsPlaying();

    void StepVignette() =>
        _MoveSicknessEffect?.SetStrength(EnableMoveSickness ? MathF.Max(MoveSicknessStrength, TurnSicknessStrength) : 0);
}
