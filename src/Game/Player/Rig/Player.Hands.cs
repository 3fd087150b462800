namespace Game;

public sealed partial class Player
{
    public HandDevice _LeftHandDevice = null!, _RightHandDevice = null!;
    public MenuHand _MenuLeftHand = null!, _MenuRightHand = null!;

    /// <summary>Indexed by <see cref="Const.LeftOrRight"/>.</summary>
    public HandDevice[] Hands => field ??= [_LeftHandDevice, _RightHandDevice];
    MenuHand[] MenuHands => field ??= [_MenuLeftHand, _MenuRightHand];

    public HandDevice LeftHandDevice => _LeftHandDevice;
    public HandDevice RightHandDevice => _RightHandDevice;

    /// <summary>The hand that walks or warps, and the one that turns.</summary>
    public HandDevice? MoveInputDevice => Array.Find(Hands, static h => h.IsMoveStrafeController);
    public HandDevice? TurnInputDevice => Array.Find(Hands, static h => h.IsMoveTurnController);

    public bool AllowMove => MoveInputDevice is { AllowMove: true };
    public bool AllowTurn => TurnInputDevice is { AllowTurn: true };
    public bool IsMoving => MoveInputDevice is { IsMoving: true };
    public bool IsTurning => TurnInputDevice is { IsTurning: true };

    /// <summary>The player's displacement by walking in this frame.</summary>
    public Vector3 DeltaMovement => MoveInputDevice?.DeltaMovement ?? Vector3.Zero;
    public PlayerOptions.MoveMode MoveMode => MoveInputDevice?.MoveMode ?? 0;
    public PlayerOptions.TurnMode MoveTurnMode => TurnInputDevice?.MoveTurnMode ?? 0;

    public PlayerOptions.ForwardDirection MoveForwardDirection
    {
        get => MoveInputDevice?.MoveForwardDirection ?? 0;
        set => Array.ForEach(Hands, h => h.MoveForwardDirection = value);
    }

    public PlayerOptions.MoveSpeed MoveSpeed
    {
        get => MoveInputDevice?.MoveSpeed ?? 0;
        set => Array.ForEach(Hands, h => h.MoveSpeed = value);
    }

    public float MoveTurnSpeed
    {
        get => TurnInputDevice?.MoveTurnSpeed ?? 0;
        set => Array.ForEach(Hands, h => h.MoveTurnSpeed = value);
    }

    public void SetPlayerFunctionMask(HandDevice.Functions mask) => ChangeMasks(h => h.SetFunctionMask(mask));

    public void OverridePlayerFunctionMask(HandDevice.FunctionMaskOverrideType type, HandDevice.Functions mask) =>
        ChangeMasks(h => h.OverrideFunctionMask(type, mask));

    public void RevertPlayerFunctionMask(HandDevice.FunctionMaskOverrideType type) =>
        ChangeMasks(h => h.RevertFunctionMask(type));

    /// <summary>Locks these functions against later mask changes.</summary>
    public void SetLockingFunctionMask(HandDevice.Functions lockingMask) => Array.ForEach(Hands, h => h.LockingFunctionMask = lockingMask);

    /// <summary>Event mode disables tools and movement during cut-scenes.</summary>
    public void SetEventMode(bool eventMode) => Array.ForEach(Hands, h => h.SetEventMode(eventMode));

    /// <summary>Whether the magnet holds this object (null: any object) with this hand (null: either hand).</summary>
    public bool IsGrabbing(Grabbable? grabbable, Const.LeftOrRight? hand = null) => hand is { } one
        ? Hands[(int)one].IsGrabbing(grabbable)
        : _LeftHandDevice.IsGrabbing(grabbable) || _RightHandDevice.IsGrabbing(grabbable);

    /// <summary>The right hand handles walking hand in hand, and the left one the cure.</summary>
    public bool IsHoldingHand() => _RightHandDevice.IsHoldingHand();
    public bool ContainsJoinHandBounds() => _LeftHandDevice.ContainsJoinHandBounds();

    public void AddHandleDownTriggeredListener(Action listener) => Array.ForEach(Hands, h => h.AddHandleDownTriggeredListener(listener));

    public void RemoveHandleDownTriggeredListener(Action listener) =>
        Array.ForEach(Hands, h => h.RemoveHandleDownTriggeredListener(listener));

    public void AddHoldSpiritChangedListener(Action listener) => Array.ForEach(Hands, h => h.AddHoldSpiritChangedListener(listener));
    public void RemoveHoldSpiritChangedListener(Action listener) => Array.ForEach(Hands, h => h.RemoveHoldSpiritChangedListener(listener));

    public void AddSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener) =>
        Array.ForEach(Hands, h => h.AddSpiritAbsorbedListener(listener));

    public void RemoveSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener) =>
        Array.ForEach(Hands, h => h.RemoveSpiritAbsorbedListener(listener));

    public void ForcedEndGrab(Grabbable? grabbable, bool playSE, bool vibrate, bool forceResetPointer) =>
        Array.ForEach(Hands, h => h.ForcedEndGrab(grabbable, playSE, vibrate, forceResetPointer));

    public void ForcedReleaseSpirit() => Array.ForEach(Hands, static h => h.ForcedReleaseSpirit());
    public void SetTetherUnbreakable(Grabbable grabbable) => Array.ForEach(Hands, h => h.SetTetherUnbreakable(grabbable));
    public void ResetDefaultTetherParams(Grabbable grabbable) => Array.ForEach(Hands, h => h.ResetDefaultTetherParams(grabbable));
    public void SetMagnetHeightLimit(float limit) => Array.ForEach(Hands, h => h.SetMagnetHeightLimit(limit));
    public void SetVibrationStrengthMultiplier(float multiplier) => Array.ForEach(Hands, h => h.SetVibrationStrengthMultiplier(multiplier));
    public void AddIgnorePointerCollider(Collider collider) => Array.ForEach(Hands, h => h.AddIgnorePointerCollider(collider));
    public void RemoveIgnorePointerCollider(Collider collider) => Array.ForEach(Hands, h => h.RemoveIgnorePointerCollider(collider));
    public void HoldDeviceWithHandTrigger(bool enable) => Array.ForEach(Hands, h => h.EnableHoldDeviceWithHandTrigger(enable));
    public void SetEnableSnapEffect(bool enable) => Array.ForEach(Hands, h => h.EnableSnapEffect = enable);

    /// <summary>Detaches the health gauge to float between player and partner, or returns it to its hand.</summary>
    public void DetachHPGauge(bool detach) => Array.Find(Hands, static h => h.HasHPGauge)?.DetachHPGauge(detach);

    void LinkHands()
    {
        _LeftHandDevice.SetOtherHandDevices([_RightHandDevice]);
        _RightHandDevice.SetOtherHandDevices([_LeftHandDevice]);
    }

    void ResetHands()
    {
        foreach (var hand in Hands) hand.Reset();
        foreach (var hand in MenuHands) hand.RequestReset();
    }

    void ChangeMasks(Action<HandDevice> change)
    {
        Array.ForEach(Hands, change);
        SetFunctionMaskPostProcess();
    }

    void SetFunctionMaskPostProcess()
    {
        if (AllowMove)
        {
            MoveByCamera?.RevertComfortRadius();
        }
        else
        {
            MoveSicknessStrength = 0;
            MoveByCamera?.OverrideComfortRadius();
        }
        if (!AllowTurn) TurnSicknessStrength = 0;
    }
}
