/*
 * Builds the set of pointer effects that a device's control action plays for idling, aiming,
 * absorbing, shooting, releasing and the magnet. The small factories set what differs and go
 * through Make, which gives each pointer a child object with a timeline. Its only signal, at time
 * 0, sets the aim line's mode and then flashes the look if the strength is above zero. The signals
 * capture the look and the line, so both must be built before Build is called.
 */
using Game.Effect;
using static Content.HandDeviceVisuals;
using AimMode = Game.Effect.HandDeviceAimLineRenderer.Mode;

namespace Content;

/// <summary>Pointer effects: each is a short timeline that flashes the device and sets the aim line's mode.</summary>
static class HandDevicePointers
{
    const float ShortSeconds = 0.2f;
    const float LongSeconds = 0.5f;

    public static HandDeviceControlAction.PointerEffects Build(SceneObject o, HandDeviceVisuals look, HandDeviceAimLineRenderer line)
    {
        return new HandDeviceControlAction.PointerEffects
        {
            SpiritIdle = MakeIdle("SpiritIdle"),
            MagnetIdle = MakeIdle("MagnetIdle"),
            WarpStoneIdle = MakeIdle("WarpStoneIdle"),
            Disable = MakeIdle("Disable"),
            AimCharger = MakeAim("AimCharger", Plain, AimMode.Charger),
            AimRepick = MakeAim("AimRepick", Plain, AimMode.Charger),
            AimGrabbable = MakeAim("AimGrabbable", HandDeviceVisuals.Magnet, AimMode.Magnet),
            AimWarpStone = MakeAim("AimWarpStone", Warp, AimMode.Magnet),
            AbsorbSpirits = MakePerElement("AbsorbSpirit", 1, LongSeconds, outlastsIdle: true),
            Lv2Spirits = MakePerElement("Lv2Spirit", 2, LongSeconds, outlastsIdle: true),
            ShootSpirits = MakePerElement("ShootSpirit", 1.5f, ShortSeconds),
            ShootLv2Spirits = MakePerElement("ShootLv2Spirit", 3, LongSeconds),
            ReleaseSpirit = MakeRelease(),
            MagnetOn = Make("MagnetOn", HandDeviceVisuals.Magnet, 1, ShortSeconds, AimMode.Hide),
            MagnetOff = Make("MagnetOff", HandDeviceVisuals.Magnet, 0.6f, ShortSeconds),
        };

        HandDevicePointer MakeIdle(string name)
        {
            // Zero strength means no flash, but the signal still runs and returns the aim line to
            // its default mode.
            var pointer = Make(name, Idle, 0, ShortSeconds);
            pointer._IsIdle = true;
            return pointer;
        }

        HandDevicePointer MakeAim(string name, Color color, AimMode mode)
        {
            var pointer = Make(name, color, 0.5f, ShortSeconds, mode);
            pointer.ChangeSEID = "SE_PLY_POINT_GUN_GIMMICK";
            pointer.ReduceSEFrequency = true;
            return pointer;
        }

        HandDevicePointer MakeRelease()
        {
            // The null colour is resolved when the signal fires, not here, so it takes whatever
            // look.Color is at that moment.
            var pointer = Make("ReleaseSpirit", color: null, 3, ShortSeconds);
            pointer.ChangeSEID = "SE_SPIRIT_DIST_DELETE";
            return pointer;
        }

        HandDevicePointer[] MakePerElement(string name, float strength, float seconds, bool outlastsIdle = false) =>
            [.. Enum.GetValues<Spirit.SpiritType>().Select(element =>
            {
                // The element's number is the index into Elements, so that array needs an entry
                // for each enum value. The pointers themselves come in the order of
                // Enum.GetValues.
                var pointer = Make($"{name}{element}", Elements[(int)element], strength, seconds);
                // Replaces the true that Make has set: absorbing and level 2 effects can't be
                // overwritten by an idle pointer, shots can.
                pointer._CanOverwriteByIdle = !outlastsIdle;
                return pointer;
            })];

        // Without a colour, it flashes in that of what the hand has just held.
        HandDevicePointer Make(string name, Color? color, float strength, float seconds, AimMode mode = AimMode.Default) =>
            o.Child(name).Add<HandDevicePointer>(p =>
            {
                p._CanOverwriteByIdle = true;
                p._Timeline = p.Object.Child("Timeline").Add(new Director
                {
                    Sequence = new Sequence(name).WithDuration(seconds).Signal(0, () =>
                    {
                        // An effect that names no mode resets the line, which is how MagnetOff
                        // brings back what MagnetOn hid.
                        line.SetMode((int)mode);
                        if (strength > 0) look.Flash(color ?? look.Color, strength);
                    }),
                });
            });
    }
}
