namespace Game;

public sealed partial class HandDevice
{
    internal const float StickDeadZone = 0.1f;

    /// <summary>The trigger was pressed during a scene and hasn't been released since.</summary>
    bool _isHeldSinceScene;

    /// <summary>The action that the stick has controlled last.</summary>
    HandDeviceAction? _stickReceiver;

    internal static bool IsPaused => Framework.Instance.IsPause();

    /// <summary>The functions that receive input. Event mode narrows this without changing the effective mask.</summary>
    Functions RoutingMask => _eventMode ? EffectiveFunctionMask & ~DisableFunctionMaskOnEventMode : EffectiveFunctionMask;

    /// <summary>A scene of a playable map that can be skipped. A map that is all scene needs no explanation.</summary>
    static bool IsSkippableSceneRunning => Map.Current is { EventSpotManager.CanSkipEventWithLongPress: true } map && map.IsIngame();

    // While paused, presses are ignored but releases are still delivered, so that held actions can end.
    protected override void Step()
    {
        _Shown.LocalPose = VRInput.GetShownOffset(_AttachHand);
        var isPaused = IsPaused;
        var isTouched = VRInput.GetThumbstickTouch(_AttachHand);
        var stick = isPaused ? Vector2.Zero : VRInput.GetThumbstickPos(_AttachHand);
        if (stick.Length() <= StickDeadZone) stick = Vector2.Zero;

        if (!isPaused && CurrentAction?.IsLock() != true) ChooseAction(isTouched || stick != Vector2.Zero);
        // The control action carries its spirit itself, but only while it is the current one.
        if (!isPaused && CurrentAction != _ControlAction) _ControlAction?.Spirits.Carry();
        StepTrigger(isPaused);
        StepButtonOne(isPaused);
        StepButtonTwo(isPaused);
        StepGrip(isPaused);
        StepStick(stick, isTouched, isPaused);
    }

    void ChooseAction(bool isStickUsed)
    {
        var mask = RoutingMask;
        HandDeviceAction? action = _ControlAction;
        if ((mask & Functions.HoldHand) != 0 && _HoldHandAction?.CanHoldHand() == true) action = _HoldHandAction;
        else if ((mask & Functions.JoinHand) != 0 && _JoinHandAction?.CanJoinHand() == true) action = _JoinHandAction;
        else if ((mask & LocomotionFunctionsMask) != 0 && CurrentAction != null) action = ActionDuringLocomotion(isStickUsed);

        if (action == _ControlAction && (mask & ControlFunctionsMask) == 0) action = null;
        if (action != CurrentAction) SetCurrentAction(action);
    }

    /// <summary>Chooses the action for a hand that already has one and whose stick controls locomotion.</summary>
    HandDeviceAction? ActionDuringLocomotion(bool isStickUsed)
    {
        var isHandFree = CurrentAction is not (HandDeviceHoldHandAction or HandDeviceJoinHandAction);
        if (_MoveMode == PlayerOptions.MoveMode.WarpMove)
        {
            var isBlocked = _ExclusiveWarpAndControl && _WarpAction?.IsLock() == true;
            return isHandFree && !isBlocked ? CurrentAction : null;
        }
        if (!isStickUsed) return _ControlAction;
        return isHandFree ? CurrentAction : null;
    }

    void StepTrigger(bool isPaused)
    {
        if (!isPaused && VRInput.GetTriggerDown(_AttachHand))
        {
            CurrentAction?.OnDownIndexTrigger();
            PlayInputFeedback(IsHoldingDevice ? "SE_PLY_DEVICE_TRIGGER" : "SE_PLY_HAND_PRESS");
            _PlayerHand?.OnPushIndexTrigger(true);
        }
        if (!isPaused) StepHoldSinceScene();
        if (VRInput.GetTriggerUp(_AttachHand))
        {
            if (CurrentAction != null) CurrentAction.OnUpIndexTrigger();
            else if (IsSkippableSceneRunning && Has(Functions.HandMesh)) _ControlAction?.Refuse(ClickRefusal.SceneRuns);
            _PlayerHand?.OnPushIndexTrigger(false);
        }
        _PlayerHand?.OnTouchIndexTrigger(VRInput.GetTriggerTouch(_AttachHand));
    }

