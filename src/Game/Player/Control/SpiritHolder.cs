using static Game.HandDevice;

namespace Game;

/// <summary>Absorbs, holds and shoots the hand's spirit.</summary>
public sealed class SpiritHolder(HandDeviceControlAction action)
{
    static readonly string[]
        ShotSounds = ["SE_PLY_SPIRIT_SHOT_FIRE_LV1", "SE_PLY_SPIRIT_SHOT_EARTH_LV1", "SE_PLY_SPIRIT_SHOT_WIND_LV1"],
        Lv2ShotSounds = ["SE_PLY_SPIRIT_SHOT_FIRE_LV2", "SE_PLY_SPIRIT_SHOT_EARTH_LV2", "SE_PLY_SPIRIT_SHOT_WIND_LV2"];

    /// <summary>Seconds for a spirit to move aside, or back into the hand.</summary>
    const float AsideSeconds = 0.5f;

    /// <summary>Where a spirit waits that is set aside, from the eyes (outwards, up, forward).</summary>
    static readonly Vector3 AsideOffset = new(0.52f, -0.08f, 0.8f);

    Spirit? _spirit;
    float _asideWeight;

    /// <summary>The level-1 spirit consumed by a level-up. Keeping it keeps its charger empty.</summary>
    Spirit? _replacedSpirit;

    /// <summary>Passes the element and whether the spirit levelled up the held one.</summary>
    public event Action<Spirit.SpiritType, bool>? OnSpiritAbsorbed;
    public event Action? OnHoldSpiritChanged;

    public Spirit? HoldSpirit => _spirit.Alive();

    /// <summary>While set, the spirit waits beside the player's view, and the device can be put down.</summary>
    public bool IsSetAside { get; set; }

    /// <summary>The hand is empty, or holds a spirit that can be levelled up, exchanged or shot, which it can't inside a wall.</summary>
    internal bool IsReady => HoldSpirit?.IsCharge() != false && _replacedSpirit.Alive()?.IsCharge() != false
        && (HoldSpirit == null || Pointer.IsOutsideWalls);

    HandDevice Device => action.Device;
    HandPointer Pointer => action.Pointer;
    HandDeviceControlAction.PointerEffects Effects => action._PointerEffectSetting;

    /// <summary>Releases the held spirit without shooting it.</summary>
    public void ForcedReleaseSpirit(bool resetPointer)
    {
        if (_spirit == null) return;
        Device.StopVibrate();
        DisperseHeld();
        if (resetPointer) Pointer.ChangePointer(Effects.ReleaseSpirit, Pointer.RefreshPointer);
        OnHoldSpiritChanged?.Invoke();
    }

    internal bool Absorb(Charger charger)
    {
        if (!charger.IsEnabled)
        {
            Log.Info($"チャージャーが無効になったので、気の吸収を止めた: {charger.Name}");
            return false;
        }
        if (charger.CreateSpirit(action._ChargePoint, isLevelUp: false) is not { } spirit) return false;
        Pointer.ChangePointer(Effects.AbsorbSpirits[(int)charger.SpiritType]);
        HoldNewSpirit(spirit, isLevelUp: false);
        return true;
    }

    /// <summary>Trigger press with a spirit in hand: levels it up or swaps it when aiming at a charger, otherwise shoots it.</summary>
    internal bool Use()
    {
        if (!IsReady) return false;
        if (Pointer.CurrentPointable.Alive() is not Charger { IsEnabled: true } charger)
        {
            Shoot(_spirit!);
            return true;
        }
        return charger.SpiritType == _spirit!.Type ? LevelUp(charger) : Exchange(charger);
    }

    bool LevelUp(Charger charger)
    {
        if (charger.CreateSpirit(action._ChargePoint, isLevelUp: true) is not { } spirit) return false;
        Pointer.ChangePointer(Effects.Lv2Spirits[(int)charger.SpiritType], Pointer.RefreshPointer);
        _replacedSpirit.Alive()?.Disperse();
        _replacedSpirit = _spirit;
        _replacedSpirit!.Object.SetActive(false);
        HoldNewSpirit(spirit, isLevelUp: true);
        return true;
    }

    bool Exchange(Charger charger)
    {
        if (charger.CreateSpirit(action._ChargePoint, isLevelUp: false) is not { } spirit)
        {
            ForcedReleaseSpirit(resetPointer: true);
            return true;
        }
        DisperseHeld();
        Pointer.ChangePointer(Effects.AbsorbSpirits[(int)charger.SpiritType], Pointer.RefreshPointer);
        HoldNewSpirit(spirit, isLevelUp: false);
        return true;
    }

    void HoldNewSpirit(Spirit spirit, bool isLevelUp)
    {
        _spirit = spirit;
        _asideWeight = 0;
        spirit.Charge();
        if (isLevelUp) spirit.LevelUp();
        Device.Vibrate(action._VibrationSettings.SpiritAbsorb, VibrateType.Ingame);
        OnSpiritAbsorbed?.Invoke(spirit.Type, isLevelUp);
        Device.Play3D(isLevelUp ? "SE_PLY_SPIRIT_READY_LV2" : "SE_PLY_SPIRIT_READY_LV1", SELifeCycleType.Discrete);
        OnHoldSpiritChanged?.Invoke();
    }

    void Shoot(Spirit spirit)
    {
        _spirit = null;
        var element = (int)spirit.Type;
        var effects = spirit.IsLevelUp ? Effects.ShootLv2Spirits : Effects.ShootSpirits;
        Pointer.ChangePointer(effects[element], Pointer.RefreshPointer);
        var sound = (spirit.IsLevelUp ? Lv2ShotSounds : ShotSounds)[element];
        var muzzle = Device.PoseBeforeEyes(action._ChargePoint);
        spirit.Transform.Position = muzzle.Position;
        spirit.Shoot(muzzle.Forward, action._SpiritShootSpeed);
        Device.Vibrate(action._VibrationSettings.SpiritShoot, VibrateType.Ingame);
        Device.Play3D(sound, SELifeCycleType.Discrete);
        DisperseReplaced();
        OnHoldSpiritChanged?.Invoke();
    }

    internal void Carry()
    {
        if (HoldSpirit?.IsCharge() == true)
        {
            _asideWeight = Maths.MoveTowards(_asideWeight, IsSetAside ? 1 : 0, Clock.Delta / AsideSeconds);
            var aside = AsideOffset * new Vector3(Device._AttachHand == Const.LeftOrRight.Left ? -1 : 1, 1, 1);
            _spirit!.Transform.Position = _asideWeight == 0
                ? action._ChargePoint.Position
                : Maths.Lerp(action._ChargePoint.Position, Player.Instance.FaceTransform!.PointToWorld(aside),
                    Easing.EaseInOutCubic(0, 1, _asideWeight));
        }
        // The spirit was destroyed from outside; free the hand.
        else ForcedReleaseSpirit(resetPointer: true);
    }

    void DisperseHeld()
    {
        var held = HoldSpirit;
        _spirit = null;
        held?.Disperse();
        DisperseReplaced();
    }

    void DisperseReplaced()
    {
        var replaced = _replacedSpirit.Alive();
        _replacedSpirit = null;
        replaced?.Disperse();
    }
}
