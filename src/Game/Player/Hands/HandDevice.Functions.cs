namespace Game;

public sealed partial class HandDevice
{
    /// <summary>The abilities of a hand, which can be switched individually.</summary>
    [Flags]
    public enum Functions
    {
        Spirit = 1, Magnet = 2, Move = 4, HoldHand = 8, WarpStone = 16,
        HoldDevice = 32, HandMesh = 64, ClosedHand = 128, Turn = 256, JoinHand = 512,
    }

    public enum FunctionMaskOverrideType { Menu, EventSpot }

    public const Functions
        ControlFunctionsMask = Functions.Spirit | Functions.Magnet | Functions.WarpStone,
        LocomotionFunctionsMask = Functions.Move | Functions.Turn,
        DisableFunctionMaskOnEventMode = ControlFunctionsMask | LocomotionFunctionsMask;

    /// <summary>Functions that are suspended while the hand holds the partner's.</summary>
    const Functions SuspendedWhileHoldingHand = Functions.HoldDevice | Functions.ClosedHand;

    /// <summary>The functions this device supports.</summary>
    public Functions _FunctionMask = (Functions)(-1);

    readonly Dictionary<FunctionMaskOverrideType, Functions> _overrides = [];
    Functions _requestedMask, _allowedMask;
    bool _isHoldingPartnerHand;

    public Functions EffectiveFunctionMask { get; private set; }

    /// <summary>These functions keep their current state whatever mask is set later.</summary>
    public Functions LockingFunctionMask { get; set; }

    public void SetLockingFunctionMask(Functions mask) => LockingFunctionMask = mask;

    public void SetFunctionMask(Functions mask)
    {
        _requestedMask = mask;
        ApplyMask(mask);
    }

    /// <summary>Replaces the requested mask until <see cref="RevertFunctionMask"/> is called.</summary>
    public void OverrideFunctionMask(FunctionMaskOverrideType type, Functions mask)
    {
        _overrides[type] = mask;
        ApplyMask(mask);
    }

    public void RevertFunctionMask(FunctionMaskOverrideType type)
    {
        if (_overrides.Remove(type)) ApplyMask(_requestedMask);
        else Log.Warning($"{type} のFunctionMask が既に無効、２重解除できない。");
    }

    /// <summary>Holsters the device while the hand holds the partner's, without changing the requested mask.</summary>
    public void SetHoldingPartnerHand(bool isHolding)
    {
        _isHoldingPartnerHand = isHolding;
        EnforceMask();
    }

    public bool Has(Functions any) => (EffectiveFunctionMask & any) != 0;

    void ResetFunctionMask()
    {
        LockingFunctionMask = 0;
        _overrides.Clear();
        SetFunctionMask(_FunctionMask);
    }

    void ApplyMask(Functions mask)
    {
        foreach (var overrideMask in _overrides.Values) mask &= overrideMask;
        _allowedMask = _FunctionMask & (mask & ~LockingFunctionMask | _allowedMask & LockingFunctionMask);
        EnforceMask();
    }

    void EnforceMask()
    {
        EffectiveFunctionMask = _isHoldingPartnerHand ? _allowedMask & ~SuspendedWhileHoldingHand : _allowedMask;
        if (!Has(Functions.Spirit)) ForcedReleaseSpirit();
        if (!Has(Functions.Magnet)) ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
        SetHoldDevice(Has(Functions.HoldDevice), isPlayerControl: false, forced: false);
        _PlayerHand?.SetVisible(Has(Functions.HandMesh));
        if (CurrentAction is HandDeviceHoldHandAction && !Has(Functions.HoldHand)) SetCurrentAction(null);
        if (!Has(Functions.Move)) _WarpAction?.ResetAction();
    }
}
