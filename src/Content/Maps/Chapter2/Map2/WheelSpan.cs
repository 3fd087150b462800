using static Content.ScreenWalk;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Two Masks on bastions, one after the other, each weak to the charger of another seal. The walls are thin,
/// so the partner can't stay long.
/// </summary>
static class WheelSpan
{
    const float Strength = 72;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Aqueduct(default, Width, length: 39, Height);
        kit.WaterWheel(new(10, 1, 18), radius: 13);
        kit.LampArches(nearZ: 5, farZ: 26);

        var locks = kit.Locks(new(0, 0, 37.4f), width: 3.4f, area.BarredArch(z: 37));
        foreach (var lamp in locks) area.KeepSolved(lamp);
        var nearMask = new Foe(MobSpecies.Mask, SpiritType.Fire, kit.Bastion(z: 19), Yaw: 145);
        var farMask = new Foe(MobSpecies.Mask, SpiritType.Earth, kit.Bastion(z: 32), Yaw: 145);
        var farFight = area.Fight(locks[1], farMask,
            new Foe(MobSpecies.Piper, SpiritType.Wind, new(-1, 0, 34)) { Patrol = [new(-2.6f, 0, 31), new(-1, 0, 35)] },
            new Foe(MobSpecies.Piper, SpiritType.Wind, new(2, 0, 35)) { Patrol = [new(2.8f, 0, 31), new(1.4f, 0, 35)] });
        farFight.Object.Named("FarFight").SetActive(false);
        var nearFight = area.Fight(kit.Graph(m =>
        {
            m.State("Near").On(Kit.Activate, "Far");
            m.State("Far", Kit.SendEventTo(Kit.Activate, locks[0]), new ActivateObject { Object = farFight.Object });
        }), nearMask);
        nearFight.Object.Named("NearFight");

        // Both walls turn to the left, so the second seal can be seen from the first.
        var nearSeal = kit.Cover(seal: new(1.8f, 0, 8), charger: new(-2.8f, 0, 7), nearMask, Strength).Named("NearSeal");
        var farSeal = kit.Cover(seal: new(2.2f, 0, 20), charger: new(-2.9f, 0, 22), farMask, Strength).Named("FarSeal");
        kit.Seam(new(2.6f, 0, 9), new(2.6f, 0, 18.8f));
        area.SealHints(nearSeal, nearFight.Spawners[0], "VO_P0001_HintCover", afterSeconds: 20);
        area.SealHints(farSeal, farFight.Spawners[0], "VO_P0001_HintNextSeal", afterSeconds: 9);
        kit.Charger(new(-3.1f, 0, 16.4f), SpiritType.Wind, "WindCharger");

        // On the side of the aqueduct, seen from the near bastion. A garland leads the eye down to it.
        kit.Garland(new(-5, -0.3f, 16.2f), new(-4.3f, -1.2f, 10));
        kit.SecretTarget(new(-4.4f, -2.2f, 9), id: 2, yaw: 110).Named("ArcadeSecret");
        area.Marker("SecretView", nearMask.At + new Vector3(-1.4f, 0, -1.8f));
        area.EndAt(new(0, 0, 39));
    }
}
