using static Game.HandDevice;

namespace Game;

// The spirit that the hand takes, holds and shoots.
public sealed partial class HandDeviceControlAction
{
    static readonly string[]
        ShotSounds = ["SE_PLY_SPIRIT_SHOT_FIRE_LV1", "SE_PLY_SPIRIT_SHOT_EARTH_LV1", "SE_PLY_SPIRIT_SHOT_WIND_LV1"],
        Lv2ShotSounds = ["SE_PLY_SPIRIT_SHOT_FIRE_LV2", "SE_PLY_SPIRIT_SHOT_EARTH_LV2", "SE_PLY_SPIRIT_SHOT_WIND_LV2"];

    /// <summary>Where a held spirit sits. It flies off along its forward axis.</summary>
    public Transform _ChargePoint = null!;
    public float _SpiritShootSpeed = 16;

    Spirit? _spirit;

    /// <summary>The spirit that the held one took the place of. Its charger stays empty as long as it is kept.</summary>
    Spirit? _replaced;

    /// <summary>The element, and whether it made the held spirit stronger.</summary>
    public event Action<Spirit.SpiritType, bool>? OnSpiritAbsorbed;
    public event Action? OnHoldSpiritChanged;

    public Spirit? HoldSpirit => _spirit.Alive();

    /// <summary>Sets a held spirit free without a shot.</summary>
    public void ForcedReleaseSpirit(bool resetPointer)
    {
        if (_spirit == null) return;
        Device.StopVibrate();
        DisperseHeld();
        if (resetPointer) ChangePointer(_PointerEffectSetting.ReleaseSpirit, _showTarget);
        OnHoldSpiritChanged?.Invoke();
    }

    bool AbsorbSpirit(Charger charger)
    {
        if (!charger.IsEnabled)
        {
            Log.Info($"チャージャーが無効になったので、気の吸収を止めた: {charger.Name}");
            return false;
        }
        if (charger.CreateSpirit(_ChargePoint, false) is not { } spirit) return false;
        ChangePointer(_PointerEffectSetting.AbsorbSpirits[(int)charger.SpiritType]);
        Take(spirit, false);
        return true;
    }

    /// <summary>A press with a spirit in hand: another charger makes it stronger or changes it, anything else is shot at.</summary>
    bool UseSpirit()
    {
        if (!_spirit!.IsCharge() || _replaced.Alive()?.IsCharge() == false || !IsInTheOpen) return false;
        if (CurrentPointable.Alive() is not Charger { IsEnabled: true } charger)
        {
            Shoot(_spirit);
            return true;
        }
        return charger.SpiritType == _spirit.Type ? LevelUp(charger) : Exchange(charger);
    }

    bool LevelUp(Charger charger)
    {
        if (charger.CreateSpirit(_ChargePoint, true) is not { } spirit) return false;
        ChangePointer(_PointerEffectSetting.Lv2Spirits[(int)charger.SpiritType], _showTarget);
        _replaced.Alive()?.Disperse();
        _replaced = _spirit;
        _replaced!.Object.SetActive(false);
        Take(spirit, true);
        return true;
    }

    bool Exchange(Charger charger)
    {
        if (charger.CreateSpirit(_ChargePoint, false) is not { } spirit)
        {
            ForcedReleaseSpirit(true);
            return true;
        }
        DisperseHeld();
        ChangePointer(_PointerEffectSetting.AbsorbSpirits[(int)charger.SpiritType], _showTarget);
        Take(spirit, false);
        return true;
    }

    void Take(Spirit spirit, bool isLevelUp)
    {
        _spirit = spirit;
        spirit.Charge();
        if (isLevelUp) spirit.LevelUp();
        Device.Vibrate(_VibrationSettings.SpiritAbsorb, VibrateType.Ingame);
        OnSpiritAbsorbed?.Invoke(spirit.Type, isLevelUp);
        Device.Play3D(isLevelUp ? "SE_PLY_SPIRIT_READY_LV2" : "SE_PLY_SPIRIT_READY_LV1", SELifeCycleType.Discrete);
        OnHoldSpiritChanged?.Invoke();
    }

    void Shoot(Spirit spirit)
    {
        _spirit = null;
        var element = (int)spirit.Type;
        ChangePointer((spirit.IsLevelUp ? _PointerEffectSetting.ShootLv2Spirits : _PointerEffectSetting.ShootSpirits)[element], _showTarget);
        var sound = (spirit.IsLevelUp ? Lv2ShotSounds : ShotSounds)[element];
        spirit.Shoot(_ChargePoint.Forward, _SpiritShootSpeed);
        Device.Vibrate(_VibrationSettings.SpiritShoot, VibrateType.Ingame);
        Device.Play3D(sound, SELifeCycleType.Discrete);
        DisperseReplaced();
        OnHoldSpiritChanged?.Invoke();
    }

    void CarrySpirit()
    {
        if (HoldSpirit?.IsCharge() == true) _spirit!.Transform.Position = _ChargePoint.Position;
        // Something else has ended it: the hand is free again.
        else ForcedReleaseSpirit(true);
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
        var replaced = _replaced.Alive();
        _replaced = null;
        replaced?.Disperse();
    }
}
