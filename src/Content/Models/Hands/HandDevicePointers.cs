using Game.Effect;
using static Content.HandDeviceLook;

namespace Content;

/// <summary>The looks of the pointer: short flashes of the device, each with its colour, its strength and a mode of the aim line.</summary>
static class HandDevicePointers
{
    /// <summary>Seconds for which a pointer of its own kind lasts.</summary>
    const float Short = 0.2f, Long = 0.5f;

    public static HandDeviceControlAction.PointerEffects Build(SceneObject o, HandDeviceLook look, HandDeviceAimLineRenderer line)
    {
        return new HandDeviceControlAction.PointerEffects
        {
            SpiritIdle = Rest("SpiritIdle"),
            MagnetIdle = Rest("MagnetIdle"),
            WarpStoneIdle = Rest("WarpStoneIdle"),
            Disable = Rest("Disable"),
            AimCharger = Aim("AimCharger", Plain, HandDeviceAimLineRenderer.Mode.Charger),
            AimRepick = Aim("AimRepick", Plain, HandDeviceAimLineRenderer.Mode.Charger),
            AimGrabbable = Aim("AimGrabbable", Magnet, HandDeviceAimLineRenderer.Mode.Magnet),
            AimWarpStone = Aim("AimWarpStone", Warp, HandDeviceAimLineRenderer.Mode.Magnet),
            AbsorbSpirits = Each("AbsorbSpirit", 1, Long, lasting: true),
            Lv2Spirits = Each("Lv2Spirit", 2, Long, lasting: true),
            ShootSpirits = Each("ShootSpirit", 1.5f, Short),
            ShootLv2Spirits = Each("ShootLv2Spirit", 3, Long),
            ReleaseSpirit = Make("ReleaseSpirit", Plain, 0.5f, Short),
            MagnetOn = Make("MagnetOn", Magnet, 1, Short, HandDeviceAimLineRenderer.Mode.Hide),
            MagnetOff = Make("MagnetOff", Magnet, 0.6f, Short),
        };

        HandDevicePointer Rest(string name)
        {
            var pointer = Make(name, Idle, 0, Short);
            pointer._IsIdle = true;
            return pointer;
        }

        HandDevicePointer Aim(string name, Color color, HandDeviceAimLineRenderer.Mode mode)
        {
            var pointer = Make(name, color, 0.5f, Short, mode);
            pointer.ChangeSEID = "SE_PLY_POINT_GUN_GIMMICK";
            pointer.ReduceSEFrequency = true;
            return pointer;
        }

        HandDevicePointer[] Each(string name, float strength, float seconds, bool lasting = false) => [.. Enum.GetValues<Spirit.SpiritType>().Select(element =>
        {
            var pointer = Make($"{name}{element}", Elements[(int)element], strength, seconds);
            pointer._CanOverwriteByIdle = !lasting;
            return pointer;
        })];

        HandDevicePointer Make(string name, Color color, float strength, float seconds, HandDeviceAimLineRenderer.Mode mode = HandDeviceAimLineRenderer.Mode.Default) =>
            o.Child(name).Add<HandDevicePointer>(p =>
            {
                p._CanOverwriteByIdle = true;
                p._Timeline = p.Object.Child("Timeline").Add(new Director
                {
                    Sequence = new Sequence(name).Lasting(seconds).Signal(0, () =>
                    {
                        line.SetMode((int)mode);
                        if (strength > 0) look.Flash(color, strength);
                    }),
                });
            });
    }
}
