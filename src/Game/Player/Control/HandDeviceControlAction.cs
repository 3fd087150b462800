using Game.Effect;
using static Game.HandDevice;

namespace Game;

/// <summary>The device's main action. Passes its input to the pointer, the spirits and the magnet.</summary>
public sealed class HandDeviceControlAction : HandDeviceAction
{
    /// <summary>Haptic presets.</summary>
    public sealed record VibrationSettings
    {
        public VibrationSetting
            SpiritAbsorb = new(0.1f, 0.5f, 0.2f, Delay: 0.45f),
            SpiritShoot = new(0.1f, 1, 0.2f),
            MagnetStart = new(0.1f, 1, 0.5f),
            MagnetLoop = new(0.1f, 0.25f),
            MagnetEnd = new(0.1f, 0.5f, 0.2f),
            MagnetBreak = new(0.1f, 1, 0.2f),
            EnteringFitGrabbableRange = new(0.1f, 0.75f, 0.2f);
    }

    /// <summary>The pointer effect shown while aiming at a triggerable.</summary>
    public enum PointerEffectType { Idle, AimCharger, AimGrabbable, AimWarpStone }

    /// <summary>All pointer effects. The arrays are indexed by spirit type.</summary>
    public sealed record PointerEffects
    {
        public HandDevicePointer? SpiritIdle, MagnetIdle, WarpStoneIdle, Disable;
        public HandDevicePointer? AimCharger, AimGrabbable, AimWarpStone;

        /// <summary>Shown while aiming at a charger whose element differs from the held spirit's.</summary>
        public HandDevicePointer? AimRepick;

        public HandDevicePointer?[]
            AbsorbSpirits = new HandDevicePointer?[3], Lv2Spirits = new HandDevicePointer?[3],
            ShootSpirits = new HandDevicePointer?[3], ShootLv2Spirits = new HandDevicePointer?[3];
        public HandDevicePointer? ReleaseSpirit, MagnetOn, MagnetOff;
    }

    /// <summary>The pointer's last hit and the pointable it belongs to, if any.</summary>
    public readonly record struct HitInfo(RayHit Hit, Pointable? Pointable);

    public sealed record GrabActionParams
    {
        /// <summary>Reach in metres, measured from the device's tip.</summary>
        public float MagnetMinDistance = 1, MagnetMaxDistance = 50;

        public float PullPushSpeedModifier = 8, MaxPullPushSpeed = 50, OriginMoveMaxSpeed = 10;

        /// <summary>Dead zone in metres: less hand motion than this is ignored.</summary>
        public float PosDeltaLowPassFilter = 0.02f;
    }

    public VibrationSettings _VibrationSettings = new();

    public PointerEffects _PointerEffectSetting = new();
    public HandDeviceAimLineRenderer _AimLineRenderer = null!;
    public float _MaxPointerLength = 40;
    public int _PointerHitLayerMask;

    /// <summary>Where a held spirit sits on the shown device. Shots leave along its forward axis, as seen from the eyes.</summary>
    public Transform _ChargePoint = null!;
    public float _SpiritShootSpeed = 16;

    /// <summary>The held object's goal position, on the pointer ray.</summary>
    public Transform _MagnetOrigin = null!;
    public GrabActionParams _GrabActionParams = new();

    /// <summary>
    /// While the player walks, near objects follow faster: by the full multiplier within DistMin, fading to 1 at DistMax.
    /// </summary>
    public float _MovingSpeedupMultiplier = 7.5f, _MovingSpeedupDistMin = 2, _MovingSpeedupDistMax = 4;

    /// <summary>How far above the player's feet the level-1 magnet lifts a heavy object, in metres.</summary>
    public float _Lv2MagnetHeightLimit = 0.3f;

    /// <summary>The marker at the grab point.</summary>
    public Transform _MagnetHitEffect = null!;
    public MagnetConnectionEffect _MagnetConnectionEffect = null!;

    public SoftFollow _TetherRoot = null!;

    /// <summary>The bodies at the two ends of the spring.</summary>
    public Body _HandTether = null!, _TargetTether = null!;
    public JointSettings _JointReference;

    /// <summary>How long the player is told why a press did nothing.</summary>
    internal const float RefusalSeconds = 3;

    bool _isTriggerDown, _isTriggerUp;
    ClickRefusal _refusal;
    float _refusedAt;

    /// <summary>The charger that was empty when the trigger was last pressed.</summary>
    Charger? _emptyCharger;

    public HandDeviceControlAction()
    {
        Pointer = new HandPointer(this);
        Spirits = new SpiritHolder(this);
        Magnet = new Magnet(this);
    }

    /// <summary>Raised after a trigger press that had an effect.</summary>
    public event Action? OnHandleDownTriggered;

    public HandPointer Pointer { get; }
    public SpiritHolder Spirits { get; }
    public Magnet Magnet { get; }

    /// <summary>Whether a trigger press would take, catch or operate the target, rather than shoot a spirit or do nothing.</summary>
    public bool CanUseTarget => CanUse(Pointer.CurrentPointable);

    internal bool CanUse(Pointable? target) => Device.IsHoldingDevice && !Magnet.IsHolding && target.Alive() switch
    {
        Charger charger => charger.IsEnabled && Spirits.IsReady,
        _ when Spirits.HoldSpirit != null => false,
        Grabbable grabbable => !grabbable.IsBeingGrabbed,
        Triggerable triggerable => triggerable.CanActivate,
        _ => false,
    };

