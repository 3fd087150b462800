using static Content.ScreenWalk;
using static Game.Spirit;

namespace Content;

/// <summary>Two Masks on bastions, each weak to the charger of another seal. The walls are thin, so the partner can't stay long.</summary>
static class WheelSpan
{
    const float Strength = 72;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Aqueduct(default, Width, length: 50, Height);
        kit.WaterWheel(new(10, 1, 20), radius: 13);
        kit.LampArch(z: 10);
        kit.LampArch(z: 33);

        var near = kit.Bastion(side: -1, z: 25);
        var far = kit.Bastion(side: 1, z: 41);
        kit.Cover(seal: new(1.5f, 0, 12), near, charger: new(-2.8f, 0, 10), SpiritType.Fire, Strength).Named("NearSeal");
        kit.Cover(seal: new(-1.5f, 0, 28), far, charger: new(2.8f, 0, 26), SpiritType.Earth, Strength).Named("FarSeal");
        kit.Charger(new(3, 0, 21), SpiritType.Wind, "WindCharger");

        var locks = kit.Locks(new(0, 0, 48), width: 3.4f, area.BarredArch(z: 48));
        area.Fight(locks[0], new Foe(MobKind.Mask, SpiritType.Fire, near, Yaw: 150)).Object.Named("NearFight");
        area.Fight(locks[1], new Foe(MobKind.Mask, SpiritType.Earth, far, Yaw: 210),
            new Foe(MobKind.Piper, SpiritType.Wind, new(-2.4f, 0, 44)),
            new Foe(MobKind.Piper, SpiritType.Wind, new(0.6f, 0, 46))).Object.Named("FarFight");

        // On the side of the aqueduct, seen from the near bastion.
        kit.SecretTarget(new(-4.4f, -2.2f, 15), id: 2, yaw: 110).Named("ArcadeSecret");
        area.Marker("SecretView", near + new Vector3(-1.4f, 0, -1.8f));
        area.EndAt(new(0, 0, 50));
    }
}
