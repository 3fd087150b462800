/*
 * Runs the life of the spirit in the hand. AbsorbSpirit fills an empty hand from a charger; with a
 * spirit held, UseSpirit shoots it, levels it up or exchanges it. New spirits enter through
 * HoldNewSpirit, and CarrySpirit keeps the held one at _ChargePoint. _spirit and _replacedSpirit
 * belong together: whatever empties the hand must also disperse the replaced one, as Shoot and
 * DisperseHeld do.
 */
using static Game.HandDevice;

namespace Game;

// Spirits: absorbing, holding and shooting.
public sealed partial class HandDeviceControlAction
{
    /// <summary>
    /// Indexed by (int)SpiritType like the pointer arrays, so the order fire, earth, wind must
    /// match the enum's values.
    /// </summary>
    static readonly string[]
        ShotSounds = ["SE_PLY_SPIRIT_SHOT_FIRE_LV1", "SE_PLY_SPIRIT_SHOT_EARTH_LV1", "SE_PLY_SPIRIT_SHOT_WIND_LV1"],
        Lv2ShotSounds = ["SE_PLY_SPIRIT_SHOT_FIRE_LV2", "SE_PLY_SPIRIT_SHOT_EARTH_LV2", "SE_PLY_SPIRIT_SHOT_WIND_LV2"];

    /// <summary>Where a held spirit sits. Shots leave along this transform's forward axis.</summary>
    public Transform _ChargePoint = null!;
    public float _SpiritShootSpeed = 16;

    /// <summary>
    /// May still refer to a spirit that was destroyed elsewhere; read it through HoldSpirit unless
    /// that case is handled.
    /// </summary>
    Spirit? _spirit;

    /// <summary>The level-1 spirit consumed by a level-up. Keeping it keeps its charger empty.</summary>
    Spirit? _replacedSpirit;

    /// <summary>Passes the element and whether the spirit levelled up the held one.</summary>
    public event Action<Spirit.SpiritType, bool>? OnSpiritAbsorbed;
    public event Action? OnHoldSpiritChanged;

    public Spirit? HoldSpirit => _spirit.Alive();

    /// <summary>Releases the held spirit without shooting it.</summary>
    public void ForcedReleaseSpirit(bool resetPointer)
    {
        // Tests the field and not HoldSpirit, so that a destroyed spirit is cleared too and
        // listeners hear of it.
        if (_spirit == null) return;
        Device.StopVibrate();
        DisperseHeld();
        if (resetPointer) ChangePointer(_PointerEffectSetting.ReleaseSpirit, _refreshPointer);
        OnHoldSpiritChanged?.Invoke();
    }

    bool AbsorbSpirit(Charger charger)
    {
        if (!charger.IsEnabled)
        {
            Log.Info($"チャージャーが無効になったので、気の吸収を止めた: {charger.Name}");
            return false;
        }
        // Creation comes before any change of state, so a charger that yields nothing leaves hand
        // and pointer as they were.
        if (charger.CreateSpirit(_ChargePoint, isLevelUp: false) is not { } spirit) return false;
        ChangePointer(_PointerEffectSetting.AbsorbSpirits[(int)charger.SpiritType]);
        HoldNewSpirit(spirit, isLevelUp: false);
        return true;
    }

    /// <summary>Trigger press with a spirit in hand: levels it up or swaps it when aiming at a charger, otherwise shoots it.</summary>
    bool UseSpirit()
    {
        // Needs a spirit in _spirit. Without a replaced spirit the middle test compares null with
        // false and doesn't block; a living one blocks until it IsCharge() too.
        if (!_spirit!.IsCharge() || _replacedSpirit.Alive()?.IsCharge() == false || !IsOutsideWalls) return false;
        // A disabled charger counts as no target, so the spirit is shot. With fire held, an
        // enabled fire charger levels it up and an earth one exchanges it.
        if (CurrentPointable.Alive() is not Charger { IsEnabled: true } charger)
        {
            Shoot(_spirit);
            return true;
        }
        return charger.SpiritType == _spirit.Type ? LevelUp(charger) : Exchange(charger);
    }

    bool LevelUp(Charger charger)
    {
        if (charger.CreateSpirit(_ChargePoint, isLevelUp: true) is not { } spirit) return false;
        ChangePointer(_PointerEffectSetting.Lv2Spirits[(int)charger.SpiritType], _refreshPointer);
        // If the held spirit had itself replaced one, that older one goes now, as the field keeps
        // only the latest.
        _replacedSpirit.Alive()?.Disperse();
        _replacedSpirit = _spirit;
        _replacedSpirit!.Object.SetActive(false);
        HoldNewSpirit(spirit, isLevelUp: true);
        return true;
    }

    bool Exchange(Charger charger)
    {
        if (charger.CreateSpirit(_ChargePoint, isLevelUp: false) is not { } spirit)
        {
            // The charger gave nothing, yet the held spirit is let go, so the press still counts
            // as handled.
            ForcedReleaseSpirit(resetPointer: true);
            return true;
        }
        // Must run before HoldNewSpirit overwrites _spirit, or the old spirit would never be
        // dispersed.
        DisperseHeld();
        ChangePointer(_PointerEffectSetting.AbsorbSpirits[(int)charger.SpiritType], _refreshPointer);
        HoldNewSpirit(spirit, isLevelUp: false);
        return true;
    }

    void HoldNewSpirit(Spirit spirit, bool isLevelUp)
    {
        // Set before the events below, so that their listeners find the new spirit in HoldSpirit.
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
        // Empties the hand first, so that CarrySpirit no longer draws the flying spirit back to
        // _ChargePoint.
        _spirit = null;
        var element = (int)spirit.Type;
        var effects = spirit.IsLevelUp ? _PointerEffectSetting.ShootLv2Spirits : _PointerEffectSetting.ShootSpirits;
        ChangePointer(effects[element], _refreshPointer);
        var sound = (spirit.IsLevelUp ? Lv2ShotSounds : ShotSounds)[element];
        spirit.Shoot(_ChargePoint.Forward, _SpiritShootSpeed);
        Device.Vibrate(_VibrationSettings.SpiritShoot, VibrateType.Ingame);
        Device.Play3D(sound, SELifeCycleType.Discrete);
        DisperseReplaced();
        OnHoldSpiritChanged?.Invoke();
    }

    void CarrySpirit()
    {
        // The other branch also frees a living spirit that is no longer IsCharge(); with an empty
        // hand it returns without effect.
        if (HoldSpirit?.IsCharge() == true) _spirit!.Transform.Position = _ChargePoint.Position;
        // The spirit was destroyed from outside; free the hand.
        else ForcedReleaseSpirit(resetPointer: true);
    }

    void DisperseHeld()
    {
        var held = HoldSpirit;
        // Cleared before Disperse, so that anything it sets off already sees an empty hand.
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
