namespace Game;

public sealed partial class HandDevice
{
    /// <summary>What a hand may do.</summary>
    [Flags]
    public enum Functions
    {
        Spirit = 1, Magnet = 2, Move = 4, HoldHand = 8, WarpStone = 16, HoldDevice = 32, HandMesh = 64, ClosedHand = 128, Turn = 256, JoinHand = 512,
    }

    public enum FunctionMaskOverrideType { Menu, EventSpot }

    public const Functions
        ControlFunctionsMask = Functions.Spirit | Functions.Magnet | Functions.WarpStone,
        LocomotionFunctionsMask = Functions.Move | Functions.Turn,
        DisableFunctionMaskOnEventMode = ControlFunctionsMask | LocomotionFunctionsMask;

    /// <summary>What a hand leaves alone while it holds the partner's.</summary>
    const Functions GivenAwayMask = Functions.HoldDevice | Functions.ClosedHand;

    /// <summary>What this device can do at all.</summary>
    public Functions _FunctionMask = (Functions)(-1);

    readonly Dictionary<FunctionMaskOverrideType, Functions> _overrides = [];
    Functions _requestedMask, _allowedMask;
    bool _isGivenAway;

    public Functions EffectiveFunctionMask { get; private set; }

    /// <summary>These functions stay as they are, whatever is asked for from now on.</summary>
    public Functions LockingFunctionMask { get; set; }

    public void SetLockingFunctionMask(Functions mask) => LockingFunctionMask = mask;

    /// <summary>Nothing is heard of it, also where a sound is asked for.</summary>
    public void SetFunctionMask(Functions mask, bool playSE)
    {
        _requestedMask = mask;
        ApplyMask(mask);
    }

    /// <summary>Puts a mask in the place of the requested one until it is reverted.</summary>
    public void OverrideFunctionMask(FunctionMaskOverrideType type, Functions mask, bool playSE)
    {
        _overrides[type] = mask;
        ApplyMask(mask);
    }

    public void RevertFunctionMask(FunctionMaskOverrideType type, bool playSE)
    {
        if (_overrides.Remove(type)) ApplyMask(_requestedMask);
        else Log.Warning($"{type} のFunctionMask が既に無効、２重解除できない。");
    }

    /// <summary>Puts the device away while the hand holds the partner's, and takes it up again. What the map allows stays as it is.</summary>
    public void GiveHandAway(bool isGiven)
    {
        _isGivenAway = isGiven;
        EnforceMask();
    }

    internal bool Has(Functions any) => (EffectiveFunctionMask & any) != 0;

    void ResetFunctionMask()
    {
        LockingFunctionMask = 0;
        _overrides.Clear();
        SetFunctionMask(_FunctionMask, playSE: false);
    }

    void ApplyMask(Functions mask)
    {
        foreach (var cut in _overrides.Values) mask &= cut;
        _allowedMask = _FunctionMask & (mask & ~LockingFunctionMask | _allowedMask & LockingFunctionMask);
        EnforceMask();
    }

    void EnforceMask()
    {
        EffectiveFunctionMask = _isGivenAway ? _allowedMask & ~GivenAwayMask : _allowedMask;
        if (!Has(Functions.Spirit)) ForcedReleaseSpirit();
        if (!Has(Functions.Magnet)) ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
        SetHoldDevice(Has(Functions.HoldDevice), isPlayerControl: false, forced: false);
        _PlayerHand?.SetVisible(Has(Functions.HandMesh));
        if (CurrentAction is HandDeviceHoldHandAction && !Has(Functions.HoldHand)) SetCurrentAction(null);
        if (!Has(Functions.Move)) _WarpAction?.ResetAction();
    }
}
