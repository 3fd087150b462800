using static Engine.Button;

namespace Game;

/// <summary>The game's only interface to the buttons, sticks and vibration of both controllers.</summary>
public static class VRInput
{
    /// <summary>The state of a long press. The time is when it began, or -1 while there is none.</summary>
    public record struct ButtonPressInfo(bool Enable, float PressedTime);

    sealed class State
    {
        public VRManager.HMDType Headset = VRManager.HMDType.Unknown;
        public VRManager.ControllerType Controller = VRManager.ControllerType.Unknown;
        public Const.LeftOrRight MoveController = Const.LeftOrRight.Left;
        public readonly ButtonPressInfo[] MenuPress = [new(true, 0), new(true, 0)];
        public readonly ButtonPressInfo[] EventSkipPress = [new(true, 0), new(true, 0)];
    }

    const Button AnyFace = One | Two | Three | Four;
    static readonly PerGame<State> Shared = new(() => new State());

    public static VRManager.HMDType HMDType { get => Shared.Value.Headset; set => Shared.Value.Headset = value; }
    public static VRManager.ControllerType ControllerType { get => Shared.Value.Controller; set => Shared.Value.Controller = value; }

    /// <summary>The hand whose stick moves the player; the other one turns.</summary>
    public static Const.LeftOrRight MoveController { get => Shared.Value.MoveController; set => Shared.Value.MoveController = value; }
    public static ButtonPressInfo[] MenuPress => Shared.Value.MenuPress;
    public static ButtonPressInfo[] EventSkipPress => Shared.Value.EventSkipPress;

    public static bool GetTriggerDown(Const.LeftOrRight hand) => Of(hand).Down(Trigger);
    public static bool GetTrigger(Const.LeftOrRight hand) => Of(hand).Held(Trigger);
    public static bool GetTriggerUp(Const.LeftOrRight hand) => Of(hand).Up(Trigger);
    public static bool GetTriggerTouch(Const.LeftOrRight hand) => Of(hand).Touched(Trigger);

    public static bool GetGripDown(Const.LeftOrRight hand) => Of(hand).Down(Grip);
    public static bool GetGrip(Const.LeftOrRight hand) => Of(hand).Held(Grip);
    public static bool GetGripUp(Const.LeftOrRight hand) => Of(hand).Up(Grip);

    public static bool GetButtonOneDown(Const.LeftOrRight hand, bool autoRejectOneHand = false) => Of(hand).Down(One);
    public static bool GetButtonOne(Const.LeftOrRight hand) => Of(hand).Held(One);
    public static bool GetButtonOneUp(Const.LeftOrRight hand) => Of(hand).Up(One);
    public static bool GetButtonOneTouch(Const.LeftOrRight hand) => Of(hand).Touched(One);

    public static bool GetButtonTwoDown(Const.LeftOrRight hand, bool autoRejectOneHand = false) => Of(hand).Down(Two);
    public static bool GetButtonTwo(Const.LeftOrRight hand, bool autoRejectOneHand = false) => Of(hand).Held(Two);
    public static bool GetButtonTwoUp(Const.LeftOrRight hand) => Of(hand).Up(Two);
    public static bool GetButtonTwoTouch(Const.LeftOrRight hand) => Of(hand).Touched(Two);

    public static Vector2 GetThumbstickPos(Const.LeftOrRight hand) => Of(hand).Stick;
    public static Pose GetShownOffset(Const.LeftOrRight hand) => Of(hand).ShownOffset;
    public static bool GetThumbstickDown(Const.LeftOrRight hand) => Of(hand).Down(Stick);
    public static bool GetThumbstick(Const.LeftOrRight hand) => Of(hand).Held(Stick);
    public static bool GetThumbstickUp(Const.LeftOrRight hand) => Of(hand).Up(Stick);
    public static bool GetThumbstickTouch(Const.LeftOrRight hand) => Of(hand).Touched(Stick);

    public static bool GetInteractUIDown(Const.LeftOrRight hand) => Of(hand).Down(Trigger | AnyFace);
    public static bool GetInteractUIUp(Const.LeftOrRight hand) => Of(hand).Up(Trigger | AnyFace);

    public static bool GetMenuCloseDown() => AnyDown(Start);
    public static bool GetMenuOpenDown() => GetDelayedMenuOpen(out _);

    /// <summary>The menu opens immediately on the press, so the time is always 0.</summary>
    public static bool GetDelayedMenuOpen(out float pressedTime)
    {
        pressedTime = 0;
        return AnyDown(Start);
    }

    public static bool ShouldDelayMenuOpen() => false;
    public static bool ShouldDisableMenuOnMagnet() => false;
    public static void SetMenuEnabled(Const.LeftOrRight hand, bool enable) => MenuPress[(int)hand].Enable = enable;
    public static void CancelDelayedMenuOpen() => CancelPresses(MenuPress);

    public static bool GetEventSkipButtonDown() => AnyDown(Trigger);
    public static bool GetEventSkipButton() => Of(Const.LeftOrRight.Left).Held(Trigger) || Of(Const.LeftOrRight.Right).Held(Trigger);
    public static bool GetEventSkipButtonUp() => Of(Const.LeftOrRight.Left).Up(Trigger) || Of(Const.LeftOrRight.Right).Up(Trigger);