    /// <summary>A hold that outlasts a scene catches what the hand then points at, as if it had begun only now.</summary>
    void StepHoldSinceScene()
    {
        if (!VRInput.GetTrigger(_AttachHand)) _isHeldSinceScene = false;
        else if (CurrentAction == null) _isHeldSinceScene |= IsSkippableSceneRunning;
        else if (_isHeldSinceScene && CurrentAction == _ControlAction && !ScreenFade.HidesPicture
            && HoldSpirit == null && Pointer.CurrentPointable.Alive() is Grabbable)
        {
            _isHeldSinceScene = false;
            CurrentAction!.OnDownIndexTrigger();
        }
    }

    void StepButtonOne(bool isPaused)
    {
        if (!isPaused && VRInput.GetButtonOneDown(_AttachHand))
        {
            Flash();
            _PlayerHand?.OnPushButton1(true);
        }
        if (!isPaused && VRInput.GetButtonOne(_AttachHand)) CurrentAction?.OnPressingButton1();
        if (VRInput.GetButtonOneUp(_AttachHand))
        {
            _PlayerHand?.OnPushButton1(false);
            CurrentAction?.OnUpButton1();
        }
        _PlayerHand?.OnTouchButton1(VRInput.GetButtonOneTouch(_AttachHand));
    }

    void StepButtonTwo(bool isPaused)
    {
        if (!isPaused && VRInput.GetButtonTwoDown(_AttachHand))
        {
            Flash();
            _PlayerHand?.OnPushButton2(true);
        }
        if (!isPaused && VRInput.GetButtonTwo(_AttachHand)) CurrentAction?.OnPressingButton2();
        if (VRInput.GetButtonTwoUp(_AttachHand)) _PlayerHand?.OnPushButton2(false);
        _PlayerHand?.OnTouchButton2(VRInput.GetButtonTwoTouch(_AttachHand));
    }

    void StepGrip(bool isPaused)
    {
        if (_holdsByGrip)
        {
            _isGripped = VRInput.GetGrip(_AttachHand);
            var state = HoldState;
            var isHeld = _isGripped
                ? (state & HandDeviceAction.CanHoldDeviceState.NoHold) == 0
                : (state & HandDeviceAction.CanHoldDeviceState.NoPutDown) != 0;
            SetHoldDevice(isHeld, isPlayerControl: true, forced: false);
        }
        if (!isPaused && VRInput.GetGripDown(_AttachHand))
        {
            CurrentAction?.OnDownHandTrigger();
            _PlayerHand?.OnPushHandTrigger(true);
        }
        if (VRInput.GetGripUp(_AttachHand))
        {
            CurrentAction?.OnUpHandTrigger();
            _PlayerHand?.OnPushHandTrigger(false);
            SetLockCanHoldDeviceState(HandDeviceAction.CanHoldDeviceState.NoHold, false);
        }
    }

    void StepStick(Vector2 stick, bool isTouched, bool isPaused)
    {
        _PlayerHand?.OnTouchStick(isTouched);
        var receiver = StickReceiver();
        // Scenes and the player's death take the stick away without its being let go.
        if (receiver != _stickReceiver && _stickReceiver is HandDeviceWarpAction or HandDeviceFreeMoveAction)
            _stickReceiver.DisableAction();
        _stickReceiver = receiver;
        if (receiver != null)
        {
            receiver.SetTouchStick(isTouched);
            if (VRInput.GetThumbstickDown(_AttachHand)) receiver.OnDownStick();
            if (VRInput.GetThumbstickUp(_AttachHand)) receiver.OnUpStick();
            if (!isPaused) receiver.InputStickVector(stick);
        }
        if (isPaused) return;
        _PlayerHand?.OnMoveStick(stick);
        AnimateModel(stick);
    }

    HandDeviceAction? StickReceiver()
    {
        if ((RoutingMask & LocomotionFunctionsMask) == 0) return CurrentAction;
        if (_MoveMode == PlayerOptions.MoveMode.FreeMove) return _FreeMoveAction != null ? _FreeMoveAction : CurrentAction;
        var isBlocked = _ExclusiveWarpAndControl && CurrentAction?.IsLock() == true;
        return _WarpAction != null && !isBlocked ? _WarpAction : CurrentAction;
    }
}