    /// <summary>Why the last press did nothing, for as long as the player should be told.</summary>
    public ClickRefusal Refusal =>
        Clock.Now - _refusedAt >= RefusalSeconds || _refusal == ClickRefusal.ChargerEmpty && _emptyCharger.Alive() is { IsEnabled: true }
            ? ClickRefusal.None : _refusal;

    /// <summary>Whether the hand could use what is at this distance ahead, or shoot its spirit at it, if that were nearer.</summary>
    public bool IsOutOfReach(Collider ahead, float distance)
    {
        if (!Device.IsHoldingDevice || Magnet.IsHolding) return false;
        if (Spirits.HoldSpirit is { } spirit && SpiritCollisionController.IsTarget(ahead))
            return distance > _SpiritShootSpeed * spirit._ShootLifeTime;
        return distance > _MaxPointerLength && ahead.Object.GetInParents<Pointable>() is { IsEnabled: true } pointable
            && Pointer.MayPointAt(pointable);
    }

    public override bool IsLock() => Magnet.IsHolding;
    public override void OnDownIndexTrigger() => _isTriggerDown = true;
    public override void OnUpIndexTrigger() => _isTriggerUp = true;
    public override void OnPressingButton1() { if (Magnet.IsHolding) Magnet.GrabPull(); }
    public override void OnPressingButton2() { if (Magnet.IsHolding) Magnet.GrabPush(); }
    public override void OnUpButton1() => Magnet.GrabPullRelease();
    public override CanHoldDeviceState GetCanHoldDeviceState() =>
        Spirits is { HoldSpirit: not null, IsSetAside: false } || Magnet.IsHolding ? CanHoldDeviceState.NoPutDown : 0;

    /// <summary>Ends any grab but keeps the held spirit.</summary>
    public override void DisableAction()
    {
        if (GameManager.IsQuitting) return;
        _AimLineRenderer.Length = 0;
        Reset(releaseSpirit: false, endGrab: true);
    }

    public override void Reset() => Reset(releaseSpirit: true, endGrab: true);

    public void Reset(bool releaseSpirit, bool endGrab)
    {
        if (releaseSpirit)
        {
            Spirits.ForcedReleaseSpirit(resetPointer: false);
            Pointer.ChangePointer(Pointer.IdlePointer, forceOverwrite: true);
        }
        if (endGrab) Magnet.Reset();
        Pointer.LeavePointable();
    }

    protected override void Wake() => _AimLineRenderer.Length = 0;
    protected override void Start() => Pointer.ChangePointer(pointable: null);

    protected override void Step()
    {
        if (IsPaused) return;

        var isHandled = false;
        if (_isTriggerDown)
        {
            _isTriggerDown = false;
            if (!Magnet.IsHolding) Pointer.UpdateForPress();
            var refusal = Pointer.FindRefusal(out _emptyCharger);
            isHandled = PressTrigger();
            // Whoever shoots at an empty charger wanted another spirit of it. Other shots that can't arrive are lost.
            var isInVain = !isHandled || refusal is ClickRefusal.ChargerEmpty or ClickRefusal.BehindLattice or ClickRefusal.TooFar;
            Refuse(isInVain ? refusal : ClickRefusal.None);
        }
        if (_isTriggerUp)
        {
            _isTriggerUp = false;
            isHandled |= Magnet.Release();
        }
        if (Magnet.IsHolding)
        {
            Magnet.Carry();
            return;
        }
        if (!isHandled) Pointer.Update();
        Spirits.Carry();
    }

    protected override void PhysicsStep()
    {
        if (Magnet.IsHolding && !IsPaused) Magnet.PhysicsStep();
    }

    protected override void LateStep()
    {
        if (Magnet.IsHolding && !IsPaused) Magnet.LateStep();
    }

    internal void Refuse(ClickRefusal reason)
    {
        _refusal = reason;
        _refusedAt = Clock.Now;
        if (reason != ClickRefusal.None) Device.PlayInputFeedback("SE_PLY_HAND_REFUSED");
    }

    /// <summary>Returns true when the press had an effect.</summary>
    bool PressTrigger()
    {
        if (!Device.IsHoldingDevice || !HandleDownTriggerAction()) return false;
        OnHandleDownTriggered?.Invoke();
        return true;
    }

    /// <summary>Does what the trigger is for at the current target. Returns whether there was anything to do.</summary>
    bool HandleDownTriggerAction()
    {
        if (Magnet.IsHolding) return false;
        if (Spirits.HoldSpirit != null) return Spirits.Use();

        switch (Pointer.CurrentPointable.Alive())
        {
            case Grabbable grabbable:
                return Device.Has(Functions.Magnet) && Magnet.Grab(grabbable);
            case Charger charger:
                return Device.Has(Functions.Spirit) && Spirits.Absorb(charger);
            case WarpStone when !Device.Has(Functions.WarpStone):
            case null or WeaknessPointable:
                return false;
            case Triggerable triggerable:
                if (!triggerable.CanActivate) return false;
                triggerable.Activate();
                return true;
            case var other:
                if (other.GetType() != typeof(Pointable)) Log.Warning($"未対応 [{other.GetType().Name} ({other.Name})]");
                return false;
        }
    }
}