    /// <summary>
    /// Returns whether a trigger is held to skip, and for how many seconds. A press that began before skipping was allowed is ignored.
    /// </summary>
    public static bool GetDelayedEventSkip(out float pressedTime)
    {
        pressedTime = 0;
        var holding = false;
        for (var hand = Const.LeftOrRight.Left; hand <= Const.LeftOrRight.Right; hand++)
        {
            ref var press = ref EventSkipPress[(int)hand];
            if (!press.Enable || !GetTrigger(hand))
            {
                press.PressedTime = -1;
            }
            else if (GetTriggerDown(hand))
            {
                press.PressedTime = Clock.Now;
                holding = true;
            }
            else if (press.PressedTime > 0)
            {
                pressedTime = MathF.Max(pressedTime, Clock.Now - press.PressedTime);
                holding = true;
            }
        }
        return holding;
    }

    /// <summary>The hand that has held its trigger the longest to skip; the right one if none does.</summary>
    public static Const.LeftOrRight EventSkipHand
    {
        get
        {
            float left = EventSkipPress[0].PressedTime, right = EventSkipPress[1].PressedTime;
            return left > 0 && (right <= 0 || left < right) ? Const.LeftOrRight.Left : Const.LeftOrRight.Right;
        }
    }

    public static void CancelDelayedEventSkip() => CancelPresses(EventSkipPress);
    public static bool GetEventSkipEnabled() => EventSkipPress[0].Enable;

    public static void SetEventSkipEnabled(bool enable)
    {
        foreach (ref var press in EventSkipPress.AsSpan()) press.Enable = enable;
    }

    public static bool GetDeathSkipInput() => GetButtonOneDown(Const.LeftOrRight.Right);

    public static bool GetDebugPanelInput()
    {
        Controller left = Of(Const.LeftOrRight.Left), right = Of(Const.LeftOrRight.Right);
        return left.Held(Two) && right.Held(Two) && (left.Down(Two) || right.Down(Two));
    }

    public static bool IsOneHandButtonOneTwo() => IsOneHandButtonOneTwo(HMDType, ControllerType);
    public static bool IsOneHandButtonOneTwo(VRManager.HMDType hmdType, VRManager.ControllerType controllerType) => false;

    /// <summary>False with mouse and keyboard or gamepad, where one key puts both devices down and takes them up again.</summary>
    internal static bool HasGripButtons => Devices.Source is not DesktopPlayer;

    public static bool IsHoldToGripSupported() => IsHoldToGripSupported(HMDType, ControllerType);
    public static bool IsHoldToGripSupported(VRManager.HMDType hmdType, VRManager.ControllerType controllerType) => true;

    /// <summary>The longest single request to vibrate, in seconds.</summary>
    public static float GetMaxVibrationDuration() => Controller.MaxVibrationSeconds;

    /// <summary>Vibrates a controller until the next request. Repeat the call to vibrate longer than the maximum duration.</summary>
    public static void Vibrate(Const.LeftOrRight hand, float time, float frequency, float amplitude) =>
        Of(hand).Vibrate(frequency, amplitude);

    /// <summary>The current vibration amplitude, 0 to 1.</summary>
    public static float GetVibrationStrength(Const.LeftOrRight hand) => Of(hand).Amplitude;

    public static bool IsControllerConnected(Const.LeftOrRight hand) => Of(hand).Connected;

    /// <summary>Use the out parameters; the return value is always false.</summary>
    public static bool GetCurrentPlatformHMDController(
        out Const.Platform platform, out VRManager.HMDType hmdType, out VRManager.ControllerType controllerType)
    {
        platform = PlatformUtils.GetCurrentPlatform();
        hmdType = HMDType;
        controllerType = ControllerType;
        return false;
    }

    /// <summary>Returns the ID of the controls caption for this headset, or null if the default caption applies.</summary>
    public static string? GetOverrideInstructionCaptionId(
        string defaultInstructionCaptionId, Const.Platform platform, VRManager.HMDType hmdType, VRManager.ControllerType controllerType)
    {
        if (platform == Const.Platform.Quest) return null;
        var suffix = hmdType switch
        {
            VRManager.HMDType.Holographic when controllerType != VRManager.ControllerType.HPMotion => "-Holographic",
            VRManager.HMDType.Index => "-Index",
            VRManager.HMDType.Standalone when platform == Const.Platform.SteamVR => "-SteamVRStandalone",
            VRManager.HMDType.Vive => "-Vive",
            VRManager.HMDType.PSVR or VRManager.HMDType.PSVR2 =>
                controllerType == VRManager.ControllerType.DualShock4 ? "-DualShock4" : "-Move",
            VRManager.HMDType.Viveport when controllerType == VRManager.ControllerType.FocusPlus => "-Holographic",
            _ => null,
        };
        return suffix == null ? null : defaultInstructionCaptionId + suffix;
    }

    static Controller Of(Const.LeftOrRight hand) => Devices.Hand((Hand)hand);

    static bool AnyDown(Button button) => Of(Const.LeftOrRight.Left).Down(button) || Of(Const.LeftOrRight.Right).Down(button);

    static void CancelPresses(ButtonPressInfo[] presses)
    {
        foreach (ref var press in presses.AsSpan()) press.PressedTime = -1;
    }
}
