namespace Game;

public sealed partial class Player
{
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
        HoldDeviceWithHandTrigger(systemData.PlayerHoldToGrip || !VRInput.HasGripButtons);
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
        if (_PlayerOption.IsOpen() || GameManager.Instance.IsMapEnding) return;
        SetHandType(HandType.MenuHand);
        var eyes = CameraRig.EyeAnchor;
        var ahead = eyes.Forward.Flat().Normalized();
        if (ahead == Vector3.Zero) ahead = Vector3.UnitZ;
        _PlayerOption.Open(ClosePlayerOption, eyes.Position + ahead * _PlayerOptionDistanceOffset, eyes.Euler.Y);
    }

    public void OpenGrabTutorial() => OpenPlayerOption(PlayerOption.OptionMode.GrabTutorial);
    public void OpenMoveTutorial() => OpenPlayerOption(PlayerOption.OptionMode.MoveTutorial);
    public void OpenMagnetTutorial() => OpenPlayerOption(PlayerOption.OptionMode.MagnetTutorial);

    /// <summary>
    /// Opens the magnet tutorial as soon as the option menu is closed and there is a picture behind it, unless the map ends before that.
    /// </summary>
    public IEnumerator<Wait> MagnetTutorialWait()
    {
        while ((_PlayerOption.IsOpen() || IsPictureFaded) && !GameManager.Instance.IsMapEnding) yield return Wait.Frame;
        OpenMagnetTutorial();
    }

    void OpenPlayerOption(PlayerOption.OptionMode page)
    {
        OpenPlayerOption();
        if (_PlayerOption.IsOpen()) _PlayerOption.OptionModeChange((int)page);
    }

    void ClosePlayerOption(SystemData systemData, UserData? userData)
    {
        SetOptionParams(systemData, userData);
        SetHandType(DefaultHandType);
        _DiveInTextController?.ChangeLanguage();
    }

    void StepMenuButton()
    {
        if (Framework.Instance.IsPause(Framework.PauseType.ControllerStatus)) return;
        if (HandleMenuButton()) _LeftHandDevice.Play3D("SE_UI_OK", HandDevice.SELifeCycleType.Discrete, isUISound: true);
    }

    /// <summary>Goes back one step in a menu, or opens the option menu. Returns whether a press was used.</summary>
    bool HandleMenuButton()
    {
        if (VRInput.GetMenuCloseDown() && MenuBack.TryGoBack()) return true;
        if (_PlayerOption.IsOpen() || !VRInput.GetMenuOpenDown() || !MayOpenOption()) return false;
        OpenPlayerOption();
        return true;
    }

    static bool IsPictureFaded => ScreenFade.IsPlaying() || ScreenFade.HidesPicture;

    bool MayOpenOption() =>
        IsPlayerOptionEnabled && !GameManager.Instance.IsMapEnding && !IsPictureFaded;

    void StepVignette() =>
        _MoveSicknessEffect?.SetStrength(EnableMoveSickness ? MathF.Max(MoveSicknessStrength, TurnSicknessStrength) : 0);
}
